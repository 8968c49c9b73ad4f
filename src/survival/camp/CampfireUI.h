#pragma once

#include "engine/ui/Button.h"
#include "survival/camp/Campfire.h"
#include "survival/items/Inventory.h"
#include "survival/items/ItemContainerUI.h"

namespace survival {

/// Chooses among what the player carries that burns.
class FuelSelectorUI : public player::PlayerUIBehaviour {
public:
    struct FuelItem {
        ItemReference Id = 0;
        int Count = 0;
        int Duration = 0;  // seconds of fire
    };

    /// Null when the player has none.
    const FuelItem* SelectedFuel() const;
    void AttachToInventory();
    void DetachFromInventory();
    void SelectNext() { Select(1); }
    void SelectPrevious() { Select(-1); }

private:
    void ListFuel();
    void Recount();
    void Select(int step);
    void Show();

    ItemPropertyReference m_FuelProperty = 5;
    engine::Ref<engine::Button> m_NextBtn, m_PreviousBtn;
    engine::Ref<engine::UiImage> m_IconImg;
    engine::Ref<engine::Label> fuelName, fuelCount;

    std::vector<FuelItem> m_FuelItems;  // everything that burns
    int m_SelectedFuelIdx = -1;

    BOOST_DESCRIBE_CLASS(FuelSelectorUI, (player::PlayerUIBehaviour), (SelectNext, SelectPrevious), (),
                         (m_FuelProperty, m_NextBtn, m_PreviousBtn, m_IconImg, fuelName, fuelCount))
};

/// What cooks on a fire, how long it will burn, and what to do about that.
class CampfireUI : public StationUI<Campfire> {
public:
    void StartFire();
    void AddFuel();
    void StopFire();

    void OnInterfaceUpdate() override;

private:
    void Opened() override;
    void Closed() override;
    void Show();
    /// Takes one piece of this fuel from the player and gives it to the fire.
    void Burn(const FuelSelectorUI::FuelItem& fuel, void (Campfire::*way)(float));

    float m_StartFireDuration = 3, m_StopFireDuration = 3;  // seconds
    engine::Ref<engine::Button> m_StartFireBtn, m_AddFuelBtn, m_ExtinguishBtn;
    engine::Ref<engine::Label> duration, heat;
    engine::Ref<FuelSelectorUI> m_FuelSelector;
    engine::Ref<ItemContainerUI> m_ItemContainer;
    engine::SoundClip m_FireStartAudio;

    std::string shown;  // of the fire's state

    BOOST_DESCRIBE_CLASS(CampfireUI, (StationUI<Campfire>), (StartFire, AddFuel, StopFire), (),
                         (m_StartFireDuration, m_StopFireDuration, m_StartFireBtn, m_AddFuelBtn, m_ExtinguishBtn,
                          duration, heat, m_FuelSelector, m_ItemContainer, m_FireStartAudio))
};

}  // namespace survival
