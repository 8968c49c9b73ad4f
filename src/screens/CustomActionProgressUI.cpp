#include "screens/CustomActionProgressUI.h"

#include "engine/data/describe.h"
#include "engine/input/Input.h"

namespace screens {

using player::CustomActionManager;

REGISTER_COMPONENT(CustomActionProgressUI)

void CustomActionProgressUI::OnAttachment() {
    if (auto* actions = GetModule<CustomActionManager>()) {
        actions->onActionStart.Add(this, &CustomActionProgressUI::Show);
        actions->onActionEnd.Add(this, [this] { panel->Close(); });
    }
}

void CustomActionProgressUI::OnDetachment() {
    if (auto* actions = GetModule<CustomActionManager>()) {
        actions->onActionStart.RemoveAll(this);
        actions->onActionEnd.RemoveAll(this);
    }
    panel->Close();
}

void CustomActionProgressUI::Show(const player::CustomActionParams& action) {
    m_CurrentAction = action;
    m_LoadTxt->SetText(action.Description);
    cancelButton->SetActive(action.canCancel && engine::Input::IsPointerShown());
    panel->Open();
}

void CustomActionProgressUI::Cancel() {
    if (auto* actions = GetModule<CustomActionManager>()) actions->TryCancelAction();
}

void CustomActionProgressUI::OnInterfaceUpdate() {
    if (panel->IsOpen()) m_FillImg->SetFill(m_CurrentAction.GetProgress());
}

}  // namespace screens
