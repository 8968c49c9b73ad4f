#pragma once

#include "engine/sound/AudioSource.h"

namespace world {

/// The quiet tune after closing time, until the next day begins; shops that play their own music keep that. Needs an
/// AudioSource beside it.
class GameMusic : public engine::Component {
protected:
    void WhenEnabled() override;
    void WhenDisabled() override;

private:
    void UpdateVolume();
    void OnDayEnded();
    void OnNextDay();

    engine::Ref<engine::AudioSource> audioSource;

    BOOST_DESCRIBE_CLASS(GameMusic, (engine::Component), (), (), ())
};

}  // namespace world
