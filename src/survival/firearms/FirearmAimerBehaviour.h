#pragma once

#include "survival/firearms/Firearm.h"

namespace survival {

/// How well one hits with a firearm, aiming and from the hip.
class FirearmAimerBehaviour : public FirearmAttachmentBehaviour {
public:
    engine::Event<bool> onAim;

    bool IsAiming() const { return m_IsAiming; }
    // Factors of the spread of CharacterRayGenerator.
    virtual float HipShootSpread() const { return 1; }
    virtual float AimShootSpread() const { return 1; }

    // Both tell whether anything changed.
    virtual bool TryStartAim() { return SetAiming(true); }
    virtual bool TryEndAim() { return SetAiming(false); }

protected:
    void WhenEnabled() override;
    void WhenDisabled() override { TryEndAim(); }

private:
    bool SetAiming(bool on);

    bool m_IsAiming = false;

    BOOST_DESCRIBE_CLASS(FirearmAimerBehaviour, (FirearmAttachmentBehaviour), (), (), ())
};

/// Over the barrel.
class FirearmBasicAimer : public FirearmAimerBehaviour {
public:
    float HipShootSpread() const override { return m_HipShootSpread; }
    float AimShootSpread() const override { return m_AimShootSpread; }
    bool TryStartAim() override;
    bool TryEndAim() override;

private:
    float m_AimThreshold = 0.3f;  // seconds after which one can aim again
    float m_HipShootSpread = 1, m_AimShootSpread = 1;
    int m_AimCrosshairIndex = 0;
    std::vector<world::StandardSound> m_AimAudio, m_AimEndAudio;
    std::string m_AimEvent = "On Aim", m_AimEndEvent = "On Aim End";
    double m_NextPossibleAimTime = 0;

    BOOST_DESCRIBE_CLASS(FirearmBasicAimer, (FirearmAimerBehaviour), (), (),
                         (m_AimThreshold, m_HipShootSpread, m_AimShootSpread, m_AimCrosshairIndex, m_AimAudio,
                          m_AimEndAudio, m_AimEvent, m_AimEndEvent))
};

/// Through a telescope, which fills the view: see ScopeUI.
class FirearmScopedAimer : public FirearmBasicAimer {
public:
    bool TryStartAim() override;
    bool TryEndAim() override;

protected:
    void EachFrame() override;

private:
    void Hide(bool on);

    float m_ScopeEnableDelay = 0.3f;                   // seconds
    int m_ScopeIndex = 0;                              // in ScopeUI
    engine::Ref<engine::Transform> m_ObjectToDisable;  // isn't seen meanwhile
    double m_HideTime = 0;
    engine::Vec3 m_DefaultGunModelScale{1};
    bool isHidden = false;

    BOOST_DESCRIBE_CLASS(FirearmScopedAimer, (FirearmBasicAimer), (), (),
                         (m_ScopeEnableDelay, m_ScopeIndex, m_ObjectToDisable))
};

}  // namespace survival
