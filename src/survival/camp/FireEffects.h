#pragma once

#include "core/effects/LightEffect.h"
#include "engine/graphics/Particles.h"
#include "engine/object/Transform.h"
#include "engine/sound/AudioSource.h"

namespace survival {

/// What is seen and heard of a fire of any size: the templates camp/fire and camp/torch_fire. It sits on the object
/// above all that, which is switched off in the data, and which it switches by itself.
class FireEffects : public engine::Component {
public:
    float volume = 1;     // 0..1, of its crackling
    float intensity = 1;  // of its light, as a factor

    void Burn(bool on);

protected:
    void EachFrame() override;

private:
    engine::Ref<engine::Transform> flames;

    bool burns = false;
    float sinceOut = 0;  // seconds

    BOOST_DESCRIBE_CLASS(FireEffects, (engine::Component), (Burn), (), (flames))
};

}  // namespace survival
