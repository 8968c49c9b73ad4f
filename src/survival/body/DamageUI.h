#pragma once

#include "player/PlayerUIBehaviour.h"
#include "player/characterModules.h"
#include "ui/ImageFaderUI.h"

namespace survival {

/// The picture's edges, red: whoever is hurt sees it out of the corner of the eye.
class EdgeGlow : public engine::Graphic {
public:
    void Paint(engine::Brush& brush, engine::Vec2 size) const override;

private:
    float width = 200;  // canvas units over which it fades towards the middle

    BOOST_DESCRIBE_CLASS(EdgeGlow, (engine::Graphic), (), (), (width))
};

/// Shows the player that they were hurt, how badly, and from where.
class DamageUI : public player::PlayerUIBehaviour {
public:
    void OnAttachment() override;
    void OnInterfaceUpdate() override;

private:
    void ShowHit(const player::DamageInfo& hit);

    float m_AlphaDamageWeight = 0;  // taken off the strength of both, which is the share of health that was lost
    float m_BloodScreenDamageThreshold = 5;  // lighter blows don't show it
    ui::ImageFaderUI m_BloodScreenFader, m_DirectionalIndicatorFader;
    float m_DamageIndicatorDistance = 128;  // canvas units from the middle
    engine::Vec3 m_LastHitPoint{0};

    BOOST_DESCRIBE_CLASS(DamageUI, (player::PlayerUIBehaviour), (), (),
                         (m_AlphaDamageWeight, m_BloodScreenDamageThreshold, m_BloodScreenFader,
                          m_DirectionalIndicatorFader, m_DamageIndicatorDistance))
};

}  // namespace survival
