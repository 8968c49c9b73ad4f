#include "shopfloor/hands/ProductCarry.h"

#include "engine/data/describe.h"
#include "engine/time/Tween.h"
#include "shopfloor/hands/InteractProductsHandler.h"

namespace shopfloor {

using namespace engine;
using core::InputManager;

REGISTER_COMPONENT(ProductCarry)

void ProductCarry::WhenCreated() {
    PlaceableInteractInfoBase::WhenCreated();
    handler = GetComponentInParent<InteractProductsHandler>(true);
}

bool ProductCarry::Accepts(const ProductsInfoBase& product, TextEntry& reason) {
    const auto isOther = [&](const auto& held) { return held && held->SpecialId() != product.SpecialId(); };
    const bool holdsCars = product.Data().productType == core::ProductType::Car;  // one takes whichever one likes
    if ((handler->HasProductInHand() && handler->CarryingProductType != carriedAs) ||
        (!holdsCars && std::any_of(productsInfoList.begin(), productsInfoList.end(), isOther)))
        reason = {"General5", "Different product!"};
    else if (CapacityFull(product.Data().placePointType)) reason = {"LinnetGeneralTable", "HandProductsFullMessage"};
    else return true;
    return false;
}

void ProductCarry::AddProduct(ProductsInfoBase& product) {
    PlaceableInteractInfoBase::AddProduct(product);
    lastProductSpecialId = product.SpecialId();
    handler->CurrentProductCarry = this;
    handler->CarryingProductType = carriedAs;
    if (auto* input = InputManager::Instance(); input && placedProductsCount == 1) input->StopInput(inputMode, false);
    InteractProductsHandler::ProductCarryingCountChanged.Raise(handler);
}

void ProductCarry::RemoveProduct(ProductsInfoBase& product) {
    PlaceableInteractInfoBase::RemoveProduct(product);
    if (placedProductsCount > 0) {
        Arrange();
    } else {
        Emptied();
        handler->CarryingProductType = core::ProductType::None;
        if (auto* input = InputManager::Instance()) input->ResetInputs(false);
    }
    InteractProductsHandler::ProductCarryingCountChanged.Raise(handler);
}

void ProductCarry::PlayPlaceAnimation(ProductsInfoBase& product) { Arrange(&product); }

void ProductCarry::Arrange(const ProductsInfoBase* taken) {
    int place = 0;
    for (auto next = productsInfoList.rbegin(); next != productsInfoList.rend(); ++next, ++place) {
        if (!*next) continue;
        ProductsInfoBase& product = **next;
        const PlacePointData* places = placePointData.GetPlacePointData(product.Data().placePointType);
        if (!places) continue;
        const PlaceableAreaProductPlacePoint point = places->Point(place);
        // A mega box lies behind all that came out of another one.
        const float behind = place < places->Count() ? 0 : 0.16f;
        Transform& body = product.GetTransform();
        Tweens::Stop(product.Object());
        body.SetParent(&PlacesParent());
        Tween::JumpLocal(body, point.position + Vec3(0, 0, behind), &product == taken ? 0.1f : 0, 1, 0.35f)
            .SetEase(Ease::OutSine);
        Tween::TurnLocal(body, point.rotation, 0.3f).SetEase(Ease::OutSine);
        Tween::Scale(body, point.scale, 0.35f).SetEase(Ease::OutSine);
    }
}

// Saved games

ProductCarry::SaveList ProductCarry::SaveMembers() {
    std::vector<int> ids;  // different cars may be held together
    for (const auto& product : productsInfoList)
        if (product) ids.push_back(product->SpecialId());
    return {ids};
}

void ProductCarry::LoadMembers(const SaveList& members) {
    std::vector<int> ids;
    members.Read(ids);
    for (const int id : ids) SpawnProduct(id, 0);
    placedProductsCount = int(productsInfoList.size());
    if (placedProductsCount > 0) StartRoutine(TakeInHand());
}

/// Once the game has begun, which starts with free hands.
Routine ProductCarry::TakeInHand() {
    co_await Until([this] { return handler->IsInitialized(); });
    co_await NextFrame{};
    const std::vector<Ref<ProductsInfoBase>> loaded = std::exchange(productsInfoList, {});
    placedProductsCount = 0;
    for (const auto& product : loaded)
        if (product) MoveProductsToPlaceableArea(*product, false);
}

}  // namespace shopfloor
