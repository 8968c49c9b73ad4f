#include "customers/visit/AIController.h"

#include "engine/data/describe.h"

namespace customers {

REGISTER_COMPONENT(AIController)

void AIController::WhenCreated() {
    navmeshAgent = &Need<engine::NavAgent>();
    animator = &Need<engine::Animator>();
}

void IdleState::EnterState(StateMachine&) { aiController.animator->SetBool("Idle", true); }
void IdleState::ExitState(StateMachine&) { aiController.animator->SetBool("Idle", false); }

}  // namespace customers
