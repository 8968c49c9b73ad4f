#pragma once

#include "engine/sound/AudioSource.h"
#include "shopfloor/placing/StandPlaceable.h"

namespace shopfloor {

/// Plays the shop's music, in step with all others, wherever the player puts it. Needs an AudioSource beside it.
class Speaker : public shopfloor::CanBePutStandPlaceable {
public:
    engine::AudioSource& Source() const { return *audioSource; }

    void StartMove(bool resetLastPosition) override;  // silent while it is carried about
    void PlaceOperation() override;

protected:
    void WhenCreated() override;
    void WhenEnabled() override;
    void EachFrame() override;
    void WhenDisabled() override;

private:
    engine::Ref<engine::AudioSource> audioSource;
    engine::Ref<engine::Transform> cone;  // moves while it plays; may be missing

    BOOST_DESCRIBE_CLASS(Speaker, (shopfloor::CanBePutStandPlaceable), (), (), (cone))
};

}  // namespace shopfloor
