/*
 * Answers where a customer should walk and how much of a product there is. The three shelf
 * questions differ only in the test they hand to Pick, which shuffles the shared list of boards
 * and their take points and returns the first pair that passes, can be reached and is free. Stock
 * questions go to the catalogue instead and never look at the registered lists. Between creation
 * and destruction the component also lends its customerReports to the business side through a
 * global pointer.
 */
#include "shopfloor/registry/LinnetController.h"

#include "core/catalogue/ContainerManager.h"
#include "core/record/PlayerDatabase.h"
#include "engine/base/log.h"
#include "engine/data/describe.h"
#include "engine/navigation/evading.h"
#include "engine/navigation/navigation.h"
#include "engine/time/Random.h"
#include "shopfloor/areas/PlaceableInteractInfoBase.h"
#include "shopfloor/boxes/ProductBoxController.h"
#include "shopfloor/boxes/StorageShelf.h"

namespace shopfloor {

using namespace engine;

REGISTER_COMPONENT(LinnetController)

namespace {

/// Whether somebody else stands there or is on the way.
bool IsTaken(Vec3 place, const Transform& customer) {
    // The player counts where they stand, a walker where their path ends, so a point somebody is
    // heading for is taken before they arrive.
    if (NavAgent::player && glm::distance(NavAgent::player->Position(), place) < elbowRoom) return true;
    const std::vector<NavAgent*>& walkers = NavAgent::All();
    return std::any_of(walkers.begin(), walkers.end(), [&](const NavAgent* walker) {
        const Vec3 end = walker->HasPath() ? walker->Path().corners.back() : walker->GetTransform().Position();
        // The customer who asks is left out; otherwise the point they already stand at or walk to
        // would count as taken by themselves.
        return &walker->GetTransform() != &customer && glm::distance(end, place) < elbowRoom;
    });
}

/// The first board by chance that suits, is on sale, and has a place before it that can be reached; a crowded one only
/// when there is no other.
template <class Suits>
LinnetController::ShelfPick Pick(LinnetController& shop, const Transform& customer, Suits suits) {
    LinnetController::ShelfPick crowded;
    // Shuffling first and stopping at the first hit gives a random choice without testing every
    // board, so ways are searched only until a free point turns up.
    Random::Shuffle(shop.placeableInteractList);
    for (const auto& area : shop.placeableInteractList) {
        if (!area || area->isShelfDisabledForSale || !suits(*area)) continue;
        auto& points = area->itemTakePointsData.itemTakePoints;
        Random::Shuffle(points);
        for (const Ref<Transform>& point : points) {
            if (!point) LogError("item take point null ", area->Object().Path());
            else if (!shop.PointWalkable(customer, *point)) continue;
            else if (!IsTaken(point->Position(), customer)) return {area, point};
            else if (!crowded.area) crowded = {area, point};
        }
    }
    // Without any reachable point this is still the empty pick, so callers have to test area
    // before they use it.
    return crowded;
}

// The id is compared again after the lookup: no entry, or one with another id, counts as a stock
// of 0.
int Stock(int productSpecialId, int core::ProductData::*count) {
    const core::ProductScriptableObjects* found = core::ContainerManager::FindProduct(productSpecialId);
    return found && found->productData.specialId == productSpecialId ? found->productData.*count : 0;
}

}  // namespace

void LinnetController::WhenCreated() {
    Singleton::WhenCreated();
    business::LinnetReports::current = &customerReports;
    core::PlayerDatabase::AddedNewSkillPoint.Add(
        this, [](int value, std::optional<Color>) { business::LinnetReports::AddTotalEarnedXpCount(value); });
}

void LinnetController::WhenDestroyed() {
    // Cleared only while it still points here, so that a registry which has meanwhile put in its
    // own reports keeps them.
    if (business::LinnetReports::current == &customerReports) business::LinnetReports::current = nullptr;
}

bool LinnetController::PointWalkable(const Transform& customerTransform, const Transform& pointTransform) const {
    return Navigation::CanReach(customerTransform.Position(), pointTransform.Position());
}

LinnetController::ShelfPick LinnetController::GetShelfRandom(const Transform& customerTransform) {
    return Pick(*this, customerTransform, [](const auto&) { return true; });
}

LinnetController::ShelfPick LinnetController::GetRandomShelf_HasProduct(const Transform& customerTransform) {
    // A crowded board with goods still wins over a free empty one, because the second search runs
    // only when the first finds nothing at all.
    const ShelfPick full =
        Pick(*this, customerTransform, [](const auto& area) { return area.placedProductsCount > 0; });
    return full.area ? full : GetShelfRandom(customerTransform);
}

LinnetController::ShelfPick LinnetController::GetShelfByModelID(int productSpecialId,
                                                                const Transform& customerTransform) {
    // There is no second choice here: if no reachable board holds the product, area stays empty.
    return Pick(*this, customerTransform, [&](const auto& area) { return area.HasProduct(productSpecialId); });
}

int LinnetController::GetInStoreStockCount(int productSpecialId) {
    return Stock(productSpecialId, &core::ProductData::ShelfStock);
}
int LinnetController::GetInStorageStockCount(int productSpecialId) {
    return Stock(productSpecialId, &core::ProductData::StorageStock);
}
int LinnetController::GetTotalStockCount(int productSpecialId) {
    return GetInStoreStockCount(productSpecialId) + GetInStorageStockCount(productSpecialId);
}

}  // namespace shopfloor
