#include "customers/staff/BrainBase.h"

#include "shopfloor/carry/Carryable.h"
#include "shopfloor/placing/Placeable.h"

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

}  // namespace customers
