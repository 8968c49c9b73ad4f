#include "customers/visit/AIController.h"

#include "engine/data/describe.h"
#include "engine/time/Tween.h"

namespace customers {

REGISTER_COMPONENT(AIController)

void AIController::WhenCreated() {
    navmeshAgent = &Need<engine::NavAgent>();
    animator = &Need<engine::Animator>();
}

void AIController::Face(engine::Vec3 place) {
    engine::Vec3 way = place - GetTransform().Position();
    way.y = 0;
    if (glm::length(way) > 0.01f) engine::Tween::Turn(GetTransform(), engine::LookRotation(way), 0.2f);
}

void IdleState::EnterState(StateMachine&) { aiController.animator->SetBool("Idle", true); }
void IdleState::ExitState(StateMachine&) { aiController.animator->SetBool("Idle", false); }

}  // namespace customers
