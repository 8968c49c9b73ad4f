#pragma once

#include "customers/visit/StateMachine.h"

namespace customers {

class AIController;

/// Stands and waits.
class IdleState : public ICharacterState {
public:
    explicit IdleState(AIController& owner) : aiController(owner) {}

    void EnterState(StateMachine& machine) override;
    void UpdateState(StateMachine&) override {}
    void ExitState(StateMachine& machine) override;

private:
    AIController& aiController;
};

}  // namespace customers
