/*
 * Answers two events of the character, the end of a step cycle and a landing, by probing the
 * ground below and handing what was hit to SurfaceManager with a kind of effect and a loudness.
 * Both are scaled by the footstep volume in the settings, which is read afresh each time, so a
 * change counts from the next step. Where no ground is found, nothing is heard.
 */
#include "world/sound/FootstepsManager.h"

#include "engine/data/describe.h"
#include "ui/KordavelRunner.h"

#include <algorithm>

namespace world {

using namespace engine;
using player::MotionStateType;

REGISTER_COMPONENT(FootstepsManager)

namespace {

float VolumeSetting() {
    const ui::KordavelRunner* settings = ui::KordavelRunner::Instance();
    return settings ? settings->appliedSettings.footstepsVolumeMultiplier : 1;
}

}  // namespace

void FootstepsManager::OnInitialized() {
    m_Motion = GetModule<player::PlayerMotionController>();
    // PlayFootstep uses m_Motion without a check and relies on being hooked up only when the
    // module was found.
    if (m_Motion) m_Motion->onStepCycleEnded.Add(this, &FootstepsManager::PlayFootstep);
    if (auto* motor = GetModule<player::CharacterControllerMotor>())
        motor->onFallImpact.Add(this, &FootstepsManager::PlayFallImpact);
}

std::optional<RayHit> FootstepsManager::FindGround() const {
    // Starts above the character's position, so that the ray doesn't begin level with the ground.
    const Ray down{GetCharacter()->GetTransform().Position() + up * 0.3f, -up};
    const auto hit = Physics::Raycast(down, m_RaycastDistance, m_GroundMask, Triggers::Without);
    return hit ? hit : Physics::SphereCast(down, m_RaycastRadius, m_RaycastDistance, m_GroundMask, Triggers::Without);
}

void FootstepsManager::PlayFootstep() {
    const auto ground = FindGround();
    if (!ground) return;
    const MotionStateType state = m_Motion->ActiveStateType();
    const auto loudness = std::find_if(m_VolumeMultipliers.begin(), m_VolumeMultipliers.end(),
                                       [&](const StateStepVolume& entry) { return entry.StateType == state; });
    SurfaceManager::SpawnEffect(
        *ground, state == MotionStateType::Run ? SurfaceEffects::HardFootstep : SurfaceEffects::SoftFootstep,
        loudness == m_VolumeMultipliers.end() ? 0 : loudness->Volume * VolumeSetting());
}

void FootstepsManager::PlayFallImpact(float speed) {
    if (speed < m_FallImpactThreshold) return;
    // With the defaults 4 and 12 the divisor is 8: landing at 4 m/s gives 0.5, at 6 m/s 0.75, and
    // from 8 m/s on 1.
    const float loudness = std::min(speed / (m_MaxFallImpactThreshold - m_FallImpactThreshold), 1.0f);
    if (const auto ground = FindGround())
        SurfaceManager::SpawnEffect(*ground, SurfaceEffects::FallImpact, loudness * VolumeSetting());
}

}  // namespace world
