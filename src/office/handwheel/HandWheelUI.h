#pragma once

#include "engine/sound/SoundClip.h"
#include "engine/ui/Label.h"
#include "engine/ui/UiImage.h"

#include <optional>

namespace office {

enum class HandTool { Tablet, Sponge, GarageControl, Spray, PaintBrush, Expression, Treasure };
BOOST_DESCRIBE_ENUM(HandTool, Tablet, Sponge, GarageControl, Spray, PaintBrush, Expression, Treasure)

/// One place of the hand wheel. It grows a little while it is picked.
class HandWheelSlotTemplate : public engine::Component {
public:
    HandTool tool = HandTool::Tablet;
    engine::TextEntry itemName;

    bool IsActive() const { return isActive; }
    void SetPicked(bool picked);

protected:
    void EachFrame() override;

private:
    engine::Ref<engine::SceneObject> highlight;
    engine::Ref<engine::Transform> icon;
    bool isActive = false;

    BOOST_DESCRIBE_CLASS(HandWheelSlotTemplate, (engine::Component), (), (), (tool, itemName, highlight, icon))
};

/// The hand wheel as it is seen: picks the place to which the mouse has gone since it was opened.
class HandWheelUI : public engine::Component {
public:
    void Open();
    void Close();
    bool PanelActive() const { return panelActive; }

    /// Null until the mouse has gone somewhere.
    HandWheelSlotTemplate* LastHoverTemplate() const { return lastHoverTemplate; }
    void WheelSlotMouseEnter(int wheelIndex);
    /// Where the mouse is, in degrees from the top to the left, 0..360.
    float CalculateMouseAngle() const;
    int SlotAt(float angle) const;

protected:
    void EachFrame() override;

private:
    void Leave();

    engine::Ref<engine::SceneObject> panel;
    engine::Ref<engine::Label> wheelItemNameText;
    engine::Ref<engine::Transform> wheelArrowTransform;         // its point is at the top
    std::vector<engine::Ref<HandWheelSlotTemplate>> templates;  // from the top to the left
    engine::SoundClip hoverSound = "ui/hover";
    engine::TextEntry nothing;  // said while none is picked

    bool panelActive = false;
    engine::Vec2 pointer{0};  // pixels from the middle
    engine::Ref<HandWheelSlotTemplate> lastHoverTemplate;

    BOOST_DESCRIBE_CLASS(HandWheelUI, (engine::Component), (), (),
                         (panel, wheelItemNameText, wheelArrowTransform, templates, hoverSound, nothing))
};

}  // namespace office
