/*
 * Keeps the list, count, kind, sign and stock of a place that holds products of one kind, and
 * moves them one at a time to other places. A move asks the target's Accepts, removes the product
 * here and hands it over, and the target books it before it flies to its point. Loading takes
 * another path: the saved kind and count are set first, then SpawnProducts throws out the old
 * products and makes new ones at their points. While a game is being saved, CountForSave reserves
 * room for extra products, which SaveMembers then adds to the saved count.
 */
#include "shopfloor/areas/PlaceableInteractInfoBase.h"

#include "core/catalogue/ContainerManager.h"
#include "core/saves/LevelManager.h"
#include "engine/data/describe.h"
#include "engine/time/Tween.h"
#include "shopfloor/furniture/furnitureFor.h"
#include "shopfloor/placing/Placeable.h"
#include "shopfloor/registry/LinnetController.h"
#include "ui/MessageDisplayerUI.h"

namespace shopfloor {

using namespace engine;
using core::ProductData;
using core::ProductPlacePointType;
using core::ProductScriptableObjects;
using core::ProductType;

void PlaceableInteractInfoBase::WhenCreated() {
    if (!placeableAreaController) placeableAreaController = GetComponentInParent<PlaceableAreaController>(true);
    // Both searches go up the parents, so the place has to be under its furniture by the time it
    // is created.
    if (auto* furniture = GetComponentInParent<Placeable>(true)) itemTakePointsData.Init(*this, *furniture);
    // Points set on the place itself win; those of the furniture are a fallback.
    if (placeableAreaController && itemTakePointsData.itemTakePoints.empty())
        itemTakePointsData.itemTakePoints = placeableAreaController->itemTakePoints;
    itemTakePointsData.SnapTakePointsToGround();
    // The height is taken above the root object, not above the world's zero. A board at 0.9 over
    // its root is past 0.45 but below 1, which gives Mid.
    const float height = GetTransform().Position().y - GetTransform().Root().Position().y;
    takeItemAnimType = height < 0.45f  ? TakeItemType::Down
                       : height < 1    ? TakeItemType::Mid
                       : height < 1.4f ? TakeItemType::Up
                                       : TakeItemType::High;
    // Start products wait for the end of loading, since LoadMembers may still cancel them by
    // setting startCount to 0.
    if (startCount > 0) core::LevelManager::onGameLoaded.Add(this, &PlaceableInteractInfoBase::PutOutStartProducts);
}

void PlaceableInteractInfoBase::PutOutStartProducts() {
    if (!startProduct || startCount <= 0) return;
    // OnGameLoad spawns from these two fields, so they are set as if they had been read from a
    // saved game.
    lastProductSpecialId = startProduct->productData.specialId;
    placedProductsCount = startCount;
    OnGameLoad();
}

// What it holds

int PlaceableInteractInfoBase::PlaceableAreaCapacity(ProductPlacePointType productSize) {
    const PlacePointData* places = placePointData.GetPlacePointData(productSize);
    // A size without places has capacity 0, and CapacityFull then holds even for an empty place.
    return places ? places->Count() : 0;
}

bool PlaceableInteractInfoBase::CapacityFull(ProductPlacePointType productSize) {
    return placedProductsCount >= PlaceableAreaCapacity(productSize);
}

bool PlaceableInteractInfoBase::HasEmptPoint() {
    const ProductsInfoBase* product = ProductToMove();
    // An empty place counts as having room, as there is no product yet whose size could be asked
    // for.
    return !product || !CapacityFull(product->Data().placePointType);
}

ProductsInfoBase* PlaceableInteractInfoBase::HasProduct(int specialId) const {
    for (const auto& product : productsInfoList)
        if (product && product->SpecialId() == specialId) return product;
    return nullptr;
}

ProductsInfoBase* PlaceableInteractInfoBase::GetLastProduct(int specialId) {
    for (auto product = productsInfoList.rbegin(); product != productsInfoList.rend(); ++product)
        if (*product && (*product)->SpecialId() == specialId) return *product;
    return nullptr;
}

ProductsInfoBase* PlaceableInteractInfoBase::ProductToMove() const {
    // The product placed last leaves first, so the remaining ones still fill the points from 0
    // upwards without a gap.
    return productsInfoList.empty() ? nullptr : productsInfoList.back().Get();
}

// Moving

bool PlaceableInteractInfoBase::Accepts(const ProductsInfoBase& product, TextEntry& reason) {
    const ProductPlacePointType size = product.Data().placePointType;
    // The kind matters only while something is here, because lastProductSpecialId outlives the
    // last product. With 3 of id 12 placed, id 15 is refused; once they are gone, 15 may come.
    // Suitability is asked before room, as a size without places would otherwise be reported as
    // full.
    if (placedProductsCount > 0 && lastProductSpecialId != product.SpecialId())
        reason = {"General5", "Different product!"};
    else if (!placePointData.CanPlace(size)) reason = {"General5", "Not suitable!"};
    else if (CapacityFull(size)) reason = {"General5", FullText()};
    else return true;
    return false;
}

bool PlaceableInteractInfoBase::CanMoveProduct(PlaceableInteractInfoBase& target, bool isPlayer) {
    TextEntry reason{"General5", "No more product!"};
    std::string furniture;
    if (const ProductsInfoBase* product = ProductToMove()) {
        // Drops the "No more product!" text, so a target that refuses without giving a reason
        // causes no message.
        reason = {};
        if (target.Accepts(*product, reason)) return true;
        if (isPlayer) furniture = FurnitureFor(product->Data().placePointType).Now();
    }
    // The furniture name fills the placeholder of that name in texts that have one.
    if (isPlayer && !reason.IsEmpty()) ui::MessageDisplayerUI::ShowMessage_Left(reason.Get({{"furniture", furniture}}));
    return false;
}

void PlaceableInteractInfoBase::MoveFromThis(PlaceableInteractInfoBase& target, bool isPlayer) {
    if (!CanMoveProduct(target, isPlayer)) return;
    ProductsInfoBase& product = *ProductToMove();
    // Removal comes first so that the product is not in two lists at once and each place changes
    // its own stock count.
    RemoveProduct(product);
    target.MoveProductsToPlaceableArea(product, isPlayer);
}

void PlaceableInteractInfoBase::MoveProductsToPlaceableArea(ProductsInfoBase& product, bool) {
    // Booking has to come before the animation, which derives the point from the raised count.
    AddProduct(product);
    PlayPlaceAnimation(product);
    product.HideOutline();
}

void PlaceableInteractInfoBase::AddProduct(ProductsInfoBase& product) {
    productsInfoList.push_back(&product);
    // The kind is set by the first product only; Accepts keeps later ones to the same kind.
    if (placedProductsCount++ == 0) lastProductSpecialId = product.SpecialId();
    if (product.productBoxCollider) product.productBoxCollider->SetEnabled(false);
    product.ShowPack(ShowsPacks());
    UpdateSign();
    CountStock(product.Data(), 1);
}

void PlaceableInteractInfoBase::RemoveProduct(ProductsInfoBase& product) {
    const auto found = std::find(productsInfoList.begin(), productsInfoList.end(), &product);
    // A product that isn't here changes neither count nor stock, so a second removal does no harm
    // to the numbers.
    if (found == productsInfoList.end()) return;
    productsInfoList.erase(found);
    --placedProductsCount;
    UpdateSign();
    CountStock(product.Data(), -1);
}

void PlaceableInteractInfoBase::CountStock(ProductData& product, int change) {
    int* stock = Stock(product);
    // Places that belong to no stock count return null here and raise no event.
    if (!stock) return;
    *stock += change;
    LinnetController::OnProductStockUpdated.Raise();
}

void PlaceableInteractInfoBase::UpdateSign() {
    if (signController) signController->SetSign(placedProductsCount, lastProductSpecialId, *this);
}

void PlaceableInteractInfoBase::PlayPlaceAnimation(ProductsInfoBase& product) {
    // The product is already counted: the third one makes the count 3 and flies to point 2.
    const int place = placedProductsCount - 1;
    switch (product.Data().productType) {
        case ProductType::MegaSupriseBox:
            return Fly(product, place, {0.35f, 0.5f});
        case ProductType::RaceTrackBox:
            return Fly(product, place, {0.45f, 0.5f, Ease::OutQuad});
        case ProductType::SkillSupriseBox:
            return Fly(product, place, {0.45f, 0.5f});
        default:
            return Fly(product, place, {0.5f, 0.4f});
    }
}

void PlaceableInteractInfoBase::Fly(ProductsInfoBase& product, int pointIndex, Flight flight) {
    const PlacePointData* places = placePointData.GetPlacePointData(product.Data().placePointType);
    if (!places) return;
    const PlaceableAreaProductPlacePoint place = places->Point(pointIndex);
    Transform& body = product.GetTransform();
    // Ends movement still running on the product, such as an earlier flight or the endless turning
    // on a car stand, which would compete with the new tweens.
    Tweens::Stop(product.Object());
    // The points are in the space of PlacesParent, so the product becomes its child before the
    // local tweens start.
    body.SetParent(&PlacesParent());
    Tween::JumpLocal(body, place.position, flight.height, 1, flight.seconds).SetEase(flight.ease);
    Tween::TurnLocal(body, place.rotation, flight.seconds).SetEase(flight.ease);
    Tween::Scale(body, place.scale, flight.seconds).SetEase(flight.ease);
}

// New products

ProductsInfoBase* PlaceableInteractInfoBase::MakeProduct(int specialId, int pointIndex) {
    // An unknown id or a failed spawn gives null, and nothing has been booked by then.
    ProductScriptableObjects* asset = core::ContainerManager::FindProduct(specialId);
    ProductsInfoBase* product = asset ? ProductsInfoBase::SpawnProduct(*asset, &PlacesParent()) : nullptr;
    if (!product) return nullptr;
    if (const PlacePointData* places = placePointData.GetPlacePointData(product->Data().placePointType)) {
        const PlaceableAreaProductPlacePoint place = places->Point(pointIndex);
        product->GetTransform().SetLocalPosition(place.position);
        product->GetTransform().SetLocalEulerAngles(place.rotation);
        product->GetTransform().SetLocalScale(Vec3(place.scale));
    }
    product->ShowPack(ShowsPacks());
    return product;
}

ProductsInfoBase* PlaceableInteractInfoBase::SpawnProduct(int specialId, int pointIndex) {
    ProductsInfoBase* product = MakeProduct(specialId, pointIndex);
    if (!product) return nullptr;
    // List and stock are booked here, while the count is left to the caller; SpawnProducts takes
    // it from the list at the end.
    productsInfoList.push_back(product);
    CountStock(product->Data(), 1);
    return product;
}

void PlaceableInteractInfoBase::SpawnProducts(int count) {
    while (!productsInfoList.empty()) {
        const Ref<ProductsInfoBase> old = productsInfoList.back();
        // The entry leaves the list before its product is destroyed, and the stock falls by one
        // for each product that still exists.
        productsInfoList.pop_back();
        if (!old) continue;
        CountStock(old->Data(), -1);
        old->DestroyProduct();
    }
    if (const ProductScriptableObjects* asset = core::ContainerManager::FindProduct(lastProductSpecialId))
        count = std::min(count, PlaceableAreaCapacity(asset->productData.placePointType));
    for (int i = 0; i < count; ++i) SpawnProduct(lastProductSpecialId, i);
    // Counts what was really made, which may be less than was asked for.
    placedProductsCount = int(productsInfoList.size());
    UpdateSign();
}

// Saved games

bool PlaceableInteractInfoBase::CountForSave(const ProductData& product, int) {
    // Products already reserved in this save take up room as well. With 5 placed and 8 places,
    // three calls succeed and the fourth is refused. The live count and list stay untouched.
    if (!Object().IsActiveInTree() || lastProductSpecialId != product.specialId ||
        placedProductsCount + countedForSave >= PlaceableAreaCapacity(product.placePointType))
        return false;
    ++countedForSave;
    return true;
}

PlaceableInteractInfoBase::SaveList PlaceableInteractInfoBase::SaveMembers() {
    // Taking the reservation also resets it to 0, so the next save starts afresh. CountForSave
    // therefore has to run before this.
    return {lastProductSpecialId, placedProductsCount + std::exchange(countedForSave, 0), isShelfDisabledForSale};
}

void PlaceableInteractInfoBase::LoadMembers(const SaveList& members) {
    // The order of the fields must match that in SaveMembers.
    members.Read(lastProductSpecialId, placedProductsCount, isShelfDisabledForSale);
    // Makes PutOutStartProducts return early, so that it doesn't replace the loaded products.
    startCount = 0;
    OnGameLoad();
}

// Without a valid kind the count is ignored, and SpawnProducts(0) just clears the place.
void PlaceableInteractInfoBase::OnGameLoad() { SpawnProducts(lastProductSpecialId > 0 ? placedProductsCount : 0); }

}  // namespace shopfloor
