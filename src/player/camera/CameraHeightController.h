#pragma once

#include "core/effects/Easer.h"
#include "core/saves/ISaveableComponent.h"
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
    void ChangeHeight(float offset);
    void FollowBody();

    float m_YLerpSpeed = 7;  // how closely it follows the body over steps; see engine::Share
    core::Easings::Function m_Easing = core::Easings::Function::SineEaseInOut;
    float m_Duration = 0.3f;  // seconds to crouch or stand up

    engine::Vec3 m_InitialPosition{0};
    float m_CurrentOffsetOnY = 0;                  // below its usual height
    float from = 0, to = 0, time = 1;              // of a change of height; time 0..1
    float lag = 0, bodyBefore = 0;                 // metres: behind the body; the body's height in the last frame
    bool wasOnGround = false, isElsewhere = true;  // the latter: it was put there, so there is nothing to follow

    BOOST_DESCRIBE_CLASS(CameraHeightController, (CharacterBehaviour), (), (), (m_YLerpSpeed, m_Easing, m_Duration))
};

}  // namespace player
