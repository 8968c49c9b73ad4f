#include "survival/hands/WieldablePromptsUI.h"

#include "core/input/InputManager.h"
#include "engine/data/describe.h"
#include "engine/time/Time.h"
#include "player/PlayerPauseHandler.h"
#include "player/characterModules.h"

namespace survival {

using namespace engine;

REGISTER_COMPONENT(WieldablePromptsUI)

void WieldablePromptsUI::OnAttachment() {
    auto* hands = GetModule<player::IWieldablesController>();
    if (!hands) return;
    hands->onWieldableHolsterStart.Add(this, [this](Component*) { Hide(); });
    hands->onWieldableEquipped.Add(this, [this](Component* held) {
        const auto* pause = GetModule<player::PlayerPauseHandler>();
        if (held && !(pause && pause->PauseActive())) explaining = StartRoutine(Explain(held));
    });
}

Routine WieldablePromptsUI::Explain(Ref<Component> held) {
    const double end = Time::now + m_Duration;
    while (held && !Time::Reached(end)) {
        // Who builds has put it away for the moment.
        const auto* input = core::InputManager::Instance();
        explains = !input || input->CurrentPlayerActionType == core::PlayerActionType::Normal;
        for (const Prompt& prompt : m_Prompts) {
            if (!explains) player::KeyboardUI::Hide(prompt.name);
            else if (prompt.component.empty() || held->Object().GetComponent(prompt.component))
                player::KeyboardUI::Show(prompt.name);
        }
        const auto* arms = GetModule<player::IObjectCarryController>();
        if (explains && arms && arms->CarriedObjectsCount() > 0) player::KeyboardUI::Show("wieldablePutDown");
        co_await NextFrame{};
    }
    Hide();
}

void WieldablePromptsUI::Hide() {
    explaining.Stop();
    explains = false;
    for (const Prompt& prompt : m_Prompts) player::KeyboardUI::Hide(prompt.name);
}

}  // namespace survival
