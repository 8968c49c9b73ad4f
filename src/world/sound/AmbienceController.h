#pragma once

#include "engine/object/Component.h"

namespace world {

/// Lets the murmur of people swell up when the first ones pass on a day on which the shop is open, and fade at closing
/// time. Beside the Surroundings, which play it.
class AmbienceController : public engine::Component {
public:
    void OnActivePedestrianCountChanged(int count);
    void OnDayEnd();

protected:
    void WhenCreated() override;

private:
    void Fade(float volume, float seconds);

    bool ambienceSoundIsActive = false;

    BOOST_DESCRIBE_CLASS(AmbienceController, (engine::Component), (), (), ())
};

}  // namespace world
