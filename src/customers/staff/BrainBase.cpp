#include "customers/staff/BrainBase.h"

#include "engine/time/Tween.h"
#include "shopfloor/build/Placeable.h"
#include "shopfloor/carry/Carryable.h"

namespace customers {

using namespace engine;

Routine BrainBase::WalkTo(Ref<Transform> target, Ref<shopfloor::Placeable> furniture, Ref<shopfloor::Carryable> thing) {
    arrived = false;
    if (!target) co_return;
    WalkingState& walk = workerController->walkingState;
    workerController->stateMachine.TransitionToState(walk.Setup(
        *target, furniture, [this] { arrived = true; }, {}, thing));
    co_await While([this] { return workerController->walkingState.Walking; });
}

void BrainBase::Face(Vec3 place) {
    Transform& body = workerController->GetTransform();
    Vec3 way = place - body.Position();
    way.y = 0;
    if (glm::length(way) > 0.01f) Tween::Turn(body, LookRotation(way), 0.2f);
}

}  // namespace customers
