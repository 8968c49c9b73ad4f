/*
 * Carries out dragging of items between slots and out into the world. DragBegan notes the source
 * slot and the amount, Dragged moves the picture, and DragEnded lets Drop decide what becomes of
 * the item before Stop clears up. A set `initial` means that a drag is under way, and `amount`
 * counts only during that time. Closing the inventory or disabling the component also ends in
 * Stop, so the later steps have to cope with a drag that is already over.
 */
#include "survival/items/ItemDragHandler.h"

#include "engine/data/describe.h"
#include "engine/input/Input.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Interface.h"
#include "survival/items/InventoryInspectManager.h"
#include "survival/items/ItemContainerUI.h"
#include "survival/items/ItemDropHandler.h"
#include "survival/items/ItemSelectorUI.h"

namespace survival {

using engine::Input;
using engine::Key;
using engine::PointerEvent;
using engine::SceneObject;

REGISTER_COMPONENT(ItemDragHandler)
REGISTER_COMPONENT(DisableItemDragAndDrop)
REGISTER_COMPONENT(ItemDropSafeZone)

namespace {

ItemSlotUI* SlotAt(const SceneObject* object) { return object ? object->GetComponentInParent<ItemSlotUI>() : nullptr; }

}  // namespace

void ItemDragHandler::OnAttachment() {
    if (auto* inspector = GetModule<InventoryInspectManager>())
        inspector->onInspectEnded.Add(this, &ItemDragHandler::Stop);
}

void ItemDragHandler::DragBegan(const PointerEvent& e) {
    Stop();
    // Looks where the button went down, not where the pointer is now, since it may have left the
    // slot before the drag was recognised.
    ItemSlotUI* slot = SlotAt(engine::Interface::ObjectAt(e.pressedAt));
    const std::shared_ptr<Item> item = slot ? slot->GetItem() : nullptr;
    const ItemContainerUI* view = slot ? slot->Parent() : nullptr;
    const auto* marker = slot ? slot->GetComponent<DisableItemDragAndDrop>() : nullptr;
    if (!item || !view || !view->Container() || (marker && marker->m_DisableDragging)) return;
    initial = slot;
    amount = item->CurrentStackSize();
    // Whole-number division rounds down: of 7, 3 are taken and 4 stay. A single item is exempt, as
    // half of it would be 0.
    if (amount > 1 && (Input::IsDown(Key::LeftShift) || Input::IsDown(Key::RightShift))) amount /= 2;
    slot->ShowTaken(amount);
    m_DraggedSlotTemplate->Object().SetActive(true);
    m_DraggedSlotTemplate->Display(item, amount);
    engine::Sound::Play("goods/toy_take");
    // Puts the picture at the pointer at once instead of waiting for the next movement.
    Dragged(e);
}

void ItemDragHandler::Dragged(const PointerEvent& e) {
    if (initial) m_DraggedSlotTemplate->Need<engine::Element>().MoveToScreen(e.position);
}

void ItemDragHandler::DragEnded(const PointerEvent& e) {
    // The slot may have been emptied during the drag, and Drop reads its item without a check, so
    // HasItem is asked first. The result of Drop only picks the sound.
    if (initial && initial->HasItem()) engine::Sound::Play(Drop(e.object) ? "goods/toy_place" : "craft/refuse");
    Stop();
}

// Returns whether the release is accepted, which includes cases where nothing moves: the slot it
// came from, and a safe zone. Slots are tested before safe zones, so a slot that lies inside a
// zone still receives the item.
bool ItemDragHandler::Drop(SceneObject* onto) {
    ItemSlot& from = *initial->GetSlot();
    const std::shared_ptr<Item> item = from.GetItem();
    ItemContainer& source = *initial->Parent()->Container();
    if (ItemSlotUI* target = SlotAt(onto)) {
        const ItemContainerUI* view = target->Parent();
        const auto* marker = target->GetComponent<DisableItemDragAndDrop>();
        if (target == initial.Get()) return true;
        if (!view || !view->Container() || !target->GetSlot() || (marker && marker->m_DisableDropping)) return false;
        const bool hasMoved = MoveItem(source, from, amount, *view->Container(), *target->GetSlot());
        auto* selector = GetComponent<ItemSelectorUI>();
        // The selection goes along with the item if its former slot was the selected one.
        if (hasMoved && selector && selector->SelectedSlot() == initial.Get()) selector->SelectSlot(target);
        return hasMoved;
    }
    if (onto && onto->GetComponentInParent<ItemDropSafeZone>()) return true;
    auto* drops = GetModule<ItemDropHandler>();
    if (!drops || !source.CanRemoveItems || item->Info().cannotBeThrownGround) return false;
    // The stack may have shrunk since the drag began: if 6 were taken but only 4 are left, the
    // whole slot is dropped.
    if (amount >= item->CurrentStackSize()) drops->DropItem(from);
    else {
        from.RemoveFromStack(amount);
        // Half a stack needs an Item of its own. Dragging 5 out of 10 leaves 5 in the slot and
        // throws a new stack of 5, built from the same info and properties.
        drops->DropItem(std::make_shared<Item>(item->Info(), amount, &item->Properties()));
    }
    return true;
}

// Can be called at any time; without a drag it returns at once.
void ItemDragHandler::Stop() {
    if (!initial) return;
    initial->ShowTaken(0);
    initial = nullptr;
    m_DraggedSlotTemplate->Object().SetActive(false);
}

}  // namespace survival
