#pragma once

#include "engine/time/Routine.h"
#include "player/characterModules.h"
#include "player/motion/PlayerMotionController.h"

namespace survival {

/// Base of those that sit on a thing for the hands and forbid one of its actions as long as the character can't do it:
/// a few times a second it looks whether they can.
class CharacterActionBlocker : public player::CharacterBehaviour {
protected:
    void WhenEnabled() override { StartRoutine(Watch()); }

    virtual bool IsActionValid() const = 0;
    virtual void BlockAction() = 0;
    virtual void UnblockAction() = 0;

    bool IsGrounded() const;
    bool IsIn(player::MotionStateType state) const;

private:
    engine::Routine Watch();

    float m_TickRate = 0.15f;  // seconds between two looks
    float m_Cooldown = 0.35f;  // seconds that it stays forbidden at least
    double m_NextTimeCanDoAction = 0;
    bool m_IsBlocked = false;

    BOOST_DESCRIBE_CLASS(CharacterActionBlocker, (player::CharacterBehaviour), (), (), (m_TickRate, m_Cooldown))
};

class CharacterUseBlocker : public CharacterActionBlocker {
protected:
    bool IsActionValid() const override;
    void BlockAction() override;
    void UnblockAction() override;

private:
    bool m_UseWhileAirborne = false, m_UseWhileCrouched = true, m_UseWhileRunning = false, m_UseWithoutStamina = true;

    BOOST_DESCRIBE_CLASS(CharacterUseBlocker, (CharacterActionBlocker), (), (),
                         (m_UseWhileAirborne, m_UseWhileCrouched, m_UseWhileRunning, m_UseWithoutStamina))
};

class CharacterAimBlocker : public CharacterActionBlocker {
protected:
    bool IsActionValid() const override;
    void BlockAction() override;  // and lowers what is aimed
    void UnblockAction() override;

private:
    bool m_AimWhileAirborne = false, m_AimWhileRunning = false;

    BOOST_DESCRIBE_CLASS(CharacterAimBlocker, (CharacterActionBlocker), (), (), (m_AimWhileAirborne, m_AimWhileRunning))
};

class CharacterReloadBlocker : public CharacterActionBlocker {
protected:
    bool IsActionValid() const override;
    void BlockAction() override;
    void UnblockAction() override;

private:
    bool m_ReloadWhileRunning = false;

    BOOST_DESCRIBE_CLASS(CharacterReloadBlocker, (CharacterActionBlocker), (), (), (m_ReloadWhileRunning))
};

}  // namespace survival
