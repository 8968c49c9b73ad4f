#pragma once

#include "engine/time/Curve.h"
#include "engine/time/Routine.h"
#include "survival/firearms/Firearm.h"

namespace survival {

/// Makes shots of a button that is pressed and let go.
class FirearmTriggerBehaviour : public FirearmAttachmentBehaviour {
public:
    bool IsTriggerHeld() const { return m_IsTriggerHeld; }
    virtual void HoldTrigger();  // in each frame that the button is held
    virtual void ReleaseTrigger() { LetGo(); }
    /// The same without a shot: it is put away.
    virtual void LetGo() { m_IsTriggerHeld = false; }

protected:
    void WhenEnabled() override;
    void WhenDisabled() override { LetGo(); }
    virtual void TapTrigger() {}  // the button went down
    void Shoot(float strength) const { GetFirearm().Shoot(strength); }

private:
    bool m_IsTriggerHeld = false;

    BOOST_DESCRIBE_CLASS(FirearmTriggerBehaviour, (FirearmAttachmentBehaviour), (), (), ())
};

/// One shot each time.
class FirearmBasicTrigger : public FirearmTriggerBehaviour {
protected:
    void TapTrigger() override;

private:
    float m_PressCooldown = 0;  // seconds
    double m_NextTimeCanPress = 0;

    BOOST_DESCRIBE_CLASS(FirearmBasicTrigger, (FirearmTriggerBehaviour), (), (), (m_PressCooldown))
};

/// One shot, and one more for whoever keeps the button down.
class FirearmHoldTrigger : public FirearmTriggerBehaviour {
public:
    void HoldTrigger() override;

protected:
    void TapTrigger() override;

private:
    bool TryShoot();

    float m_PressCooldown = 0.22f;  // seconds
    float m_PressTime = 0;          // seconds until the second one
    double m_NextTimeCanPress = 0;
    float m_TriggerHoldTime = 0;
    bool m_CanHoldTrigger = false;

    BOOST_DESCRIBE_CLASS(FirearmHoldTrigger, (FirearmTriggerBehaviour), (), (), (m_PressCooldown, m_PressTime))
};

enum class FireMode { Safety, SemiAuto, Burst, FullAuto };
BOOST_DESCRIBE_ENUM(FireMode, Safety, SemiAuto, Burst, FullAuto)

/// Shoots in one of several ways.
class FirearmAdvancedTrigger : public FirearmTriggerBehaviour {
public:
    void HoldTrigger() override;

protected:
    void TapTrigger() override;

private:
    engine::Routine Burst();
    float ShootThreshold() const;

    FireMode m_Firemode = FireMode::SemiAuto;
    float m_PressCooldown = 0.22f;  // seconds between single shots
    int m_BurstLength = 3;
    float m_BurstDuration = 0.3f, m_BurstPause = 0.35f;  // seconds
    int m_RoundsPerMinute = 450;
    double m_NextTimeCanShoot = 0;

    BOOST_DESCRIBE_CLASS(FirearmAdvancedTrigger, (FirearmTriggerBehaviour), (), (),
                         (m_Firemode, m_PressCooldown, m_BurstLength, m_BurstDuration, m_BurstPause, m_RoundsPerMinute))
};

/// Shoots when it is let go, the harder the longer it was drawn: a bow.
class FirearmChargingTrigger : public FirearmTriggerBehaviour {
public:
    void HoldTrigger() override;
    void ReleaseTrigger() override;
    void LetGo() override;
    /// How far it is drawn, 0..1; 0 while it isn't.
    float GetNormalizedCharge() const;

protected:
    void WhenEnabled() override;
    void WhenDisabled() override;

private:
    void BlockAimer(bool on);

    float m_PressCooldown = 0;       // seconds
    float m_MinChargeTime = 0;       // 0..1; one that is drawn less doesn't shoot
    float m_MaxChargeTime = 1;       // seconds until it is drawn fully
    engine::Curve m_ChargeCurve{1};  // how much each charge is worth
    bool BlockAimWhenUncharged = true;
    std::vector<world::StandardSound> m_ChargeStartSound, m_ChargeEndSound;
    double m_NextTimeCanHold = 0, m_TriggerChargeStartTime = 0;
    bool m_ChargeMaxed = false;

    BOOST_DESCRIBE_CLASS(FirearmChargingTrigger, (FirearmTriggerBehaviour), (), (),
                         (m_PressCooldown, m_MinChargeTime, m_MaxChargeTime, m_ChargeCurve, BlockAimWhenUncharged,
                          m_ChargeStartSound, m_ChargeEndSound))
};

}  // namespace survival
