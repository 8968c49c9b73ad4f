#include "survival/hands/WieldablePromptsUI.h"

#include "engine/data/describe.h"
#include "survival/characterModules.h"

namespace survival {

using namespace engine;

REGISTER_COMPONENT(WieldablePromptsUI)

void WieldablePromptsUI::OnAttachment() {
    auto* hands = GetModule<IWieldablesController>();
    if (!hands) return;
    hands->onWieldableHolsterStart.Add(this, [this](Component*) { Hide(); });
    hands->onWieldableEquipped.Add(this, [this](Component* held) {
        if (held) explaining = StartRoutine(Explain());
    });
}

Routine WieldablePromptsUI::Explain() {
    for (const auto& prompt : m_Prompts) prompt->Show();
    co_await Seconds{m_Duration};
    Hide();
}

void WieldablePromptsUI::Hide() {
    explaining.Stop();
    for (const auto& prompt : m_Prompts) prompt->Hide();
}

}  // namespace survival
