#include "office/desk/ItemsUIParent.h"

#include "engine/data/describe.h"
#include "engine/object/object.h"
#include "engine/text/text.h"
#include "office/GameSettings.h"

namespace office {

using namespace engine;

REGISTER_COMPONENT(ItemPercentSlot)
REGISTER_COMPONENT(ItemsUIParent)

void ItemsUIParent::SpawnSlotItems() {
    content->DestroyChildren();
    auto* settings = GameSettings::Instance();
    if (!settings) return;
    std::ranges::stable_sort(settings->itemSlotDatas, {}, &ItemInfoClass::itemPercent);
    for (const ItemInfoClass& item : settings->itemSlotDatas) {
        auto& slot = Instantiate(*itemsSlot, &*content).Need<ItemPercentSlot>();
        slot.icon->SetPicture(item.itemSprite);
        slot.itemDescription->SetText({"{name}: {about}", {{"name", item.itemName}, {"about", item.itemDescription}}});
        slot.itemPercent->SetText("%" + FormatNumber(item.itemPercent, "0.##"));
        slot.itemPricesText->SetText(FormatDollars(item.itemPrices));
    }
}

}  // namespace office
