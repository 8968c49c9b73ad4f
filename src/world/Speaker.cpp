#include "world/Speaker.h"

#include "engine/data/describe.h"
#include "world/MusicManager.h"

#include <cmath>

namespace world {

using namespace engine;

REGISTER_COMPONENT(Speaker)

void Speaker::WhenCreated() {
    Placeable::WhenCreated();
    audioSource = GetComponent<AudioSource>();
}

void Speaker::WhenEnabled() {
    MusicManager* music = MusicManager::Instance();
    if (music && !buildingMoveActive) music->AddSpeaker(*this);
}

void Speaker::WhenDisabled() {
    if (MusicManager* music = MusicManager::Instance()) music->RemoveSpeaker(*this);
}

void Speaker::StartMove(bool resetLastPosition) {
    Placeable::StartMove(resetLastPosition);
    if (MusicManager* music = MusicManager::Instance()) music->RemoveSpeaker(*this);
}

void Speaker::PlaceOperation() {
    Placeable::PlaceOperation();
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
