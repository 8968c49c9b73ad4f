#include "survival/items/SellStationUI.h"

#include "core/record/PlayerDatabase.h"
#include "engine/data/describe.h"
#include "engine/text/Format.h"
#include "survival/items/ItemDropHandler.h"

namespace survival {

using engine::Money;

REGISTER_COMPONENT(SellStation)
REGISTER_COMPONENT(SellStationUI)

void SellStationUI::Opened() {
    ItemContainer& stand = *Station()->Contents();
    m_ItemContainerUI->AttachToContainer(&stand);
    stand.onContainerChanged.Add(this, &SellStationUI::UpdateTotalPriceText);
    UpdateTotalPriceText();
}

void SellStationUI::Closed() {
    m_ItemContainerUI->DetachFromContainer();
    if (!Station()) return;
    ItemContainer& stand = *Station()->Contents();
    stand.onContainerChanged.RemoveAll(this);
    auto* drops = GetModule<ItemDropHandler>();
    for (ItemSlot& slot : stand.Slots())
        if (const std::shared_ptr<Item> item = slot.GetItem(); item && drops) {
            slot.SetItem(nullptr);
            drops->AddOrDrop(item, ItemContainerFlags::Everything);
        }
}

int SellStationUI::GetAllItemPrices() const {
    int total = 0;
    for (const ItemSlot& slot : Station()->Contents()->Slots())
        if (slot.HasItem()) total += slot.GetItem()->Info().itemSellPrice * slot.GetItem()->CurrentStackSize();
    return total;
}

void SellStationUI::UpdateTotalPriceText() {
    m_TotalSellPriceText->SetText(engine::FormatDollars(GetAllItemPrices()));
    std::vector<std::pair<const ItemInfo*, int>> kinds;
    for (const ItemSlot& slot : Station()->Contents()->Slots()) {
        if (!slot.HasItem()) continue;
        const ItemInfo* info = &slot.GetItem()->Info();
        const auto known = std::ranges::find(kinds, info, &std::pair<const ItemInfo*, int>::first);
        if (known == kinds.end()) kinds.emplace_back(info, slot.GetItem()->CurrentStackSize());
        else known->second += slot.GetItem()->CurrentStackSize();
    }
    linesParent->DestroyChildren();
    for (const auto& [info, count] : kinds) {
        const engine::Transform& line = Instantiate(*lineTemplate, linesParent).GetTransform();
        line.FindDeep("Count")->Need<engine::Label>().SetText(std::to_string(count) + "×");
        line.FindDeep("Name")->Need<engine::Label>().SetText(info->Title());
        line.FindDeep("Sum")->Need<engine::Label>().SetText(engine::FormatDollars(info->itemSellPrice * count));
    }
}

void SellStationUI::SellButtonClicked() {
    const int total = Station() ? GetAllItemPrices() : 0;
    if (total <= 0) return;
    core::PlayerDatabase::Instance()->UpdatePocketMoneyCount(Money(total), true);
    auto* drops = GetModule<ItemDropHandler>();
    for (ItemSlot& slot : Station()->Contents()->Slots()) {
        const std::shared_ptr<Item> sold = slot.GetItem();
        if (!sold || sold->Info().itemSellPrice <= 0) continue;  // what nobody buys stays
        slot.SetItem(nullptr);
        // The price is that of the bare thing.
        if (drops)
            for (const auto& part : sold->TakeOff()) drops->AddOrDrop(part);
    }
}

}  // namespace survival
