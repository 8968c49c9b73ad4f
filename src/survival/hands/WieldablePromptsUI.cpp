#include "survival/hands/WieldablePromptsUI.h"

#include "core/input/OpenScreens.h"
#include "engine/data/describe.h"
#include "player/characterModules.h"

namespace survival {

using namespace engine;

REGISTER_COMPONENT(WieldablePromptsUI)

void WieldablePromptsUI::OnAttachment() {
    auto* hands = GetModule<player::IWieldablesController>();
    if (!hands) return;
    hands->onWieldableHolsterStart.Add(this, [this](Component*) { Hide(); });
    hands->onWieldableEquipped.Add(this, [this](Component* held) {
        if (held && !core::OpenScreens::Any()) explaining = StartRoutine(Explain());
    });
}

Routine WieldablePromptsUI::Explain() {
    for (const std::string& prompt : m_Prompts) player::KeyboardUI::Show(prompt);
    co_await Seconds{m_Duration};
    Hide();
}

void WieldablePromptsUI::Hide() {
    explaining.Stop();
    for (const std::string& prompt : m_Prompts) player::KeyboardUI::Hide(prompt);
}

}  // namespace survival
