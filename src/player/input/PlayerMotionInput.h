#pragma once

#include "core/saves/ISaveableComponent.h"
#include "engine/input/InputAction.h"
#include "engine/object/object.h"

namespace player {

enum class PlayerInputType { Hold, Toggle };
BOOST_DESCRIBE_ENUM(PlayerInputType, Hold, Toggle)

/// Where the player wants to go, and how. A movement state that acts on a wish takes it back with the Use operations.
class PlayerMotionInput : public engine::Component, public core::ISaveableComponent {
public:
    bool RunInput = false, CrouchInput = false, JumpInput = false;

    engine::Vec2 RawMovementInput() const { return m_MovementInputValue; }  // x to the side, y forward
    engine::Vec3 MovementInput() const;                                     // in the world, at most 1 long

    void TickInput();  // reads the devices
    void ResetAllInputs();

    SaveList SaveMembers() override { return {CrouchInput, RunInput}; }
    void LoadMembers(const SaveList& members) override { members.Read(CrouchInput, RunInput); }

private:
    engine::Ref<engine::InputAction> m_MoveInput, m_RunInput, m_CrouchInput, m_JumpInput;
    PlayerInputType m_RunType = PlayerInputType::Hold, m_CrouchType = PlayerInputType::Hold;
    PlayerInputType m_JumpType = PlayerInputType::Toggle;  // Toggle: one jump per press
    float m_JumpReleaseDelay = 0.05f;                      // seconds that a press stays visible

    engine::Vec2 m_MovementInputValue{0};
    double m_ReleaseJumpBtnTime = 0;
    bool crouchesLast = false;

    BOOST_DESCRIBE_CLASS(PlayerMotionInput, (engine::Component), (), (),
                         (m_MoveInput, m_RunInput, m_CrouchInput, m_JumpInput, m_RunType, m_CrouchType, m_JumpType,
                          m_JumpReleaseDelay))
};

}  // namespace player
