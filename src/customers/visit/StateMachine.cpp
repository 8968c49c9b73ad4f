#include "customers/visit/StateMachine.h"

namespace customers {

void StateMachine::TransitionToState(ICharacterState* newState) {
    if (currentState && currentState != newState) currentState->ExitState(*this);
    currentState = newState;
    if (newState) newState->EnterState(*this);
}

void StateMachine::Update() {
    if (currentState) currentState->UpdateState(*this);
}

}  // namespace customers
