#pragma once

#include "player/PlayerUIBehaviour.h"
#include "survival/items/ItemSlotUI.h"

namespace survival {

/// Above all slots of the open backpack: lets the player drag what lies in them, or half of a stack with Shift held.
/// Let go over another slot it goes there as MoveItem says, outside of all panels into the world. Until then it stays
/// in its slot, so that nothing is lost whatever comes in between.
class ItemDragHandler : public player::PlayerUIBehaviour, public engine::PointerTarget {
public:
    void OnAttachment() override;

    void DragBegan(const engine::PointerEvent& e) override;
    void Dragged(const engine::PointerEvent& e) override;
    void DragEnded(const engine::PointerEvent& e) override;
    bool TakesPress() const override { return false; }
    bool TakesDrag() const override { return true; }

protected:
    void WhenDisabled() override { Stop(); }

private:
    bool Drop(engine::SceneObject* onto);
    void Stop();

    engine::Ref<ItemSlotUI> m_DraggedSlotTemplate;  // hangs at the pointer
    engine::Ref<ItemSlotUI> initial;                // where it came from, while something is dragged
    int amount = 0;

    BOOST_DESCRIBE_CLASS(ItemDragHandler, (player::PlayerUIBehaviour), (), (), (m_DraggedSlotTemplate))
};

/// On a slot whose item can't be taken, or that takes none from the pointer.
class DisableItemDragAndDrop : public engine::Component {
public:
    bool m_DisableDragging = false, m_DisableDropping = false;

    BOOST_DESCRIBE_CLASS(DisableItemDragAndDrop, (engine::Component), (m_DisableDragging, m_DisableDropping), (), ())
};

/// What is let go over this, but over no slot, goes back to where it was.
class ItemDropSafeZone : public engine::Component {
    BOOST_DESCRIBE_CLASS(ItemDropSafeZone, (engine::Component), (), (), ())
};

}  // namespace survival
