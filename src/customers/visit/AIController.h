#pragma once

#include "customers/visit/IdleState.h"
#include "customers/visit/StateMachine.h"
#include "customers/visit/WalkingState.h"
#include "engine/animation/Animator.h"
#include "engine/navigation/NavAgent.h"

namespace customers {

/// Base of everybody who walks about with a purpose: customers, workers, visitors. Stands beside a NavAgent and an
/// Animator, as in the template "people/walker".
///
///     stateMachine.TransitionToState(
///         walkingState.Setup(*takePoint, shelf, [this] { TakeProducts(); }, [this] { ChooseAnotherShelf(); }));
class AIController : public engine::Component {
public:
    engine::Ref<engine::NavAgent> navmeshAgent;
    engine::Ref<engine::Animator> animator;
    StateMachine stateMachine;
    IdleState idleState{*this};
    WalkingState walkingState{*this};

    void Face(engine::Vec3 place);

protected:
    // An override calls these first.
    void WhenCreated() override;
    void EachFrame() override { stateMachine.Update(); }

private:
    BOOST_DESCRIBE_CLASS(AIController, (engine::Component), (), (), ())
};

}  // namespace customers
