#pragma once

#include "core/catalogue/TrackDataSO.h"
#include "engine/object/object.h"
#include "engine/time/Spline.h"

namespace race {

/// The small world on a race table. People, boats and lamps in it move only while the player is near.
class TrackController : public engine::Component {
public:
    engine::Ref<core::TrackDataSO> trackDataSO;
    engine::Ref<engine::SplineTrack> splineComputer;

protected:
    void EachFrame() override;

private:
    engine::Ref<engine::SceneObject> life;

    BOOST_DESCRIBE_CLASS(TrackController, (engine::Component), (trackDataSO, splineComputer), (), (life))
};

}  // namespace race
