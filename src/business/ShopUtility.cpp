#include "business/ShopUtility.h"

#include "decor/sign/OfficeSignCustomizeController.h"
#include "engine/text/Texts.h"
#include "shopfloor/registry/LinnetController.h"
#include "world/day/WorldManager.h"

namespace business {

std::string ShopUtility::GetTabelaName() {
    const auto* shop = shopfloor::LinnetController::Instance();
    return shop && shop->officeSignCustomizeController ? shop->officeSignCustomizeController->tabelaName : "";
}

std::string ShopUtility::GetDaysName(std::optional<int> totalDay) {
    const auto* clock = world::WorldManager::Instance();
    const int day = totalDay.value_or(clock ? clock->totalDays : 0);
    return engine::Texts::Get("General", "Days") + " " + std::to_string(day);
}

}  // namespace business
