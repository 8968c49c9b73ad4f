#pragma once

#include "engine/graphics/Particles.h"

namespace race {

/// Something swims to and fro along its x axis: where it turns, water splashes and it looks the other way.
class WaterSplashAnim : public engine::Component {
public:
    void PlayWaterSplash();

protected:
    void LateFrame() override;

private:
    engine::Ref<engine::Particles> waterSplashParticle;
    float last = 0, way = 0;  // metres

    BOOST_DESCRIBE_CLASS(WaterSplashAnim, (engine::Component), (PlayWaterSplash), (), (waterSplashParticle))
};

}  // namespace race
