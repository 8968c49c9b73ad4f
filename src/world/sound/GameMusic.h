#pragma once

#include "engine/object/Component.h"

namespace engine {
class AudioSource;
}

namespace world {

/// The quiet tune after closing time, until the next day begins. It is silent while the shop's speakers play. Needs an
/// AudioSource beside it.
class GameMusic : public engine::Component {
protected:
    void WhenEnabled() override;
    void EachFrame() override;
    void WhenDisabled() override;

private:
    void UpdateVolume();

    engine::Ref<engine::AudioSource> audioSource;

    BOOST_DESCRIBE_CLASS(GameMusic, (engine::Component), (), (), ())
};

}  // namespace world
