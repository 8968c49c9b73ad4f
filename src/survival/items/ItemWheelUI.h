#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/UiImage.h"
#include "player/PlayerUIBehaviour.h"
#include "player/characterModules.h"
#include "survival/items/ItemContainer.h"
#include "ui/PanelUI.h"

namespace survival {

/// A ring with the slots of the holster. What it is left on is taken into the hands; an empty slot frees them. Its key
/// and the mouse come from the PlayerUIItemWheelInput beside it.
class ItemWheelUI : public player::PlayerUIBehaviour, public player::IItemWheelUI {
public:
    bool IsVisible() const override { return m_Panel && m_Panel->IsVisible(); }
    void StartInspection() override;
    void EndInspection() override;
    void UpdateSelection(engine::Vec2 direction) override;

private:
    /// One place of the ring, as it is drawn.
    struct WheelSlotUI {
        engine::Ref<engine::UiImage> icon;
        engine::Ref<engine::SceneObject> m_SelectionGraphic;
        BOOST_DESCRIBE_CLASS(WheelSlotUI, (), (icon, m_SelectionGraphic), (), ())
    };
    const Item* ItemAt(int slot) const;
    float Sector() const;  // degrees that each slot has
    float Angle() const;   // of the cursor, from the top to the left, 0..360
    void Highlight(int slot);
    void Hide();  // without a choice

    std::string m_ContainerName = "Holster";
    float m_Sensitivity = 3, m_Range = 3;
    engine::Ref<ui::PanelUI> m_Panel;
    engine::Ref<engine::Label> m_ItemNameText, m_DescriptionText, m_WeightText;
    engine::Ref<engine::Transform> m_DirectionArrow;  // points up, and is turned to where the mouse went
    std::vector<WheelSlotUI> m_WheelSlots;            // from the top to the left

    int m_HighlightedSlot = -1;
    engine::Vec2 m_CursorPos{0};

    BOOST_DESCRIBE_CLASS(ItemWheelUI, (player::PlayerUIBehaviour), (), (),
                         (m_ContainerName, m_Sensitivity, m_Range, m_Panel, m_ItemNameText, m_DescriptionText,
                          m_WeightText, m_DirectionArrow, m_WheelSlots))
};

}  // namespace survival
