#include "survival/hands/WieldablePromptsUI.h"

#include "engine/data/describe.h"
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
    for (const Prompt& prompt : m_Prompts)
        if (prompt.component.empty() || held->Object().GetComponent(prompt.component))
            player::KeyboardUI::Show(prompt.name);
    co_await Seconds{m_Duration};
    Hide();
}

void WieldablePromptsUI::Hide() {
    explaining.Stop();
    for (const Prompt& prompt : m_Prompts) player::KeyboardUI::Hide(prompt.name);
}

}  // namespace survival
