#include "ui/PopupInputField.h"

#include "core/input/OpenScreens.h"
#include "engine/data/Scenes.h"
#include "engine/data/describe.h"
#include "engine/ui/Interface.h"
#include "ui/LateClicks.h"

namespace ui {

REGISTER_COMPONENT(PopupInputField)

void PopupInputField::OpenPopup(const std::string& headerText, const std::string& startingInputFieldValue,
                                std::function<void(std::string)> OnApprove, std::function<void()> OnCancel,
                                int letters) {
    if (!Instance()) return;
    PopupInputField& popup = *Instance();
    popup.OnApprove = std::move(OnApprove);
    popup.OnCancel = std::move(OnCancel);
    popup.headerLabel->SetText(headerText);
    popup.inputField->limit = letters;
    popup.inputField->SetQuietly(startingInputFieldValue);
    popup.open = true;
    popup.scrim->Open();
    popup.panel->Open();
    popup.inputField->Focus();
    popup.inputField->SelectAll();
    // After the field has the focus, so that the first Escape closes the popup.
    core::OpenScreens::Open(Instance(), {.back = [] { Instance()->OnCancelButtonClick(); }});
}

void PopupInputField::WhenCreated() {
    Singleton::WhenCreated();
    engine::Scenes::activeSceneChanged.Add(this, [this] {  // whoever asked is gone
        OnApprove = nullptr;
        OnCancel = nullptr;
        OnCancelButtonClick();
    });
}

void PopupInputField::OnApproveButtonClick() {
    if (!open) return;  // it is closing
    CloseUI();
    // Taken out first: the answer may open the next one.
    const auto approve = std::exchange(OnApprove, nullptr);
    OnCancel = nullptr;
    if (approve) approve(inputField->GetText());
}

void PopupInputField::OnCancelButtonClick() {
    if (!open) return;
    CloseUI();
    const auto cancel = std::exchange(OnCancel, nullptr);
    OnApprove = nullptr;
    if (cancel) cancel();
}

void PopupInputField::CloseUI() {
    open = false;
    LateClicks::Answered();
    engine::Interface::SetFocus(nullptr);
    panel->Close();
    scrim->Close();
    core::OpenScreens::Close(this);
}

}  // namespace ui
