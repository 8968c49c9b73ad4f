#include "office/desk/HouseListUI.h"

#include "engine/data/describe.h"
#include "engine/object/object.h"
#include "engine/text/text.h"
#include "engine/ui/Pointer.h"
#include "office/desk/ComputerUISystemManager.h"
#include "office/houses/PurchasableHouseData.h"

namespace office {

using namespace engine;

REGISTER_COMPONENT(HomeAdvertsEmptySlot)
REGISTER_COMPONENT(HouseListUI)
REGISTER_COMPONENT(AIHouseSellHouseInfoUI)

namespace {

const AIHouseSellData& SaleOf(const HouseAdvert& house) {
    return *PurchasableHouseData::Instance()->GetHouse(house.houseNo);
}

std::string RoomsOf(const HouseAdvert& house) {
    static constexpr const char* rooms[] = {"1 + 1", "1 + 2", "1 + 3", "2 + 3", "2 + 5"};
    return rooms[static_cast<int>(house.rooms)];
}

Phrase SizeOf(const HouseAdvert& house) {
    static constexpr int usual[] = {100, 145, 160, 175, 200, 300, 350, 560};
    const int metres = house.metres > 0 ? house.metres : usual[static_cast<int>(house.size)];
    return Phrase::Entry("OfficeDesk/metres", {{"number", std::to_string(metres)}});
}

template <class Kind>
Phrase Word(const char* key, Kind kind) {
    return Phrase::Entry(std::string("OfficeDesk/") + key + std::to_string(static_cast<int>(kind)));
}

Phrase StreetOf(const HouseAdvert& house) {
    static constexpr const char* streets[] = {"Street0", "Street2", "Street3"};
    return Phrase::Entry(std::string("StreetNameTable/") + streets[static_cast<int>(house.district)]);
}

std::string PriceOf(const HouseAdvert& house) {
    return FormatDollars(PurchasableHouseData::Instance()->GetHouseBuyPrice(house.houseNo));
}

Phrase NumberOf(const HouseAdvert& house) {
    return Phrase::Entry("OfficeDesk/houseNo", {{"number", std::to_string(house.houseNo)}});
}

}  // namespace

void HomeAdvertsEmptySlot::Show(const HouseAdvert& house) {
    houseImage->SetPicture(house.picture);
    houseNoText->SetText(NumberOf(house));
    advertTitleText->SetText(
        Phrase::Entry("OfficeDesk/address", {{"street", StreetOf(house)}, {"size", SizeOf(house)}}));
    statusText->SetText(SaleOf(house).purchased ? Phrase::Entry("OfficeDesk/yours") : Phrase());
    priceText->SetText(PriceOf(house));
}

void HouseListUI::WhenEnabled() {
    content->DestroyChildren();
    const auto* houses = PurchasableHouseData::Instance();
    auto* screen = GetComponentInParent<ComputerUISystemManager>(true);
    if (!houses || !screen) return;
    for (const HouseAdvert& house : houses->adverts) {
        if (onlyBought && !SaleOf(house).purchased) continue;
        auto& slot = Instantiate(*contentTemplatePrefab, &*content).Need<HomeAdvertsEmptySlot>();
        slot.Show(house);
        slot.button->Need<PointerEvents>().onClick.Add(screen, [screen, no = house.houseNo] { screen->OpenHouse(no); });
    }
    if (noHaveHouseInRenText) noHaveHouseInRenText->SetActive(content->ChildCount() == 0);
}

void AIHouseSellHouseInfoUI::OpenUI(int houseNo) {
    const HouseAdvert* house = PurchasableHouseData::Instance()->GetAdvert(houseNo);
    if (!house) return;
    static constexpr int cleanness[] = {100, 80, 60, 40, 15};
    mainPhoto->SetPicture(house->picture);
    headText->SetText(NumberOf(*house));
    priceText->SetText(SaleOf(*house).purchased ? Phrase::Entry("OfficeDesk/yours") : Phrase(PriceOf(*house)));
    noteText->Object().SetActive(!SaleOf(*house).purchased);
    noteText->SetEntry(house->hasSign ? "OfficeDesk/atTheSign" : "OfficeDesk/notYet");
    const std::pair<const char*, Phrase> told[] = {
        {"district", StreetOf(*house)},
        {"rooms", RoomsOf(*house)},
        {"size", SizeOf(*house)},
        {"furniture", Word("furniture", house->furniture)},
        {"garage", Word("garage", house->garage)},
        {"school", Word("distance", house->school)},
        {"city", Word("distance", house->city)},
        {"clean", Phrase::Entry("OfficeDesk/percent",
                                {{"number", std::to_string(cleanness[static_cast<int>(house->cleanness)])}})},
        {"stars", std::to_string(static_cast<int>(house->stars) + 1) + " / 5"},
    };
    int line = 0;
    for (const auto& [word, value] : told) {
        Transform* fact = facts->Child(line++);
        if (!fact) break;
        fact->Find("Word")->Need<Label>().SetEntry(std::string("OfficeDesk/") + word);
        fact->Find("Value")->Need<Label>().SetText(value);
    }
}

}  // namespace office
