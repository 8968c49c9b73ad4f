#pragma once

namespace customers {

class StateMachine;

/// What a character does as long as nothing else is asked of it: stand or walk.
class ICharacterState {
public:
    virtual ~ICharacterState() = default;
    virtual void EnterState(StateMachine& machine) = 0;
    virtual void UpdateState(StateMachine& machine) = 0;
    virtual void ExitState(StateMachine& machine) = 0;
};

/// Runs one state at a time, or none.
class StateMachine {
public:
    ICharacterState* currentState = nullptr;

    /// Entering the current state again doesn't leave it first.
    void TransitionToState(ICharacterState* newState);
    void Update();
};

}  // namespace customers
