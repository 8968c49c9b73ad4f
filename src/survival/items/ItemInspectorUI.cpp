/*
 * Tells the player about items in two ways: a panel for the selected slot and a popup for the slot
 * under the pointer. The panel is driven by events, refilled whenever the selector reports another
 * slot. The popup is worked out anew on each interface update and remembers only whether it was
 * showing.
 */
#include "survival/items/ItemInspectorUI.h"

#include "engine/data/describe.h"
#include "engine/input/Input.h"
#include "engine/text/Format.h"
#include "engine/ui/Interface.h"
#include "survival/items/InventoryInspectManager.h"
#include "survival/items/ItemSelectorUI.h"
#include "ui/InfoPopupController.h"

namespace survival {

using engine::FormatNumber;
using engine::Phrase;

REGISTER_COMPONENT(ItemInspectorUI)
REGISTER_COMPONENT(ItemInspectionUI)

void ItemInspectorUI::OnAttachment() {
    if (auto* selector = GetComponentInParent<ItemSelectorUI>(true))
        selector->m_SelectedSlotChangedCallback.Add(this, &ItemInspectorUI::UpdateItemInspector);
}

// A null slot and an empty one are treated alike: the panel gives way to its counterpart, and its
// old contents stay behind unseen until the next item overwrites them.
void ItemInspectorUI::UpdateItemInspector(const ItemSlotUI* slot) {
    const std::shared_ptr<Item> item = slot ? slot->GetItem() : nullptr;
    m_InspectorPanel->SetActive(item != nullptr);
    nothingPicked->SetActive(!item);
    if (!item) return;
    m_ItemIcon->SetPicture(item->Icon());
    m_NameText->SetText(item->Info().Title());
    m_DescriptionText->SetText(item->Info().Description());
    m_WeightText->SetText(Phrase::Entry("General1/Weight", {{"weight", FormatNumber(item->TotalWeight(), "0.##")}}));

    // Lines of the item shown before have to go first, or the new ones would be added below them.
    effectsParent->DestroyChildren();
    for (const Effect& effect : effects) {
        const ItemProperty* property = item->GetProperty(effect.property);
        // An effect gets a line only if the item has the property with a value above zero, so the
        // number of lines varies from item to item.
        if (!property || property->Float() <= 0) continue;
        const engine::Transform& line = Instantiate(*effectTemplate, effectsParent).GetTransform();
        auto& icon = line.FindDeep("Icon")->Need<engine::UiImage>();
        icon.SetPicture(effect.icon);
        icon.plate = effect.plate;
        // Works on a copy, so the amount of this item isn't written into the configured effect.
        Phrase words = effect.text;
        words.values = {{"amount", FormatNumber(property->Float(), "0")}};
        line.FindDeep("Words")->Need<engine::Label>().SetText(words);
    }
}

void ItemInspectionUI::OnInterfaceUpdate() {
    const auto* inspector = GetModule<InventoryInspectManager>();
    std::shared_ptr<Item> item;
    // Nothing is looked up while the left mouse button is held, so the popup stays away during a
    // drag.
    if (inspector && inspector->IsInspecting() && !engine::Input::IsDown(engine::Key::Mouse0))
        if (const engine::SceneObject* under = engine::Interface::ObjectAt(engine::Input::PointerPosition()))
            if (const auto* slot = under->GetComponentInParent<ItemSlotUI>(); slot && !slot->IsFramed())
                item = slot->GetItem();  // the picked one is told of beside it
    // Hides the popup only if this component showed it on the last update. Hiding it each time
    // without an item could close one that was opened from elsewhere.
    if (item) ui::InfoPopupController::ShowInfo(item->Describe().Now());
    else if (m_IsActive) ui::InfoPopupController::HideInfo();
    m_IsActive = item != nullptr;
}

}  // namespace survival
