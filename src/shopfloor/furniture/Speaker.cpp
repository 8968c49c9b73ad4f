#include "shopfloor/furniture/Speaker.h"

#include "engine/data/describe.h"
#include "world/sound/MusicManager.h"

#include <cmath>

namespace shopfloor {

using namespace engine;

REGISTER_COMPONENT(Speaker)

void Speaker::WhenCreated() {
    CanBePutStandPlaceable::WhenCreated();
    audioSource = GetComponent<AudioSource>();
}

void Speaker::WhenEnabled() {
    CanBePutStandPlaceable::WhenEnabled();
    world::MusicManager* music = world::MusicManager::Instance();
    if (music && !buildingMoveActive) music->AddSpeaker(*audioSource);
}

void Speaker::WhenDisabled() {
    CanBePutStandPlaceable::WhenDisabled();
    if (world::MusicManager* music = world::MusicManager::Instance()) music->RemoveSpeaker(*audioSource);
}

void Speaker::StartMove(bool resetLastPosition) {
    CanBePutStandPlaceable::StartMove(resetLastPosition);
    if (world::MusicManager* music = world::MusicManager::Instance()) music->RemoveSpeaker(*audioSource);
}

void Speaker::PlaceOperation() {
    CanBePutStandPlaceable::PlaceOperation();
    if (world::MusicManager* music = world::MusicManager::Instance()) music->AddSpeaker(*audioSource);
}

void Speaker::EachFrame() {
    if (!cone) return;
    constexpr float beatsASecond = 2, stroke = 0.09f;
    const bool plays = audioSource->IsPlaying();
    const float beat = plays ? std::abs(std::sin(audioSource->Position() * beatsASecond * pi)) : 0;
    const Vec3 scale(1 + stroke * beat);
    if (cone->LocalScale() != scale) cone->SetLocalScale(scale);
}

}  // namespace shopfloor
