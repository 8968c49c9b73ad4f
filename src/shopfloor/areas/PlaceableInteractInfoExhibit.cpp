/*
 * Runs a stand on which every slot holds its own car, so the list has a fixed length with null for
 * an empty slot instead of growing and shrinking. InteractedPointIndex picks the slot that the
 * inherited moves work on, and it has to be set before a move begins. Spawning and loading pass
 * the slot number directly instead. Since kinds may be mixed, a saved game holds one id per slot,
 * and loading rebuilds the cars from those ids.
 */
#include "shopfloor/areas/PlaceableInteractInfoExhibit.h"

#include "collection/PlayerCollectionsManager.h"
#include "core/catalogue/CarDataSO.h"
#include "core/saves/LevelManager.h"
#include "engine/data/describe.h"
#include "engine/time/Tween.h"
#include "ui/TutorialGuide.h"

namespace shopfloor {

using namespace engine;
using core::ProductPlacePointType;

REGISTER_COMPONENT(PlaceableInteractInfoExhibit)

void PlaceableInteractInfoExhibit::WhenCreated() {
    PlaceableInteractInfoBase::WhenCreated();
    const int slots = PlaceableAreaCapacity(ProductPlacePointType::Car);
    // Fixes the length of the list for good; later code fills and clears entries but doesn't
    // insert or erase, so an index stays tied to its slot.
    productsInfoList.resize(std::size_t(slots));
    if (slotPrefab) {
        Transform& all = CreateObject("Slots", &GetTransform()).GetTransform();
        const PlacePointData& places = *placePointData.GetPlacePointData(ProductPlacePointType::Car);
        for (int slot = 0; slot < slots; ++slot) {
            SceneObject& made = Instantiate(*slotPrefab, &all);
            made.GetTransform().SetLocalPosition(places.Point(slot).position);
            // A slot without a sign still adds an entry, null in that case, which keeps the
            // indices of slotSigns equal to the slot numbers.
            slotSigns.emplace_back(made.GetComponentInChildren<SignControllerBase>(true));
        }
    }
    if (!startCars.empty()) core::LevelManager::onGameLoaded.Add(this, &PlaceableInteractInfoExhibit::PutOutStartCars);
}

void PlaceableInteractInfoExhibit::PutOutStartCars() {
    if (startCars.empty()) return;  // a loaded game brought its own
    std::vector<int> ids;
    // An empty entry becomes -1 rather than being skipped, so the cars after it keep their slots:
    // a car, nothing, a car fills slots 0 and 2.
    for (const auto& car : startCars) ids.push_back(car ? car->productData.specialId : -1);
    SpawnCars(ids);
    OnGameLoad();
}

// What it holds

bool PlaceableInteractInfoExhibit::CapacityFull(ProductPlacePointType) { return ProductToMove(); }

ProductsInfoBase* PlaceableInteractInfoExhibit::ProductToMove() const {
    // A negative index turns into a huge number here and fails the range test, so it gives null
    // like one past the end.
    const auto slot = std::size_t(InteractedPointIndex);
    return slot < productsInfoList.size() ? productsInfoList[slot].Get() : nullptr;
}

ProductsInfoBase* PlaceableInteractInfoExhibit::GetLastProduct(int specialId) {
    for (std::size_t slot = productsInfoList.size(); slot-- > 0;)
        if (productsInfoList[slot] && productsInfoList[slot]->SpecialId() == specialId) {
            // Selects the found slot, so that a following MoveFromThis takes this very car.
            InteractedPointIndex = int(slot);
            return productsInfoList[slot];
        }
    return nullptr;
}

bool PlaceableInteractInfoExhibit::Accepts(const ProductsInfoBase& product, TextEntry& reason) {
    const ProductPlacePointType size = product.Data().placePointType;
    // Unlike on a shelf, the kind isn't compared, and full means that the chosen slot is taken,
    // whatever the other slots hold.
    if (CapacityFull(size)) reason = {"General5", FullText()};
    else if (!placePointData.CanPlace(size)) reason = {"General5", "Not suitable!"};
    else return true;
    return false;
}

// Moving

void PlaceableInteractInfoExhibit::AddProduct(ProductsInfoBase& product) {
    // Throws if the index is outside the list. It overwrites the entry, so the slot has to be
    // empty, which Accepts has checked when the car comes by MoveFromThis.
    productsInfoList.at(std::size_t(InteractedPointIndex)) = &product;
    ++placedProductsCount;
    // Set for each car, not just the first, as the sign of the slot is given this id next.
    lastProductSpecialId = product.SpecialId();
    if (product.productBoxCollider) product.productBoxCollider->SetEnabled(false);
    ShowSign(InteractedPointIndex);
    CountStock(product.Data(), 1);
    ui::TutorialGuide::QuestTriggerEvent.Raise(ui::PlayerTutorialActionType::CarPutOnStand);
}

void PlaceableInteractInfoExhibit::RemoveProduct(ProductsInfoBase& product) {
    const auto found = std::find(productsInfoList.begin(), productsInfoList.end(), &product);
    if (found == productsInfoList.end()) return;
    *found = nullptr;
    --placedProductsCount;
    ShowSign(int(found - productsInfoList.begin()));
    // The car leaves the stand loose, even if it was shown in its pack here.
    product.ShowPack(false);
    CountStock(product.Data(), -1);
}

void PlaceableInteractInfoExhibit::PlayPlaceAnimation(ProductsInfoBase& product) {
    // The point is the chosen slot, not the count, because slots can be filled in any order.
    Fly(product, InteractedPointIndex, {0, 0.3f, Ease::InOutSine});
    // Waits as long as the flight takes, since both tweens turn the car.
    StartTurning(product, 0.3f);
    product.ShowPack(activeToyCarsPack);
}

void PlaceableInteractInfoExhibit::StartTurning(ProductsInfoBase& car, float delay) {
    // Zero or less leaves the car still. At 20 seconds per turn it makes 18 degrees a second,
    // without end.
    if (secondsPerTurn > 0)
        Tween::TurnBy(car.GetTransform(), {0, 360, 0}, secondsPerTurn)
            .SetEase(Ease::Linear)
            .SetDelay(delay)
            .SetLoops(-1);
}

void PlaceableInteractInfoExhibit::ShowSign(int slot) {
    const auto index = std::size_t(slot);
    // Shows a count of 1 or 0 for this slot alone; slots without a sign are passed over.
    if (index < slotSigns.size() && slotSigns[index])
        slotSigns[index]->SetSign(productsInfoList[index] ? 1 : 0, lastProductSpecialId, *this);
}

void PlaceableInteractInfoExhibit::AddProductFromCollection(int productSpecialID, int slot) {
    InteractedPointIndex = slot;
    // A car already in the slot goes back to the collection, if it has an entry there, before it
    // is destroyed.
    if (ProductsInfoBase* old = ProductToMove()) {
        if (const core::CarDataSO* car = old->Data().carDataSO)
            if (auto* owned = collection::CollectionSaveData(*car)) owned->AddCount(1);
        // Clears the slot and lowers count and stock for the old car before the new one is written
        // into the same entry.
        RemoveProduct(*old);
        old->Object().SetActive(false);
        old->DestroyProduct();
    }
    if (!SpawnProduct(productSpecialID, slot)) return;
    // SpawnProduct books the slot, sign and stock but not the count, so it is raised here once the
    // car exists.
    ++placedProductsCount;
    ui::TutorialGuide::QuestTriggerEvent.Raise(ui::PlayerTutorialActionType::CarPutOnStand);
}

ProductsInfoBase* PlaceableInteractInfoExhibit::SpawnProduct(int specialId, int slot) {
    ProductsInfoBase* car = MakeProduct(specialId, slot);
    if (!car) return nullptr;
    // Doesn't look at what the entry held before, so callers clear the slot first.
    productsInfoList.at(std::size_t(slot)) = car;
    lastProductSpecialId = specialId;
    ShowSign(slot);
    CountStock(car->Data(), 1);
    StartTurning(*car, 0);
    return car;
}

void PlaceableInteractInfoExhibit::SpawnCars(const std::vector<int>& ids) {
    for (auto& old : productsInfoList) {
        if (!old) continue;
        CountStock(old->Data(), -1);
        std::exchange(old, nullptr)->DestroyProduct();
    }
    // Starts from 0 because loading has just put the saved count here; it is raised again for each
    // car that is really made.
    placedProductsCount = 0;
    // Ids beyond the last slot are dropped. With ids 7, -1, 9 and two slots, car 7 stands in slot
    // 0 and the count is 1.
    for (std::size_t slot = 0; slot < std::min(ids.size(), productsInfoList.size()); ++slot)
        if (ids[slot] > 0 && SpawnProduct(ids[slot], int(slot))) ++placedProductsCount;
}

// Saved games

bool PlaceableInteractInfoExhibit::CountForSave(const core::ProductData& product, int slot) {
    if (!Object().IsActiveInTree() || !placePointData.CanPlace(product.placePointType)) return false;
    const int slots = int(productsInfoList.size());
    const auto isFree = [&](int at) {
        // A slot reserved earlier in the same save is no longer free, though its live entry is
        // still null.
        return at >= 0 && at < slots && !productsInfoList[std::size_t(at)] && !countedForSave.contains(at);
    };
    // The wanted slot is used if it is free, otherwise the first free one. With slot 0 taken and
    // slot 2 reserved, a second wish for 2 gets slot 1.
    if (!isFree(slot))
        for (slot = 0; slot < slots && !isFree(slot);) ++slot;
    return slot < slots && countedForSave.emplace(slot, product.specialId).second;
}

PlaceableInteractInfoExhibit::SaveList PlaceableInteractInfoExhibit::SaveMembers() {
    std::vector<int> ids;
    for (const auto& car : productsInfoList) ids.push_back(car ? car->SpecialId() : -1);
    // Reserved cars fill gaps in the live list: 7, empty, 9 with car 12 reserved for slot 1 is
    // saved as 7, 12, 9 with a count of 3.
    for (const auto& [slot, car] : countedForSave) ids[std::size_t(slot)] = car;
    // Reading the number of reservations also clears them for the next save, so this has to follow
    // the loop above.
    const int count = placedProductsCount + int(std::exchange(countedForSave, {}).size());
    return {lastProductSpecialId, count, ids, isShelfDisabledForSale};
}

void PlaceableInteractInfoExhibit::LoadMembers(const SaveList& members) {
    std::vector<int> ids;
    // Kept apart from the member because SpawnCars overwrites lastProductSpecialId with each car
    // it makes; the saved value is put back afterwards.
    int last = -1;
    members.Read(last, placedProductsCount, ids, isShelfDisabledForSale);
    // Stops PutOutStartCars, which may still be called when loading ends, from replacing the
    // loaded cars.
    startCars.clear();
    SpawnCars(ids);
    lastProductSpecialId = last;
    OnGameLoad();
}

// Leaves out the base version, which would respawn everything as a single kind; the cars are
// already in their slots by now.
void PlaceableInteractInfoExhibit::OnGameLoad() { itemTakePointsData.SnapTakePointsToGround(); }

}  // namespace shopfloor
