#include "business/ShopUtility.h"

#include "decor/sign/OfficeSignCustomizeController.h"
#include "engine/text/Texts.h"
#include "world/day/WorldManager.h"

namespace business {

std::string ShopUtility::GetTabelaName() {
    const auto* sign = decor::OfficeSignCustomizeController::Instance();
    return sign ? sign->tabelaName : "";
}

std::string ShopUtility::GetDaysName(std::optional<int> totalDay) {
    return engine::Texts::Get("General", "Days") + " " +
           std::to_string(totalDay.value_or(world::WorldManager::Today()));
}

}  // namespace business
