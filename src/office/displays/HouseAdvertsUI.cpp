#include "office/displays/HouseAdvertsUI.h"

#include "business/Night.h"
#include "core/EventManager.h"
#include "core/input/OpenScreens.h"
#include "engine/data/describe.h"
#include "engine/text/Format.h"
#include "office/displays/HouseBoxSpawner.h"
#include "office/houses/PurchasableHouseData.h"
#include "ui/PanelUI.h"

#include <algorithm>

namespace office {

using namespace engine;
using core::EventManager;

REGISTER_COMPONENT(HouseAdvertsUI)

void HouseAdvertsUI::WhenCreated() {
    business::Night::OnDailyReportClose.AddWhileEnabled(this, &HouseAdvertsUI::EndOldestContract);
}

void HouseAdvertsUI::WhenStarted() {
    for (const House& house : houses) SpawnContentPrefabs(SettingOf(house));
}

ScrollViewContentSetting HouseAdvertsUI::SettingOf(const House& house) const {
    const auto& box = table->houseBoxPrefab->Original().Need<HouseBoxControllerr>();
    const bool advertised = table->GetHouseBoxByHouseNo(house.houseNo);
    return {.PriceText = FormatDollars(PurchasableHouseData::Instance()->GetHouseBuyPrice(house.houseNo)),
            .IconSprite = "shape:" + box.ShapeOf(house.houseNo, house.houseModelIndex),
            .ItemNameText = Phrase::Entry("OldOffice/house", {{"number", std::to_string(house.houseNo)}}),
            .DecriptionsText = {Phrase::Entry(advertised ? "OldOffice/onTable" : "OldOffice/notOnTable")}};
}

void HouseAdvertsUI::Refresh() {
    for (std::size_t i = 0; i < houses.size(); ++i) {
        UpdateTemplate(SettingOf(houses[i]), static_cast<int>(i));
        const bool advertised = table->GetHouseBoxByHouseNo(houses[i].houseNo);
        Button& button = *templates[i]->buttons.front().button;
        button.SetEntry(advertised ? "OldOffice/takeDown" : "OldOffice/advertise");
    }
}

void HouseAdvertsUI::Open() {
    Refresh();
    core::OpenScreens::Open(this, {.freeze = true, .back = [this] { Close(); }});
    panel->Open();
}

void HouseAdvertsUI::Close() {
    core::OpenScreens::Close(this);
    panel->Close();
}

void HouseAdvertsUI::ButtonClick(int templateIndex, int) {
    const House& house = houses[static_cast<std::size_t>(templateIndex)];
    if (table->GetHouseBoxByHouseNo(house.houseNo)) EventManager::houseAdvertRemovedFromAd.Raise(house.houseNo);
    else EventManager::houseAdvertAddedFromAd.Raise(house.houseNo, house.houseModelIndex);
    Refresh();
}

void HouseAdvertsUI::EndOldestContract() {
    if (table->SpawnedHouseDatas().empty()) return;
    const int ended = table->SpawnedHouseDatas().front().houseNo;
    const auto next =
        std::ranges::find_if(houses, [&](const House& house) { return !table->GetHouseBoxByHouseNo(house.houseNo); });
    EventManager::OnComissionContractExpiraionDayCome.Raise(ended);
    if (next != houses.end()) EventManager::houseAdvertAddedFromAd.Raise(next->houseNo, next->houseModelIndex);
}

}  // namespace office
