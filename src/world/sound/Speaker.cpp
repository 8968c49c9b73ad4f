#include "world/sound/Speaker.h"

#include "engine/data/describe.h"
#include "world/sound/MusicManager.h"

#include <cmath>

namespace world {

using namespace engine;

REGISTER_COMPONENT(Speaker)

void Speaker::WhenCreated() {
    CanBePutStandPlaceable::WhenCreated();
    audioSource = GetComponent<AudioSource>();
}

void Speaker::WhenEnabled() {
    CanBePutStandPlaceable::WhenEnabled();
    MusicManager* music = MusicManager::Instance();
    if (music && !buildingMoveActive) music->AddSpeaker(*this);
}

void Speaker::WhenDisabled() {
    CanBePutStandPlaceable::WhenDisabled();
    if (MusicManager* music = MusicManager::Instance()) music->RemoveSpeaker(*this);
}

void Speaker::StartMove(bool resetLastPosition) {
    CanBePutStandPlaceable::StartMove(resetLastPosition);
    if (MusicManager* music = MusicManager::Instance()) music->RemoveSpeaker(*this);
}

void Speaker::PlaceOperation() {
    CanBePutStandPlaceable::PlaceOperation();
    if (MusicManager* music = MusicManager::Instance()) music->AddSpeaker(*this);
}

void Speaker::EachFrame() {
    if (!cone) return;
    constexpr float beatsASecond = 2, stroke = 0.09f;
    const bool plays = audioSource->IsPlaying();
    const float beat = plays ? std::abs(std::sin(audioSource->Position() * beatsASecond * pi)) : 0;
    const Vec3 scale(1 + stroke * beat);
    if (cone->LocalScale() != scale) cone->SetLocalScale(scale);
}

}  // namespace world
