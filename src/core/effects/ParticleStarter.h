#pragma once

#include "engine/graphics/Particles.h"

namespace core {

/// Lets particles fly some time after the scene has started.
class ParticleStarter : public engine::Component {
protected:
    void WhenStarted() override { CallLater("Start", delayTime); }

private:
    void Start();

    engine::Ref<engine::Particles> particleSystemToStart;
    float delayTime = 2;  // seconds

    BOOST_DESCRIBE_CLASS(ParticleStarter, (engine::Component), (), (), (Start, particleSystemToStart, delayTime))
};

}  // namespace core
