#include "survival/camp/CampfireUI.h"

#include "engine/data/describe.h"
#include "engine/sound/Sound.h"
#include "player/CustomActionManager.h"
#include "ui/TutorialGuide.h"

namespace survival {

using engine::Phrase;
using engine::Ref;

REGISTER_COMPONENT(FuelSelectorUI)
REGISTER_COMPONENT(CampfireUI)

// Fuel

void FuelSelectorUI::ListFuel() {
    for (const ItemInfo* item : ItemDatabase::GetAllItems())
        for (const ItemPropertyInfo& property : item->m_Properties)
            if (property.m_Id == m_FuelProperty)
                m_FuelItems.push_back({item->m_Id, 0, static_cast<int>(property.GetAsFloat())});
}

const FuelSelectorUI::FuelItem* FuelSelectorUI::SelectedFuel() const {
    return m_SelectedFuelIdx < 0 ? nullptr : &m_FuelItems[static_cast<std::size_t>(m_SelectedFuelIdx)];
}

void FuelSelectorUI::AttachToInventory() {
    if (m_FuelItems.empty()) ListFuel();
    if (auto* pockets = GetModule<Inventory>())
        pockets->onInventoryChanged.Add(this, [this](ItemSlot*, ItemSlotChangeType type) {
            if (type != ItemSlotChangeType::PropertyChanged) Recount();
        });
    Recount();
}

void FuelSelectorUI::DetachFromInventory() {
    if (auto* pockets = GetModule<Inventory>()) pockets->onInventoryChanged.RemoveAll(this);
}

void FuelSelectorUI::Recount() {
    auto* pockets = GetModule<Inventory>();
    for (FuelItem& fuel : m_FuelItems)
        fuel.Count = pockets ? pockets->GetItemCount(fuel.Id, ItemContainerFlags::Storage) : 0;
    if (const FuelItem* selected = SelectedFuel(); selected && selected->Count > 0) Show();
    else Select(1);
}

void FuelSelectorUI::Select(int step) {
    const int count = static_cast<int>(m_FuelItems.size());
    int next = m_SelectedFuelIdx;
    m_SelectedFuelIdx = -1;
    for (int i = 0; i < count && m_SelectedFuelIdx < 0; ++i) {
        next = (next + step + count) % count;
        if (m_FuelItems[static_cast<std::size_t>(next)].Count > 0) m_SelectedFuelIdx = next;
    }
    Show();
}

void FuelSelectorUI::Show() {
    const FuelItem* selected = SelectedFuel();
    m_IconImg->Object().SetActive(selected);
    fuelCount->Object().SetActive(selected);
    const auto kinds = std::ranges::count_if(m_FuelItems, [](const FuelItem& fuel) { return fuel.Count > 0; });
    for (const auto& button : {m_NextBtn, m_PreviousBtn}) button->SetInteractable(kinds > 1);
    if (!selected) return fuelName->SetEntry("Camp/noFuel");
    const ItemInfo& item = ItemDatabase::GetItemById(selected->Id);
    m_IconImg->SetPicture(item.m_Icon);
    fuelName->SetText(item.Title());
    fuelCount->SetText("×" + std::to_string(selected->Count));
}

// The fire's screen

void CampfireUI::Opened() {
    m_ItemContainer->AttachToContainer(Station()->Contents());
    m_FuelSelector->AttachToInventory();
    shown.clear();
    Show();
}

void CampfireUI::Closed() {
    m_ItemContainer->DetachFromContainer();
    m_FuelSelector->DetachFromInventory();
}

void CampfireUI::OnInterfaceUpdate() {
    if (Station()) Show();
}

void CampfireUI::Show() {
    const Campfire& fire = *Station();
    const bool burns = fire.FireActive(), hasFuel = m_FuelSelector->SelectedFuel();
    m_StartFireBtn->Object().SetActive(!burns);
    m_StartFireBtn->SetInteractable(hasFuel);
    m_AddFuelBtn->Object().SetActive(burns);
    m_AddFuelBtn->SetInteractable(hasFuel);
    m_ExtinguishBtn->SetInteractable(burns);
    const std::string now = burns ? fire.Duration() + fire.Heat() : "-";
    if (now == std::exchange(shown, now)) return;
    duration->SetText(burns ? fire.Duration() : "–");
    heat->SetText(burns ? "+" + fire.Heat() + " °C" : "–");
}

void CampfireUI::Burn(const FuelSelectorUI::FuelItem& fuel, void (Campfire::*way)(float)) {
    if (!GetModule<Inventory>()->TakeItems({{fuel.Id, 1}}, ItemContainerFlags::Storage)) return;
    (Station()->*way)(static_cast<float>(fuel.Duration));
    ui::TutorialGuide::QuestTriggerEvent.Raise(ui::PlayerTutorialActionType::FireFed);
}

void CampfireUI::StartFire() {
    const auto* fuel = m_FuelSelector->SelectedFuel();
    auto* actions = GetModule<player::CustomActionManager>();
    if (!Station() || Station()->FireActive() || !fuel || !actions) return;
    // The wood is taken when it burns: a game that is saved meanwhile would lose it.
    actions->StartAction({.Name = "Fire Starting",
                          .Description = Phrase::Entry("Camp/startingFire").Now(),
                          .duration = m_StartFireDuration,
                          .canCancel = true,
                          .OnCompleteCallbacks = [me = Ref(this), fuel = *fuel] {
                              if (me && me->Station()) me->Burn(fuel, &Campfire::StartFire);
                          }});
    engine::Sound::Play(m_FireStartAudio);
}

void CampfireUI::StopFire() {
    auto* actions = GetModule<player::CustomActionManager>();
    if (!Station() || !Station()->FireActive() || !actions) return;
    actions->StartAction({.Name = "Fire Extinguish",
                          .Description = Phrase::Entry("Camp/extinguishingFire").Now(),
                          .duration = m_StopFireDuration,
                          .canCancel = true,
                          .OnCompleteCallbacks = [me = Ref(this)] {
                              if (me && me->Station()) me->Station()->StopFire();
                          }});
}

void CampfireUI::AddFuel() {
    const auto* fuel = m_FuelSelector->SelectedFuel();
    if (Station() && Station()->FireActive() && fuel) Burn(*fuel, &Campfire::AddFuel);
}

}  // namespace survival
