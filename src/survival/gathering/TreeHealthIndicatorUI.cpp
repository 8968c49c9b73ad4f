#include "survival/gathering/TreeHealthIndicatorUI.h"

#include "engine/data/describe.h"
#include "engine/time/Smooth.h"
#include "survival/hands/Wieldable.h"

#include <algorithm>

namespace survival {

using namespace engine;

REGISTER_COMPONENT(TreeHealthIndicatorUI, 50)  // behind the look handler, so that it knows this frame's view

bool TreeHealthIndicatorUI::HasCorrectItemEquipped() const {
    const auto* hands = GetModule<player::IWieldablesController>();
    const auto* held = hands ? dynamic_cast<const Wieldable*>(hands->ActiveWieldable()) : nullptr;
    return held && held->AttachedItem() &&
           std::find(m_ItemsToShowOn.begin(), m_ItemsToShowOn.end(), held->AttachedItem()->Id()) !=
               m_ItemsToShowOn.end();
}

Gatherable* TreeHealthIndicatorUI::TreeInView() const {
    const Transform& eye = *GetCharacter()->ViewTransform();
    Gatherable* found = nullptr;
    float best = m_ShowDistance;
    for (Gatherable* tree : Gatherable::All()) {
        const Vec3 way = tree->GatherPoint() + up * m_Offset.y - eye.Position();
        const bool counts = tree->Definition() == m_TreeDefinition && !tree->IsGone();
        if (!counts || glm::length(way) >= best || AngleBetween(way, eye.Forward()) > m_ShowAngle) continue;
        best = glm::length(way);
        found = tree;
    }
    return found;
}

void TreeHealthIndicatorUI::LateFrame() {
    if (!GetCharacter()) return;
    Gatherable* tree = HasCorrectItemEquipped() ? TreeInView() : nullptr;
    if (tree) m_ClosestTree = tree;
    m_Group->SetAlpha(Lerp(m_Group->Alpha(), tree ? 1.0f : 0.0f, Share(m_AlphaLerpSpeed)));
    if (!m_ClosestTree) return;
    m_Name->SetText(m_ClosestTree->Definition()->m_GatherableName);
    m_Bar.SetFillAmount(m_ClosestTree->Health() / m_ClosestTree->MaxHealth());
    const Vec3 place = m_ClosestTree->GatherPoint();
    const Vec3 way = (place - GetCharacter()->ViewTransform()->Position()) * Vec3(1, 0, 1);
    const Quat turn = LookRotation(way);
    GetTransform().SetPositionAndRotation(place + turn * (m_Offset * Vec3(1, 1, -1)), turn);
    // No larger for those who stand right before the trunk.
    GetTransform().SetLocalScale(Vec3(std::min(glm::length(way) / 1.3f, 1.0f)));
}

}  // namespace survival
