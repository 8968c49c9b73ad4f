#pragma once

#include "engine/physics/physics.h"
#include "player/motion/PlayerMotionController.h"
#include "world/sound/SurfaceManager.h"

namespace world {

/// Lets the player's steps and landings sound like the ground below.
class FootstepsManager : public player::CharacterBehaviour {
protected:
    void OnInitialized() override;

private:
    struct StateStepVolume {
        player::MotionStateType StateType = player::MotionStateType::Walk;
        float Volume = 1;
        BOOST_DESCRIBE_CLASS(StateStepVolume, (), (StateType, Volume), (), ())
    };

    void PlayFootstep();
    void PlayFallImpact(float speed);
    std::optional<engine::RayHit> FindGround() const;

    engine::LayerMask m_GroundMask;
    float m_RaycastDistance = 0.3f;                    // metres, from 0.3 above the feet
    float m_RaycastRadius = 0.3f;                      // for a foot that stands over an edge
    float m_FallImpactThreshold = 4;                   // metres a second; whoever lands more gently is not heard
    float m_MaxFallImpactThreshold = 12;               // the difference of the two, and more, is as loud as it gets
    std::vector<StateStepVolume> m_VolumeMultipliers;  // without an entry steps are silent

    engine::Ref<player::PlayerMotionController> m_Motion;

    BOOST_DESCRIBE_CLASS(FootstepsManager, (player::CharacterBehaviour), (), (),
                         (m_GroundMask, m_RaycastDistance, m_RaycastRadius, m_FallImpactThreshold,
                          m_MaxFallImpactThreshold, m_VolumeMultipliers))
};

}  // namespace world
