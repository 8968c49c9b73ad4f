#include "player/input/PlayerMotionInput.h"

#include "engine/data/describe.h"
#include "engine/time/Time.h"

namespace player {

using namespace engine;

REGISTER_COMPONENT(PlayerMotionInput)

Vec3 PlayerMotionInput::MovementInput() const {
    const Vec3 way = GetTransform().DirectionToWorld({m_MovementInputValue.x, 0, m_MovementInputValue.y});
    return glm::length(way) > 1 ? Normalized(way) : way;
}

void PlayerMotionInput::TickInput() {
    const auto read = [](InputAction* action, PlayerInputType type, bool& value) {
        if (!action) return;
        if (type == PlayerInputType::Hold) value = action->Value() > 0.1f;
        else if (action->WasStarted()) value = !value;
    };
    m_MovementInputValue = m_MoveInput ? m_MoveInput->Value2() : Vec2(0);
    read(m_RunInput, m_RunType, RunInput);
    read(m_CrouchInput, m_CrouchType, CrouchInput);
    // Nobody runs crouching: of the two keys the later one counts.
    if (m_RunInput && m_RunInput->WasStarted()) crouchesLast = false;
    if (m_CrouchInput && m_CrouchInput->WasStarted()) crouchesLast = true;
    if (RunInput && CrouchInput) (crouchesLast ? RunInput : CrouchInput) = false;
    if (m_JumpType == PlayerInputType::Hold) {
        read(m_JumpInput, m_JumpType, JumpInput);
    } else if (m_JumpInput && (!JumpInput || Time::now > m_ReleaseJumpBtnTime)) {
        JumpInput = m_JumpInput->WasStarted();
        if (JumpInput) m_ReleaseJumpBtnTime = Time::now + m_JumpReleaseDelay;
    }
}

void PlayerMotionInput::ResetAllInputs() {
    RunInput = CrouchInput = JumpInput = false;
    m_ReleaseJumpBtnTime = 0;
}

}  // namespace player
