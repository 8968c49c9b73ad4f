#include "customers/visit/TakeProductState.h"

#include "core/catalogue/ContainerManager.h"
#include "core/record/ProductSaveData.h"
#include "customers/visit/CustomerShop.h"
#include "engine/base/Money.h"
#include "engine/sound/Sound.h"
#include "shopfloor/areas/PlaceableAreaRoot.h"
#include "shopfloor/delivery/TruckManager.h"
#include "shopfloor/placing/Placeable.h"
#include "world/people/Person.h"

#include <cmath>

namespace customers {

using namespace engine;
using shopfloor::ProductsInfoBase;

void TakeProductState::EnterState() { customer.StartRoutine(ForeachInAllPlaceableAreas()); }

Routine TakeProductState::ForeachInAllPlaceableAreas() {
    const auto& controller = customer.CurrentSelectedShelf->placeableAreaController;
    const std::vector<Area> areas = controller->placeableAreaRoot->placeableInteractInfoList;
    for (const Area& area : areas)
        for (std::size_t i = 0; i < customer.BuyModelList.size(); ++i)
            // The count falls meanwhile: who wants many takes half of them and looks round again.
            for (int taken = 0; taken < customer.BuyModelList[i].buyCount; ++taken)
                co_await SearchItemInCurrentPlaceableArea(customer.BuyModelList[i].productData, area);
    co_await NextFrame{};
    customer.UpdateMovementStatus();
}

Routine TakeProductState::SearchItemInCurrentPlaceableArea(core::ProductData* product, Area area) {
    const bool there = area && !area->isShelfDisabledForSale &&
                       !(area->itemTakePointsData.placeable && area->itemTakePointsData.placeable->buildingMoveActive);
    ProductsInfoBase* thing = there ? area->GetLastProduct(product->specialId) : nullptr;
    const core::ProductSaveData* prices = product->productSaveData();
    if (!thing || !prices) co_return;
    if (!prices->IsExpensivePrice()) {
        co_await TakeItemsFromShelfWithAnimation(thing, area);
    } else {
        customer.FindsTooExpensive(*product);
        FinishEntry();
        co_await NextFrame{};
    }
}

namespace {
/// The last one of what can be ordered again is gone.
bool IsSoldOut(const core::ProductData& product) {
    return product.ShelfStock + product.StorageStock == 0 &&
           core::ContainerManager::Instance()->CanBeOrdered(product) &&
           !shopfloor::TruckManager::Brings(product.specialId);
}
}  // namespace

Routine TakeProductState::TakeItemsFromShelfWithAnimation(Ref<ProductsInfoBase> thing, Area area) {
    core::ProductData& product = thing->Data();
    const Vec3 place = thing->supriseBoxRenderer ? thing->supriseBoxRenderer->WorldBounds().Center()
                                                 : thing->GetTransform().Position();
    customer.Face(place);
    customer.person->ReachFor(place);
    const auto& standing = area->productsInfoList;
    const int index = int(std::find(standing.begin(), standing.end(), thing) - standing.begin());
    area->CustomerTakedProduct(*thing);
    thing->ShowPack(true);
    thing->GetTransform().SetLocalScale(Vec3(1));  // a car on a pedestal is larger
    if (IsSoldOut(product)) CustomerShop::SoldOut.Raise(product);
    // As the tag says it, in whole cents.
    const double price = std::round(Money(product.productSaveData()->currentPlayerSellPrice).ToDouble() * 100) / 100;
    thing->CurrentPlayerSellPrice = float(customer.customerCart.AddItemToCart(product, price, *thing, {area, index}));
    inHandModel = thing;
    co_await Seconds{0.4f};
    if (thing) {
        customer.TakeInHand(*thing);
        Sound::PlayAt("goods/toy_take", place, 0.4f);
    }
    co_await Seconds{0.6f};
    HandAnimationRemoveItemFromHand();
    co_await Seconds{0.4f};
    const auto entry = std::size_t(modelIdListIndex);
    if (entry < customer.BuyModelList.size() && --customer.BuyModelList[entry].buyCount <= 0) FinishEntry();
}

void TakeProductState::HandAnimationRemoveItemFromHand() {
    if (const Ref<ProductsInfoBase> thing = std::exchange(inHandModel, nullptr)) customer.PutInBasket(*thing);
}

void TakeProductState::FinishEntry() {
    const auto entry = std::size_t(modelIdListIndex);
    if (entry >= customer.BuyModelList.size()) return;
    customer.BuyModelList[entry].buyCount = 0;
    ++modelIdListIndex;
}

}  // namespace customers
