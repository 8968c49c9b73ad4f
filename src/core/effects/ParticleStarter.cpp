#include "core/effects/ParticleStarter.h"

#include "engine/base/log.h"
#include "engine/data/describe.h"
#include "engine/time/Tween.h"

namespace core {

REGISTER_COMPONENT(ParticleStarter)

void ParticleStarter::WhenStarted() {
    engine::Tween::Call(*this, delayTime, [this] {
        if (particleSystemToStart) particleSystemToStart->Play();
        else engine::LogWarning("A ParticleStarter has no particles to start");
    });
}

}  // namespace core
