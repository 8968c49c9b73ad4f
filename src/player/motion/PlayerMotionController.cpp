/*
 * Runs the movement state machine. The motor calls Move, which refreshes the input, lets the
 * active state compute the velocity, advances the step cycle and then lets that state pick a
 * successor through TrySetState. A successor chosen there shapes the velocity from the next Move
 * on. Locks, the enabled flag and the state's own IsStateValid can refuse such a change, whereas
 * resetting and loading go round them.
 */
#include "player/motion/PlayerMotionController.h"

#include "engine/data/describe.h"
#include "engine/time/Time.h"

#include <algorithm>

namespace player {

using namespace engine;

REGISTER_COMPONENT(PlayerMotionController)

void CharacterMotionState::OnStateInitialized(PlayerMotionController& newController, PlayerMotionInput& newInput,
                                              CharacterControllerMotor& newMotor) {
    // The references are set before WhenReady, since the jump state subscribes to the motor there.
    controller = &newController;
    input = &newInput;
    motor = &newMotor;
    WhenReady();
}

void PlayerMotionController::OnInitialized() {
    m_CMotor = GetModule<CharacterControllerMotor>();
    m_InputHandler = GetCharacter()->GetComponentInChildren<PlayerMotionInput>(true);
    if (!m_CMotor || !m_InputHandler) throw std::logic_error("moving needs a motor and a PlayerMotionInput");
    for (CharacterMotionState* state : GetComponentsInChildren<CharacterMotionState>(true)) {
        m_States.emplace_back(state);
        state->OnStateInitialized(*this, *m_InputHandler, *m_CMotor);
    }
    // Should the motor outlive this component, the reference is null and the call does nothing.
    m_CMotor->SetMotionInput([self = Ref<PlayerMotionController>(this)](Vec3& velocity, bool& gravity, bool& snap) {
        if (self) self->Move(velocity, gravity, snap);
    });
}

void PlayerMotionController::Move(Vec3& velocity, bool& applyGravity, bool& snapToGround) {
    // The first Move enters the default state. As long as that is refused, the velocity stays
    // untouched and the input isn't ticked.
    if (!m_ActiveState && !TrySetState(m_DefaultState)) return;
    m_InputHandler->TickInput();
    applyGravity = m_ActiveState->ApplyGravity();
    snapToGround = m_ActiveState->SnapToGround();
    velocity = m_ActiveState->UpdateVelocity(velocity, Time::delta);
    AdvanceStepCycle(Time::delta);
    m_ActiveState->UpdateLogic();
}

void PlayerMotionController::AdvanceStepCycle(float delta) {
    if (!m_CMotor->IsGrounded()) return;
    m_DistMovedSinceLastCycleEnded += glm::length(m_CMotor->Velocity()) * delta;
    // Idle's length of 0 becomes 1, which keeps the division below from meeting zero.
    const float length = std::max(m_ActiveState->StepCycleLength(), 1.0f);
    m_CurrentStepLength = MoveTowards(m_CurrentStepLength, length, m_StepLerpSpeed * delta);
    if (m_DistMovedSinceLastCycleEnded > m_CurrentStepLength) {
        // The rest carries over: 1.25 m at a length of 1.2 leaves 0.05.
        m_DistMovedSinceLastCycleEnded -= m_CurrentStepLength;
        onStepCycleEnded.Raise();
    }
    m_StepCycle = m_DistMovedSinceLastCycleEnded / m_CurrentStepLength;
}

// States

MotionStateType PlayerMotionController::ActiveStateType() const {
    return m_ActiveState ? m_ActiveState->StateType() : m_DefaultState;
}
MotionStateType PlayerMotionController::PrevStateType() const {
    return m_PrevState ? m_PrevState->StateType() : m_DefaultState;
}

CharacterMotionState* PlayerMotionController::GetStateOfMotionType(MotionStateType type) const {
    for (CharacterMotionState* state : m_States)
        if (state && state->StateType() == type) return state;
    return nullptr;
}

// Checks nothing and doesn't record m_PrevState; that is up to the caller. Listeners of
// onStateLeft still find the old state active, those of onStateEntered the new one.
void PlayerMotionController::Enter(CharacterMotionState* state) {
    if (m_ActiveState) {
        m_ActiveState->OnStateExit();
        onStateLeft.Raise(m_ActiveState->StateType());
    }
    m_ActiveState = state;
    state->OnStateEnter();
    onStateEntered.Raise(state->StateType());
    onStateChanged.Raise();
}

bool PlayerMotionController::TrySetState(CharacterMotionState* state) {
    // IsStateValid comes last because the jump state's may change its count when asked.
    if (!state || state == m_ActiveState.Get() || !state->IsEnabled() || IsStateLocked(state->StateType()) ||
        !state->IsStateValid())
        return false;
    // Must come before Enter, as the slide reads the previous type while entering.
    m_PrevState = m_ActiveState;
    Enter(state);
    return true;
}

bool PlayerMotionController::TrySetState(MotionStateType type) {
    // Only requests by type heed noSlide; passing the state itself doesn't.
    if (type == MotionStateType::Slide && noSlide) return false;
    return TrySetState(GetStateOfMotionType(type));
}

void PlayerMotionController::ResetController() {
    // Raises onStateChanged alone, without the left and entered events.
    m_PrevState = m_ActiveState;
    if (m_ActiveState) m_ActiveState->OnStateExit();
    m_ActiveState = GetStateOfMotionType(m_DefaultState);
    if (m_ActiveState) m_ActiveState->OnStateEnter();
    m_InputHandler->ResetAllInputs();
    onStateChanged.Raise();
}

// Doesn't end a state that is already active; Run notices by testing the lock itself.
void PlayerMotionController::AddStateLocker(const Referable* locker, MotionStateType type) {
    m_StateLockers.push_back({locker, type});
}

void PlayerMotionController::RemoveStateLocker(const Referable* locker, MotionStateType type) {
    const auto found = std::find_if(m_StateLockers.begin(), m_StateLockers.end(),
                                    [&](const Locker& one) { return one.owner.Get() == locker && one.type == type; });
    if (found != m_StateLockers.end()) m_StateLockers.erase(found);
}

bool PlayerMotionController::IsStateLocked(MotionStateType type) const {
    // An entry whose owner is gone stays in the list but no longer counts.
    return std::any_of(m_StateLockers.begin(), m_StateLockers.end(),
                       [&](const Locker& one) { return one.owner && one.type == type; });
}

void PlayerMotionController::LoadMembers(const SaveList& members) {
    MotionStateType type{};
    members.Read(type);
    // Restores the saved state even if it is locked or not valid just now.
    if (CharacterMotionState* state = GetStateOfMotionType(type)) Enter(state);
}

}  // namespace player
