#include "survival/hands/WieldableCameraEffects.h"

#include "engine/data/describe.h"
#include "engine/time/Random.h"
#include "player/camera/CameraFOVHandler.h"
#include "player/camera/PlayerLookHandler.h"

namespace survival {

using namespace engine;
using player::CameraFOVHandler;
using player::CameraMotionHandler;

REGISTER_COMPONENT(WieldableCameraAnimator)
REGISTER_COMPONENT(WieldableCameraFOV)
REGISTER_COMPONENT(WieldableCameraHeadbob)
REGISTER_COMPONENT(WieldableCameraRecoil)

// The head goes along

void WieldableCameraAnimator::WhenCreated() {
    WGTWieldableEventsListener::WhenCreated();
    for (const CameraMotionEvent& event : m_AnimationSettings)
        OnEvents(event.EventNames, [this, event](float) {
            for (const CameraForce& force : event.CameraForces) StartRoutine(Push(force));
        });
}

Routine WieldableCameraAnimator::Push(CameraForce force) {
    if (force.Delay > 0) co_await Seconds{force.Delay};
    if (auto* head = Module<CameraMotionHandler>()) head->AddRotationForce({force.Force, force.Distribution});
}

// Closer or wider

void WieldableCameraFOV::WhenCreated() {
    WGTWieldableEventsListener::WhenCreated();
    for (const CameraFOVEvent& event : m_CameraFOVSettings)
        OnEvents(event.EventNames, [this, event](float value) {
            StopAllRoutines();
            StartRoutine(SetFOV(event, value));
        });
    OnEvents(m_CameraFOVResetSettings, [this](float) { ResetFOV(); });
}

Routine WieldableCameraFOV::SetFOV(CameraFOVEvent event, float value) {
    resetsInstantly = event.ResetInstantly;
    if (event.FOVSetDelay > 0) co_await Seconds{event.FOVSetDelay};
    if (auto* view = Module<CameraFOVHandler>()) view->SetWorldFOVModifier(event.FOVMod * value, event.FOVSetSpeed);
}

void WieldableCameraFOV::ResetFOV() {
    StopAllRoutines();
    if (auto* view = Module<CameraFOVHandler>()) view->ClearWorldFOVModifier(resetsInstantly);
}

// Another sway

void WieldableCameraHeadbob::WhenCreated() {
    WGTWieldableEventsListener::WhenCreated();
    for (const HeadbobEvent& event : m_HeadbobSettings)
        OnEvents(event.EventNames, [this, event](float) { Set(event.Headbob); });
    OnEvents(m_ResetSettings, [this](float) { Set({}); });
}

void WieldableCameraHeadbob::Set(std::optional<player::CameraBob> bob) {
    if (auto* head = Module<CameraMotionHandler>()) head->SetCustomHeadbob(bob);
}

// Recoil

void WieldableCameraRecoil::WhenCreated() {
    WGTWieldableEventsListener::WhenCreated();
    for (const CameraRecoilEvent& event : m_RecoilSettings)
        OnEvents(event.EventNames, [this, event](float value) { DoRecoil(event, value); });
}

void WieldableCameraRecoil::OnWieldableEquipped() {
    WGTWieldableEventsListener::OnWieldableEquipped();
    if (auto* head = Module<CameraMotionHandler>()) head->SetCustomForceSpringSettings(m_SpringSettings);
}

void WieldableCameraRecoil::OnWieldableHolstered(float /*holsterSpeed*/) {
    if (auto* head = Module<CameraMotionHandler>()) head->ClearCustomForceSpringSettings();
}

void WieldableCameraRecoil::DoRecoil(const CameraRecoilEvent& event, float value) {
    const float strength = std::max(value, 0.3f);
    const Vec2 push = event.ControllableRecoil;
    if (auto* look = Module<player::PlayerLookHandler>(); look && push != Vec2(0))
        look->AddAdditiveLookOverTime(Vec2(-push.x, Random::Float(-push.y, push.y)) * strength, event.RecoilDuration);
    if (auto* head = Module<CameraMotionHandler>()) head->AddRotationForce(event.Force.GetRotationForce(strength));
    player::CameraShakeHandler::DoShake(event.Shake, strength);
}

}  // namespace survival
