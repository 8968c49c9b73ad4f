#pragma once

#include "engine/graphics/Particles.h"

namespace core {

/// Lets particles fly some time after the scene has started.
class ParticleStarter : public engine::Component {
protected:
    void WhenStarted() override;

private:
    engine::Ref<engine::Particles> particleSystemToStart;
    float delayTime = 2;  // seconds

    BOOST_DESCRIBE_CLASS(ParticleStarter, (engine::Component), (), (), (particleSystemToStart, delayTime))
};

}  // namespace core
