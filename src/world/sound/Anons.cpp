#include "world/sound/Anons.h"

#include "engine/data/describe.h"
#include "engine/sound/AudioSource.h"
#include "engine/time/Random.h"

namespace world {

REGISTER_COMPONENT(Anons)

void Anons::PlayNext() {
    auto* source = GetComponent<engine::AudioSource>();
    if (!source || anonsClips.empty()) return;
    source->clip = anonsClips[static_cast<std::size_t>(engine::Random::Int(0, static_cast<int>(anonsClips.size())))];
    source->Play();
}

}  // namespace world
