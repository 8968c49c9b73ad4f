/*
 * Sends a character to a target that may itself move, and reports how the walk ended. Setup stores
 * the target and callbacks and asks the agent for a first path; it must run before UpdateState,
 * which fails the walk when there is no target. Arrival is tested without delay, while the path is
 * renewed and standstill checked at least 0.1 seconds apart. ExitState clears the target, so
 * another walk needs another Setup.
 */
#include "customers/visit/WalkingState.h"

#include "customers/visit/AIController.h"
#include "engine/time/Time.h"
#include "shopfloor/carry/Carryable.h"
#include "shopfloor/placing/Placeable.h"

#include <utility>

namespace customers {

WalkingState* WalkingState::Setup(engine::Transform& target, shopfloor::Placeable* furniture,
                                  std::function<void()> onCompleted, std::function<void()> onFail,
                                  shopfloor::Carryable* thing) {
    MoveTarget = &target;
    MoveTargetOnCompleted = std::move(onCompleted);
    MoveTargetOnFail = std::move(onFail);
    placeable = furniture;
    carryable = thing;
    // Progress counts from here and now; values left from an earlier walk could make IsStuck give
    // up too early.
    lastPlace = aiController.GetTransform().Position();
    lastProgress = engine::Time::now;
    aiController.navmeshAgent->SetEnabled(true);
    FindWay();
    return this;
}

void WalkingState::EnterState(StateMachine&) {
    Walking = true;
    aiController.animator->SetBool("Walk", true);
}

void WalkingState::ExitState(StateMachine&) {
    Walking = false;
    MoveTarget = nullptr;
    aiController.navmeshAgent->ResetPath();
    aiController.animator->SetBool("Walk", false);
}

bool WalkingState::FindWay() { return aiController.navmeshAgent->SetDestination(MoveTarget->Position()); }

/// An arm's length is near enough, if the way ends there; a little more where the player stands.
bool WalkingState::IsThere() const {
    const engine::NavAgent& agent = *aiController.navmeshAgent;
    const auto squared = [&](const engine::Transform& from) {
        engine::Vec3 way = MoveTarget->Position() - from.Position();
        way.y = 0;
        return glm::dot(way, way);
    };
    // These are squared distances without height: 0.4 is about 0.63 units, 1.2 about 1.1. At 0.9
    // units (0.81) the character has arrived only if the player is within about 0.7 of the target.
    const bool taken = agent.player && squared(*agent.player) < 0.5f;
    return squared(aiController.GetTransform()) <= (taken ? 1.2f : 0.4f) &&
           agent.RemainingDistance() <= agent.stoppingDistance + 0.05f && glm::length(agent.Velocity()) <= 1;
}

bool WalkingState::IsStuck() {
    // Seconds; the agent gives up its path by itself when somebody stands where it leads.
    const double patience = aiController.navmeshAgent->HasPath() ? 8 : 2;
    const engine::Vec3 place = aiController.GetTransform().Position();
    // Only more than 0.5 units from the last noted place counts as progress, so swaying on the
    // spot doesn't restart the clock.
    if (glm::distance(place, lastPlace) > 0.5f) {
        lastPlace = place;
        lastProgress = engine::Time::now;
    }
    return engine::Time::now - lastProgress > patience;
}

void WalkingState::UpdateState(StateMachine& machine) {
    const auto end = [&](std::function<void()>& call) {
        // Taken out first and called last: the callback may call Setup, which assigns this very
        // member, and a state it enters must not be replaced by idle.
        const std::function<void()> then = std::exchange(call, {});
        machine.TransitionToState(&aiController.idleState);
        if (then) then();
    };
    const shopfloor::Placeable* furniture = placeable;
    const shopfloor::Carryable* thing = carryable;
    const bool movedAway = (furniture && furniture->buildingMoveActive) || (thing && thing->isCurrentlyMoving);
    if (!MoveTarget || movedAway) return end(MoveTargetOnFail);
    if (IsThere()) return end(MoveTargetOnCompleted);
    if (engine::Time::Reached(nextUpdateTime)) {
        nextUpdateTime = engine::Time::now + 0.1;
        if (!FindWay() || IsStuck()) return end(MoveTargetOnFail);
    }
}

}  // namespace customers
