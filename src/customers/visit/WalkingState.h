#pragma once

#include "customers/visit/StateMachine.h"
#include "engine/object/object.h"

#include <functional>

namespace shopfloor {
class Carryable;
class Placeable;
}  // namespace shopfloor

namespace customers {

class AIController;

/// Walks to a point, also when that moves. It gives up when there is no way, when the furniture or the box that it
/// walks to is being moved, and when somebody stands in the way for too long. Either way its owner then stands, and the
/// call that follows may send it on at once.
class WalkingState : public ICharacterState {
public:
    explicit WalkingState(AIController& owner) : aiController(owner) {}

    engine::Ref<engine::Transform> MoveTarget;
    std::function<void()> MoveTargetOnCompleted, MoveTargetOnFail;
    engine::Ref<shopfloor::Placeable> placeable;  // what it walks to, if it is furniture
    engine::Ref<shopfloor::Carryable> carryable;  // or something to lift
    bool Walking = false;

    /// Prepares a walk, which begins when the state is entered.
    WalkingState* Setup(engine::Transform& target, shopfloor::Placeable* furniture = nullptr,
                        std::function<void()> onCompleted = {}, std::function<void()> onFail = {},
                        shopfloor::Carryable* thing = nullptr);

    void EnterState(StateMachine& machine) override;
    void UpdateState(StateMachine& machine) override;
    void ExitState(StateMachine& machine) override;

private:
    bool FindWay();
    bool IsThere() const;
    bool IsStuck();

    AIController& aiController;
    double nextUpdateTime = 0;  // game time of the next look for the way
    engine::Vec3 lastPlace{0};  // where it last got on,
    double lastProgress = 0;    // and when
};

}  // namespace customers
