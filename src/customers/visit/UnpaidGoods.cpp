#include "customers/visit/UnpaidGoods.h"

#include "core/record/PlayerDatabase.h"
#include "core/saves/LevelManager.h"
#include "customers/visit/CustomerShop.h"
#include "engine/data/describe.h"
#include "shopfloor/areas/PlaceableInteractInfoBase.h"
#include "shopfloor/registry/LinnetController.h"

namespace customers {

using namespace engine;

REGISTER_COMPONENT(UnpaidGoods)

void UnpaidGoods::WhenCreated() {
    core::LevelManager::onGameGather.AddWhileEnabled(this, &UnpaidGoods::GiveBack);
    core::LevelManager::onGameLoaded.AddWhileEnabled(this, &UnpaidGoods::TakeMoney);
}

void UnpaidGoods::GiveBack() {
    soldAtSave = {};
    const auto& areas = shopfloor::LinnetController::Instance()->placeableInteractList;
    for (const CustomerShop* customer : World::Get().FindAll<CustomerShop>())
        for (const CustomerCart& line : customer->customerCart.cart)
            for (const TakenFrom& taken : line.takenFrom) {
                const auto takes = [&](const auto& area) {
                    return area && area->CountForSave(*line.productData, taken.index);
                };
                if (!takes(taken.area) && std::ranges::none_of(areas, takes)) soldAtSave += Money(line.price);
            }
}

void UnpaidGoods::TakeMoney() {
    auto* record = core::PlayerDatabase::Instance();
    if (const Money sold = std::exchange(soldAtSave, {}); record && sold > Money())
        record->UpdatePocketMoneyCount(sold, false);
}

}  // namespace customers
