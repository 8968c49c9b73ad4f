#pragma once

#include "core/Easer.h"
#include "core/ISaveableComponent.h"
#include "engine/time/Routine.h"
#include "player/Character.h"

namespace player {

/// Sits on the camera's height pivot: lowers it with the body, and keeps steps and bumps from shaking the view.
class CameraHeightController : public CharacterBehaviour, public core::ISaveableComponent {
public:
    SaveList SaveMembers() override { return {m_CurrentOffsetOnY}; }
    void LoadMembers(const SaveList& members) override;

protected:
    void OnInitialized() override;

private:
    engine::Routine ChangeHeight(float offset);
    void FollowBody();
    float GoalHeight() const;  // in the world

    float m_YLerpSpeed = 7;  // share of the way to the body's height, per second
    core::Easings::Function m_Easing = core::Easings::Function::SineEaseInOut;
    float m_Duration = 0.3f;  // seconds to crouch or stand up

    engine::Vec3 m_InitialPosition{0};
    float m_CurrentOffsetOnY = 0, m_LastWorldSpaceYPos = 0;
    engine::RoutineRef moving;

    BOOST_DESCRIBE_CLASS(CameraHeightController, (CharacterBehaviour), (), (), (m_YLerpSpeed, m_Easing, m_Duration))
};

}  // namespace player
