#include "computer/OfficeUpgrade.h"

#include "engine/data/describe.h"

namespace computer {

REGISTER_COMPONENT(OfficeUpgrade)

namespace {

void Open(const std::vector<Areas>& areas, int level) {
    for (std::size_t i = 0; i < areas.size() && static_cast<int>(i) < level; ++i) {
        const Areas& bought = areas[i];
        if (bought.area) bought.area->SetActive(false);
        for (const auto& door : {bought.door, bought.door2, bought.door3})
            if (door) door->Object().SetActive(false);
        for (const auto& door : bought.garageDoor)
            if (door) door->SetActive(false);
        if (bought.logo) bought.logo->SetActive(true);
    }
}

}  // namespace

void OfficeUpgrade::RefreshUpgradeAreas() {
    Open(shopAreas, shopAreaLevel);
    Open(warehouseAreas, warehouseAreaLevel);
}

void OfficeUpgrade::LoadMembers(const SaveList& members) {
    members.Read(warehouseAreaLevel, shopAreaLevel);
    RefreshUpgradeAreas();
}

}  // namespace computer
