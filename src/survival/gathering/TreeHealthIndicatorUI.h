#pragma once

#include "engine/ui/Group.h"
#include "engine/ui/Label.h"
#include "survival/gathering/Gatherable.h"
#include "survival/items/ItemDatabase.h"
#include "ui/FillBarUI.h"

namespace survival {

/// Says how much is left of the tree before a character who has the right tool in the hands. Sits on a canvas in the
/// world that belongs to that character.
class TreeHealthIndicatorUI : public player::CharacterBehaviour {
protected:
    void LateFrame() override;

private:
    bool HasCorrectItemEquipped() const;
    Gatherable* TreeInView() const;

    std::vector<ItemReference> m_ItemsToShowOn;
    engine::Ref<GatherableDefinition> m_TreeDefinition;
    float m_ShowDistance = 5;  // metres
    float m_ShowAngle = 60;    // degrees off the view, to either side
    float m_AlphaLerpSpeed = 3;
    engine::Vec3 m_Offset{0};  // metres from the tree's gather point: x to the right, z towards the character
    engine::Ref<engine::Group> m_Group;
    engine::Ref<engine::Label> m_Name;
    ui::FillBarUI m_Bar;

    engine::Ref<Gatherable> m_ClosestTree;  // or the one that fades away

    BOOST_DESCRIBE_CLASS(TreeHealthIndicatorUI, (player::CharacterBehaviour), (), (),
                         (m_ItemsToShowOn, m_TreeDefinition, m_ShowDistance, m_ShowAngle, m_AlphaLerpSpeed, m_Offset,
                          m_Group, m_Name, m_Bar))
};

}  // namespace survival
