#include "customers/staff/RestBrain.h"

#include "engine/data/describe.h"
#include "engine/time/Tween.h"

namespace customers {

using namespace engine;

REGISTER_COMPONENT(RestPoint)
REGISTER_COMPONENT(RestBrain)

RestPoint* RestBrain::Place() {
    if (!restPoint) {
        const std::vector<RestPoint*> points = World::Get().FindAll<RestPoint>();
        const auto free = std::find_if(points.begin(), points.end(), [](const auto* p) { return !p->TargetWorker; });
        if (!points.empty()) restPoint = free != points.end() ? *free : points.front();  // more workers than places
        if (restPoint) restPoint->TargetWorker = &Object();
    }
    return restPoint;
}

Routine RestBrain::UpdateBrain() {
    working = false;
    if (Place()) co_await WalkTo(&restPoint->GetTransform());
    if (arrived) Tween::Turn(GetTransform(), restPoint->GetTransform().Rotation(), 0.3f);
    co_await Seconds(5);
}

}  // namespace customers
