/*
 * Sells a house at its sign and opens its door. The sign shows the day's price, asks the player,
 * takes the money and marks the house as purchased in PurchasableHouseData. That flag is the only
 * state that sign and door share: the purchase event merely tells the doors to read it again.
 */
#include "office/houses/SaleSign.h"

#include "core/EventManager.h"
#include "core/record/PlayerDatabase.h"
#include "core/saves/LevelManager.h"
#include "engine/data/describe.h"
#include "engine/text/text.h"
#include "office/houses/PurchasableHouseData.h"
#include "ui/MessageDisplayerUI.h"
#include "ui/PoppupManager.h"
#include "world/home/Door.h"

#include <cmath>

namespace office {

using namespace engine;
using core::EventManager;
using core::LevelManager;

REGISTER_COMPONENT(PurhasableSaleSign)
REGISTER_COMPONENT(HouseDoorHelper)

static bool IsBought(int houseNo) {
    auto* houses = PurchasableHouseData::Instance();
    const AIHouseSellData* house = houses ? houses->GetHouse(houseNo) : nullptr;
    return house && house->purchased;
}

void PurhasableSaleSign::WhenCreated() {
    LevelManager::onGameLoaded.AddWhileEnabled(this, &PurhasableSaleSign::Refresh);
    RentedHousesManager::OnPricesMoved.AddWhileEnabled(this, &PurhasableSaleSign::Refresh);
}

void PurhasableSaleSign::WhenStarted() {
    Interactable::WhenStarted();
    SetInteractionText(Phrase::Entry("OfficeDesk/buy"));
    SetDescriptionText(offer);
    Refresh();
}

Money PurhasableSaleSign::Price() const { return PurchasableHouseData::Instance()->GetHouseBuyPrice(houseNo); }

void PurhasableSaleSign::Refresh() {
    SetInteractionEnabled(!IsBought(houseNo));
    if (IsBought(houseNo)) priceText->SetEntry("OfficeDesk/sold");
    else UpdatePriceText(PurchasableHouseData::Instance()->GetHouse(houseNo)->buyPrice);
}

// Rounds up just as GetHouseBuyPrice does, so the sign shows what is charged: 1250.2 is shown and
// paid as 1251.
void PurhasableSaleSign::UpdatePriceText(float price) { priceText->SetText(FormatDollars(Money(std::ceil(price)))); }

void PurhasableSaleSign::OnInteract(player::ICharacter& character) {
    Interactable::OnInteract(character);
    if (core::PlayerDatabase::Instance()->money < Price()) return ui::MessageDisplayerUI::ShowNotEnoughMoney();
    const std::string question =
        Texts::Get("OfficeDesk/buyQuestion", {{"what", offer.Get()}, {"price", FormatDollars(Price())}});
    // The answer comes later, when money or price may have changed, so TryPurchase checks
    // everything again and charges the price of that moment.
    ui::PoppupManager::OpenPopup(question, "", "", "", true)->OnClickYesButton([this] { TryPurchase(); });
}

bool PurhasableSaleSign::TryPurchase() {
    AIHouseSellData* house = PurchasableHouseData::Instance()->GetHouse(houseNo);
    // TryBuy stands last, so no money is taken for a house that is unknown or already bought.
    if (!house || house->purchased || !core::PlayerDatabase::Instance()->TryBuy(Price(), true)) return false;
    // Must be set before Refresh and the event, since both the sign and the doors look at this
    // flag.
    house->purchased = true;
    Refresh();
    EventManager::PlayerPurchasedHouse.Raise(houseNo);
    return true;
}

void HouseDoorHelper::WhenCreated() {
    // The number of the bought house is ignored; each door checks its own houseNo instead.
    EventManager::PlayerPurchasedHouse.AddWhileEnabled(this, [this](int) { SetDoorInteractable(); });
    EventManager::NewDayStart_PlayerWakeUp.AddWhileEnabled(this, &HouseDoorHelper::SetDoorInteractable);
    LevelManager::onGameLoaded.AddWhileEnabled(this, &HouseDoorHelper::SetDoorInteractable);
}

void HouseDoorHelper::SetDoorInteractable() {
    if (IsBought(houseNo)) Need<world::Door>().SetInteractionEnabled(true);
    else LockDoor();
}

void HouseDoorHelper::LockDoor() { Need<world::Door>().LockDoor(); }

}  // namespace office
