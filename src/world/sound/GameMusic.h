#pragma once

#include "engine/object/Component.h"
#include "engine/sound/SoundClip.h"

namespace engine {
class AudioSource;
}

namespace world {

/// The music of the town: one quiet tune by day, with pauses, another after closing time until the next day begins. It
/// is silent while the shop's speakers play. Needs an AudioSource beside it.
class GameMusic : public engine::Component {
protected:
    void WhenEnabled() override;
    void EachFrame() override;
    void WhenCreated() override;

private:
    void UpdateVolume();

    engine::SoundClip day, evening;
    float quietByDay = 45;  // seconds, counted from the tune's end
    float quiet = 0;        // that are left of it
    engine::Ref<engine::AudioSource> audioSource;

    BOOST_DESCRIBE_CLASS(GameMusic, (engine::Component), (), (), (day, evening, quietByDay))
};

}  // namespace world
