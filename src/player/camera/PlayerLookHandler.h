#pragma once

#include "core/saves/ISaveableComponent.h"
#include "engine/graphics/Camera.h"
#include "engine/input/InputAction.h"
#include "player/Character.h"

namespace player {

/// Turns the view after everything else has moved: the body to the sides, the head up and down.
class PlayerLookHandler : public CharacterBehaviour, public core::ISaveableComponent {
public:
    bool StopLookHandler = false;
    float sensitivityMod = 1;  // below 1 while aiming

    engine::Event<> onPostViewUpdate;  // the view has its place for this frame

    engine::Vec2 LookAngle() const { return m_ViewAngle; }  // pitch, yaw; degrees
    /// How fast the hand moves, up and down and to the side: as much as comes in 1/60 of a second.
    engine::Vec2 CurrentInput() const { return m_CurrentInput; }
    /// Pushes the view off its aim: first by `amount` each 1/60 of a second, then less, for about `duration` seconds.
    /// Replaces what is still under way.
    void AddAdditiveLookOverTime(engine::Vec2 amount, float duration);

    SaveList SaveMembers() override { return {m_ViewAngle}; }
    void LoadMembers(const SaveList& members) override { members.Read(m_ViewAngle); }

protected:
    void OnInitialized() override;
    void WhenEnabled() override;
    void LateFrame() override;
    void WhenCreated() override;

private:
    void UpdateSettings();
    void MoveView(engine::Vec2 input);
    engine::Vec2 Smoothed(engine::Vec2 input);
    void OnTeleport(engine::Vec3 euler, bool setRotation);

    engine::Ref<engine::InputAction> m_LookInput;               // its scale is the player's sensitivity
    engine::Ref<engine::Transform> m_XTransform, m_YTransform;  // head: pitch; body: yaw
    engine::Ref<engine::VirtualCamera> m_FOVCamera;             // whoever sees closer also turns more slowly
    float m_UsualFOV = 60;                                      // degrees
    engine::Vec2 m_LookLimits{-60, 90};                         // degrees of pitch
    bool m_Raw = false;
    float m_SmoothWeight = 0.4f;  // how much the view lags behind the hand: 0 not at all, 0.9 by 0.15 s
    bool inverseYInput = false;

    engine::Vec2 m_ViewAngle{0}, m_CurrentInput{0};
    float m_CurrentSensitivity = 0;
    engine::Vec2 m_Behind{0};  // what the hand has moved and the view hasn't yet
    engine::Vec2 m_CurrentAdditiveLook{0}, m_CurrentAdditiveMovementVelocity{0};
    float m_AdditiveLookDuration = 0;

    BOOST_DESCRIBE_CLASS(PlayerLookHandler, (CharacterBehaviour), (), (),
                         (m_LookInput, m_XTransform, m_YTransform, m_FOVCamera, m_UsualFOV, m_LookLimits, m_Raw,
                          m_SmoothWeight))
};

}  // namespace player
