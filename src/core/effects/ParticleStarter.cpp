#include "core/effects/ParticleStarter.h"

#include "engine/base/log.h"
#include "engine/data/describe.h"

namespace core {

REGISTER_COMPONENT(ParticleStarter)

void ParticleStarter::Start() {
    if (particleSystemToStart) particleSystemToStart->Play();
    else engine::LogWarning("A ParticleStarter has no particles to start");
}

}  // namespace core
