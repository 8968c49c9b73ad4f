#pragma once

#include "engine/data/Template.h"
#include "player/PlayerUIBehaviour.h"
#include "survival/items/ItemSlotUI.h"

namespace survival {

/// The picked item, large: what it is called, what it weighs, and what it does.
class ItemInspectorUI : public player::PlayerUIBehaviour {
public:
    void OnAttachment() override;
    void UpdateItemInspector(const ItemSlotUI* slot);

private:
    /// How one of the item's values is told: on the template ui/camp/effect.
    struct Effect {
        ItemPropertyReference property = 0;
        std::string icon, plate;
        engine::TextEntry text;  // with the {amount}
        BOOST_DESCRIBE_CLASS(Effect, (), (property, icon, plate, text), (), ())
    };

    engine::Ref<engine::SceneObject> m_InspectorPanel, nothingPicked;  // one of them is shown
    engine::Ref<engine::Label> m_NameText, m_DescriptionText, m_WeightText;
    engine::Ref<engine::UiImage> m_ItemIcon;
    std::vector<Effect> effects;
    engine::Ref<engine::Transform> effectsParent;
    engine::Ref<engine::Template> effectTemplate;

    BOOST_DESCRIBE_CLASS(ItemInspectorUI, (player::PlayerUIBehaviour), (), (),
                         (m_InspectorPanel, nothingPicked, m_NameText, m_DescriptionText, m_WeightText, m_ItemIcon,
                          effects, effectsParent, effectTemplate))
};

/// Says beside the pointer what lies in the slot under it.
class ItemInspectionUI : public player::PlayerUIBehaviour {
public:
    void OnInterfaceUpdate() override;

private:
    bool m_IsActive = false;

    BOOST_DESCRIBE_CLASS(ItemInspectionUI, (player::PlayerUIBehaviour), (), (), ())
};

}  // namespace survival
