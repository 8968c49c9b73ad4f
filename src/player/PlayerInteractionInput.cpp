#include "player/PlayerInteractionInput.h"

#include "engine/data/describe.h"
#include "player/InteractionHandler.h"

namespace player {

REGISTER_COMPONENT(PlayerInteractionInput)

void PlayerInteractionInput::WhenEnabled() {
    if (!m_InteractInput) return;
    m_InteractInput->performed.Add(this, [this](engine::InputAction*) {
        if (auto* hands = GetModule<InteractionHandler>()) hands->StartInteraction();
    });
    m_InteractInput->cancelled.Add(this, [this](engine::InputAction*) {
        if (auto* hands = GetModule<InteractionHandler>()) hands->EndInteractionInput();
    });
}

void PlayerInteractionInput::WhenDisabled() {
    if (!m_InteractInput) return;
    m_InteractInput->performed.RemoveAll(this);
    m_InteractInput->cancelled.RemoveAll(this);
}

}  // namespace player
