/*
 * Shows a blow on the screen in two ways: a blood picture for the heavier ones and a mark that
 * points to where it came from. ShowHit runs on onDamageTaken, derives one strength for both and
 * keeps the hit point. OnInterfaceUpdate places the mark anew while it fades, so it stays right
 * when the player turns. EdgeGlow is a separate graphic that paints four gradients along the
 * edges.
 */
#include "survival/body/DamageUI.h"

#include "engine/data/describe.h"
#include "engine/ui/Brush.h"

#include <cmath>

namespace survival {

using namespace engine;

REGISTER_COMPONENT(EdgeGlow)
REGISTER_COMPONENT(DamageUI)

void EdgeGlow::Paint(Brush& brush, Vec2 size) const {
    const Color full = GetColor().WithAlpha(Alpha() * 0.4f), none = full.WithAlpha(0);
    // The second pass covers only the outer half, so the colours add up there: 200 units wide
    // first, then 100.
    for (const float w : {width, width / 2}) {  // steeper towards the edge
        brush.Blend({0, 0, w, size.y}, {full, none, none, full});
        brush.Blend({size.x - w, 0, w, size.y}, {none, full, full, none});
        brush.Blend({0, 0, size.x, w}, {full, full, none, none});
        brush.Blend({0, size.y - w, size.x, w}, {none, none, full, full});
    }
}

void DamageUI::OnAttachment() {
    if (auto* health = GetModule<player::IHealthManager>()) health->onDamageTaken.Add(this, &DamageUI::ShowHit);
}

void DamageUI::ShowHit(const player::DamageInfo& hit) {
    if (hit.Damage <= 1) return;
    const auto* health = GetModule<player::IHealthManager>();
    const float alpha = (health->PrevHealth() - health->Health()) / 100 - m_AlphaDamageWeight;
    // A hit point at the origin counts as no place, so such a blow moves no mark.
    if (glm::dot(hit.HitPoint, hit.HitPoint) >= 1e-10f) {
        m_LastHitPoint = hit.HitPoint;
        m_DirectionalIndicatorFader.DoFadeCycle(*this, alpha);
    }
    if (hit.Damage > m_BloodScreenDamageThreshold) m_BloodScreenFader.DoFadeCycle(*this, alpha);
}

void DamageUI::OnInterfaceUpdate() {
    if (!m_DirectionalIndicatorFader.Fading()) return;
    const Vec3 way = LocalPlayer()->ViewTransform()->PointToLocal(m_LastHitPoint);
    // Something straight to the right gives 90 degrees: the mark sits at (128, 0) and is turned by
    // -90, as positive angles turn the other way.
    const float angle = std::atan2(way.x, way.z);  // clockwise from ahead
    Transform& mark = m_DirectionalIndicatorFader.m_Image->GetTransform();
    mark.SetLocalPosition(Vec3(std::sin(angle), std::cos(angle), 0) * m_DamageIndicatorDistance);
    mark.SetLocalEulerAngles({0, 0, -glm::degrees(angle)});
}

}  // namespace survival
