#include "customers/staff/RestBrain.h"

#include "engine/data/describe.h"
#include "engine/navigation/navigation.h"
#include "engine/time/Tween.h"

#include <algorithm>

namespace customers {

using namespace engine;

REGISTER_COMPONENT(RestPoint)
REGISTER_COMPONENT(RestBrain)

RestPoint* RestBrain::Place() {
    const auto isInReach = [this](const RestPoint& point) {
        return Navigation::CanReach(GetTransform().Position(), point.GetTransform().Position());
    };
    if (restPoint && restPoint->TargetWorker == &Object()) {
        if (isInReach(*restPoint)) return restPoint;
        restPoint->TargetWorker = nullptr;  // there is furniture now
    }
    const std::vector<RestPoint*> points = World::Get().FindAll<RestPoint>();
    const auto best = std::ranges::max_element(points, {}, [&](const RestPoint* point) {
        return 2 * isInReach(*point) + !point->TargetWorker;  // more workers than places share them
    });
    restPoint = best != points.end() ? *best : nullptr;
    if (restPoint && !restPoint->TargetWorker) restPoint->TargetWorker = &Object();
    return restPoint;
}

Routine RestBrain::UpdateBrain() {
    working = false;
    if (Place()) co_await WalkTo(&restPoint->GetTransform());
    if (arrived) Tween::Turn(GetTransform(), restPoint->GetTransform().Rotation(), 0.3f);
    co_await Seconds(5);
}

}  // namespace customers
