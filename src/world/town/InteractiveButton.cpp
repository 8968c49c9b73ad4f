#include "world/town/InteractiveButton.h"

#include "engine/data/describe.h"
#include "engine/sound/Sound.h"
#include "engine/time/Time.h"
#include "world/town/TeleportHolder.h"

namespace world {

using namespace engine;

REGISTER_COMPONENT(InteractiveButton)

void InteractiveButton::OnInteract(player::ICharacter& character) {
    auto* line = GetComponentInParent<TeleportHolder>();
    auto* stop = GetComponentInParent<TeleportPlayerBehaviour>();
    if (!line || !stop || Time::now < m_NextTimeCanPress) return;
    m_NextTimeCanPress = Time::now + m_PressThreshold;
    Sound::PlayAt(m_PressAudio, GetTransform().Position());
    Interactable::OnInteract(character);
    line->Open(*stop);
}

}  // namespace world
