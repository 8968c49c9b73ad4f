#include "race/RaceEventsManager.h"

#include "business/LinnetReports.h"
#include "core/catalogue/ContainerManager.h"
#include "core/catalogue/FurnitureData.h"
#include "engine/data/describe.h"
#include "shopfloor/registry/LinnetController.h"

#include <algorithm>

namespace race {

REGISTER_COMPONENT(RaceEventsManager)

float TableSaveData::AvaragePrice() const {
    const core::ContainerManager* catalogue = core::ContainerManager::Instance();
    const core::FurnitureData* table =
        catalogue ? catalogue->baseFurnituresScriptableObjects->GetFurnitureDataById(tableFurnitureSpecialId) : nullptr;
    return table ? static_cast<float>(table->unitPrice) / 20 : 0;
}

int EventFormatData::CurrentUnlockCount() {
    const auto* shop = shopfloor::LinnetController::Instance();
    return shop ? shop->customerReports.customerPlayedGameAtTable_All : 0;
}

TableSaveData& RaceEventsManager::GetTableSaveData(int furnitureSpecialId) {
    const auto known =
        std::ranges::find(raceTableSaveDataLis, furnitureSpecialId, &TableSaveData::tableFurnitureSpecialId);
    if (known != raceTableSaveDataLis.end()) return *known;
    TableSaveData& added = raceTableSaveDataLis.emplace_back(TableSaveData{furnitureSpecialId});
    added.playPrice_PlayerEntered = added.AvaragePrice();
    return added;
}

const EventFormatData& RaceEventsManager::SelectedFormatData() const {
    const auto chosen = std::ranges::find(formatDataList, selectedFormatSpecialId, &EventFormatData::eventName);
    return chosen != formatDataList.end() ? *chosen : formatDataList.at(0);
}

void RaceEventsManager::UnlockNextFormat() {
    const auto locked = std::ranges::find_if_not(formatDataList, &EventFormatData::IsUnlocked);
    if (locked == formatDataList.end()) return;
    business::LinnetReports::AddCustomerPlayedGameAtTable(locked->requiredUnlockCount -
                                                          EventFormatData::CurrentUnlockCount());
}

void RaceEventsManager::LoadMembers(const SaveList& members) {
    raceTableSaveDataLis.clear();
    members.Read(raceTableSaveDataLis);
}

}  // namespace race
