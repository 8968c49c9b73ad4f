/*
 * Holds the state and price of each numbered house and moves the prices when the daily report is
 * closed. A house's number is its place in the list plus one, so the order of the list must never
 * change. RentedHousesManager fills the list when it is created, and a load then overwrites it and
 * has gaps at the end filled.
 */
#include "office/houses/PurchasableHouseData.h"

#include "business/Night.h"
#include "engine/data/describe.h"
#include "engine/time/Random.h"
#include "office/GameSettings.h"

namespace office {

using namespace engine;

REGISTER_ASSET(PurchasableHouseData)
REGISTER_COMPONENT(RentedHousesManager)

void AIHouseSellData::Guncelle() {
    // The change builds on the current price, not on the first one: 200000 becomes something from
    // 180000 to 220000, and the next day starts from there. A price of 0 stays 0.
    buyPrice += buyPrice * Random::Float(-0.1f, 0.1f);
    comissionRentPrice += comissionRentPrice * Random::Float(-0.1f, 0.1f);
}

// Prices and cannotBeSold are left as they are.
void AIHouseSellData::Reset() {
    const auto* settings = GameSettings::Instance();
    const int people = settings ? static_cast<int>(settings->tabkablePeoplePrefabs.size()) : 0;
    purchased = isBuilded = false;
    characterIndex = people > 0 ? Random::Int(0, people) : 0;
    characterNameIndex = -1;
}

int PurchasableHouseData::GetHouseIndex(int houseNo) const {
    // With 23 houses, 1 gives 0 and 23 gives 22, while 0 and 24 give -1.
    return houseNo >= 1 && houseNo <= static_cast<int>(houses.size()) ? houseNo - 1 : -1;
}

AIHouseSellData* PurchasableHouseData::GetHouse(int houseNo) {
    const int index = GetHouseIndex(houseNo);
    return index < 0 ? nullptr : &houses[static_cast<std::size_t>(index)];
}

Money PurchasableHouseData::GetHouseBuyPrice(int houseNo) {
    const AIHouseSellData* house = GetHouse(houseNo);
    return house ? Money(std::ceil(house->buyPrice)) : Money();
}

Money PurchasableHouseData::GetComissionBuyPrice(int houseNo) {
    const AIHouseSellData* house = GetHouse(houseNo);
    return house ? Money(std::ceil(house->comissionRentPrice)) : Money();
}

const HouseAdvert* PurchasableHouseData::GetAdvert(int houseNo) const {
    const auto found = std::ranges::find(adverts, houseNo, &HouseAdvert::houseNo);
    return found == adverts.end() ? nullptr : &*found;
}

void PurchasableHouseData::CreateHouseDataIfNull(int houseNo, bool cannotBeSold) {
    // A new house goes to the end, so numbers must be asked for in rising order without gaps, as
    // CheckData does; otherwise the lookup below would find no house.
    if (!GetHouse(houseNo)) houses.emplace_back(AIHouseSellData{.cannotBeSold = cannotBeSold}).Reset();
    AIHouseSellData& house = *GetHouse(houseNo);
    const HouseAdvert* advert = GetAdvert(houseNo);
    // A price of 0 means not priced yet, so prices that have already moved are kept.
    if (advert && house.buyPrice == 0)
        house.buyPrice = advert->price;  // also one that is offered since a later version
}

void PurchasableHouseData::CheckData() {
    constexpr int townHall = 4;
    for (int no = 1; no <= houseCount; ++no) CreateHouseDataIfNull(no, no == townHall);
}

void PurchasableHouseData::ResetData() {
    houses.clear();
    CheckData();
}

void RentedHousesManager::WhenCreated() {
    business::Night::OnDailyReportClose.AddWhileEnabled(this, [] {
        if (auto* data = PurchasableHouseData::Instance())
            for (AIHouseSellData& house : data->houses) house.Guncelle();
        // Raised once after all houses have moved, so listeners read only new prices.
        OnPricesMoved.Raise();
    });
    if (auto* data = PurchasableHouseData::Instance()) data->ResetData();
}

core::ISaveableComponent::SaveList RentedHousesManager::SaveMembers() {
    const auto* data = PurchasableHouseData::Instance();
    return {data ? data->houses : std::vector<AIHouseSellData>()};
}

void RentedHousesManager::LoadMembers(const SaveList& members) {
    auto* data = PurchasableHouseData::Instance();
    if (!data) return;
    members.Read(data->houses);
    // A save with 20 houses gets numbers 21 to 23 here.
    data->CheckData();
}

}  // namespace office
