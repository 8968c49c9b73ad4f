#pragma once

#include "player/camera/CameraMotionHandler.h"
#include "player/camera/CameraShakeHandler.h"
#include "survival/hands/FPRecoilForce.h"
#include "survival/hands/WGTWieldableEventsListener.h"

namespace survival {

// What the eyes feel of a thing in the hands. Each sits on it or below it and waits for its named events.

/// Lets the head go along with a movement: "On Swing" and a moment later a nod.
class WieldableCameraAnimator : public WGTWieldableEventsListener<WieldableCameraAnimator> {
protected:
    void WhenCreated() override;
    void OnWieldableHolstered(float /*holsterSpeed*/) override { StopAllRoutines(); }

private:
    struct CameraForce {
        float Delay = 0;  // seconds after the event
        engine::Vec3 Force{0};
        int Distribution = 1;  // as of a player::SpringForce
        BOOST_DESCRIBE_CLASS(CameraForce, (), (Delay, Force, Distribution), (), ())
    };
    struct CameraMotionEvent {
        std::vector<std::string> EventNames;
        std::vector<CameraForce> CameraForces;
        BOOST_DESCRIBE_CLASS(CameraMotionEvent, (), (EventNames, CameraForces), (), ())
    };
    engine::Routine Push(CameraForce force);

    std::vector<CameraMotionEvent> m_AnimationSettings;

    BOOST_DESCRIBE_CLASS(WieldableCameraAnimator, (engine::Component), (), (), (m_AnimationSettings))
};

/// Looks closer, or wider, from some event on: while one aims.
class WieldableCameraFOV : public WGTWieldableEventsListener<WieldableCameraFOV> {
protected:
    void WhenCreated() override;
    void OnWieldableHolstered(float /*holsterSpeed*/) override { ResetFOV(); }

private:
    struct CameraFOVEvent {
        std::vector<std::string> EventNames;
        float FOVMod = 1;       // of the usual angle, times the event's number
        float FOVSetDelay = 0;  // seconds
        float FOVSetSpeed = 10;
        bool ResetInstantly = false;
        BOOST_DESCRIBE_CLASS(CameraFOVEvent, (), (EventNames, FOVMod, FOVSetDelay, FOVSetSpeed, ResetInstantly), (), ())
    };
    engine::Routine SetFOV(CameraFOVEvent event, float value);
    void ResetFOV();

    std::vector<CameraFOVEvent> m_CameraFOVSettings;
    std::vector<std::string> m_CameraFOVResetSettings;  // the events that end it

    bool resetsInstantly = false;

    BOOST_DESCRIBE_CLASS(WieldableCameraFOV, (engine::Component), (), (),
                         (m_CameraFOVSettings, m_CameraFOVResetSettings))
};

/// Another sway of the head than that of the steps, from some event on: the breath of somebody who aims.
class WieldableCameraHeadbob : public WGTWieldableEventsListener<WieldableCameraHeadbob> {
protected:
    void WhenCreated() override;
    void OnWieldableHolstered(float /*holsterSpeed*/) override { Set({}); }

private:
    struct HeadbobEvent {
        std::vector<std::string> EventNames;
        player::CameraBob Headbob;
        BOOST_DESCRIBE_CLASS(HeadbobEvent, (), (EventNames, Headbob), (), ())
    };
    void Set(std::optional<player::CameraBob> bob);

    std::vector<HeadbobEvent> m_HeadbobSettings;
    std::vector<std::string> m_ResetSettings;  // the events that end it

    BOOST_DESCRIBE_CLASS(WieldableCameraHeadbob, (engine::Component), (), (), (m_HeadbobSettings, m_ResetSettings))
};

/// The kick of a blow or a shot. All of it grows with the event's number, which counts as 0.3 at least.
class WieldableCameraRecoil : public WGTWieldableEventsListener<WieldableCameraRecoil> {
protected:
    void WhenCreated() override;
    void OnWieldableEquipped() override;
    void OnWieldableHolstered(float holsterSpeed) override;

private:
    struct CameraRecoilEvent {
        std::vector<std::string> EventNames;
        /// Pushes the aim up, and to either side by up to the second: degrees in the first 1/60 of a second, then less.
        engine::Vec2 ControllableRecoil{0};
        float RecoilDuration = 0.1f;  // seconds
        FPRecoilForce Force;          // only its turn; the view swings back from it
        player::ShakeSettings Shake;
        BOOST_DESCRIBE_CLASS(CameraRecoilEvent, (), (EventNames, ControllableRecoil, RecoilDuration, Force, Shake), (),
                             ())
    };
    void DoRecoil(const CameraRecoilEvent& event, float value);

    player::SpringSettings m_SpringSettings;
    std::vector<CameraRecoilEvent> m_RecoilSettings;

    BOOST_DESCRIBE_CLASS(WieldableCameraRecoil, (engine::Component), (), (), (m_SpringSettings, m_RecoilSettings))
};

}  // namespace survival
