#pragma once

#include "core/Singletons.h"
#include "core/saves/ISaveableComponent.h"
#include "engine/base/Money.h"
#include "office/houses/HouseAdvert.h"

namespace office {

/// How the sale of one house stands.
struct AIHouseSellData {
    float buyPrice = 0, comissionRentPrice = 0;
    bool purchased = false;
    bool isBuildableHouse = false, isBuilded = false;
    bool cannotBeSold = false;
    int characterIndex = 0;       // who sells it: GameSettings::tabkablePeoplePrefabs
    int characterNameIndex = -1;  // -1: none yet

    void Guncelle();  // each price moves by up to a tenth
    void Reset();     // for sale again, by somebody new
};
BOOST_DESCRIBE_STRUCT(AIHouseSellData, (),
                      (buyPrice, comissionRentPrice, purchased, isBuildableHouse, isBuilded, cannotBeSold,
                       characterIndex, characterNameIndex))

/// The houses of the town that are bought and sold, by their number, from 1 on.
class PurchasableHouseData : public core::SingletonScriptableObject<PurchasableHouseData> {
public:
    static constexpr int houseCount = 23;

    std::vector<AIHouseSellData> houses;
    std::vector<HouseAdvert> adverts;  // those that are offered

    AIHouseSellData* GetHouse(int houseNo);  // null when there is none
    int GetHouseIndex(int houseNo) const;    // -1 when there is none
    /// Whole dollars, the same wherever it is said; 0 when there is no such house.
    engine::Money GetHouseBuyPrice(int houseNo);
    engine::Money GetComissionBuyPrice(int houseNo);  // of the contract for letting it
    const HouseAdvert* GetAdvert(int houseNo) const;

    void CheckData();  // makes those that are missing
    void ResetData();  // as in a new game

private:
    void CreateHouseDataIfNull(int houseNo, bool cannotBeSold);

    BOOST_DESCRIBE_CLASS(PurchasableHouseData, (core::SingletonScriptableObjectBase), (adverts), (), ())
};

/// Keeps the houses in the saved game, and lets their prices move with every morning.
class RentedHousesManager : public engine::Component, public core::ISaveableComponent {
public:
    static inline engine::Event<> OnPricesMoved;

    SaveList SaveMembers() override;
    void LoadMembers(const SaveList& members) override;

protected:
    void WhenCreated() override;

private:
    BOOST_DESCRIBE_CLASS(RentedHousesManager, (engine::Component), (), (), ())
};

}  // namespace office
