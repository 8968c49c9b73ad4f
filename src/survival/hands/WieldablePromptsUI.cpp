#include "survival/hands/WieldablePromptsUI.h"

#include "core/input/InputManager.h"
#include "core/input/OpenScreens.h"
#include "engine/data/describe.h"
#include "engine/time/Time.h"
#include "player/characterModules.h"

namespace survival {

using namespace engine;

REGISTER_COMPONENT(WieldablePromptsUI)

void WieldablePromptsUI::OnAttachment() {
    auto* hands = GetModule<player::IWieldablesController>();
    if (!hands) return;
    hands->onWieldableHolsterStart.Add(this, [this](Component*) {
        held = nullptr;
        Hide();
    });
    hands->onWieldableEquipped.Add(this, [this](Component* tool) {
        held = tool;
        Begin();
    });
}

void WieldablePromptsUI::Begin() {
    explaining.Stop();
    if (held && IsActiveAndEnabled()) explaining = StartRoutine(Explain());
}

Routine WieldablePromptsUI::Explain() {
    for (float shown = 0; held && shown < m_Duration; shown += explains ? Time::delta : 0) {
        // Who builds or looks into the backpack has put it away for the moment.
        const auto* input = core::InputManager::Instance();
        explains =
            !core::OpenScreens::Any() && (!input || input->CurrentPlayerActionType == core::PlayerActionType::Normal);
        for (const Prompt& prompt : m_Prompts) {
            if (!explains) player::KeyboardUI::Hide(prompt.name);
            else if (prompt.component.empty() || held->Object().GetComponent(prompt.component))
                player::KeyboardUI::Show(prompt.name);
        }
        const auto* arms = GetModule<player::IObjectCarryController>();
        if (explains && arms && arms->CarriedObjectsCount() > 0) player::KeyboardUI::Show("wieldablePutDown");
        co_await NextFrame{};
    }
    held = nullptr;
    Hide();
}

void WieldablePromptsUI::Hide() {
    explaining.Stop();
    explains = false;
    for (const Prompt& prompt : m_Prompts) player::KeyboardUI::Hide(prompt.name);
}

}  // namespace survival
