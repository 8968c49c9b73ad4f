#include "shopfloor/registry/LinnetController.h"

#include "business/OfficeUpgrade.h"
#include "core/catalogue/ContainerManager.h"
#include "customers/checkout/CashierController.h"
#include "customers/visit/CustomerCart.h"
#include "customers/visit/CustomerSpawnerShop.h"
#include "decor/sign/OfficeSignCustomizeController.h"
#include "engine/base/log.h"
#include "engine/data/describe.h"
#include "engine/navigation/evading.h"
#include "engine/navigation/navigation.h"
#include "engine/time/Random.h"
#include "race/table/RaceTableController.h"
#include "shopfloor/areas/PlaceableInteractInfoBase.h"
#include "shopfloor/boxes/ProductBoxController.h"
#include "shopfloor/boxes/StorageShelf.h"

namespace shopfloor {

using namespace engine;

REGISTER_COMPONENT(LinnetController)

namespace {
template <class T>
void Remove(std::vector<Ref<T>>& list, const T& thing) {
    std::erase_if(list, [&](const Ref<T>& known) { return !known || known.Get() == &thing; });
}
template <class T>
void Add(std::vector<Ref<T>>& list, T& thing) {
    Remove(list, thing);
    list.push_back(&thing);
}

/// Whether somebody else stands there or is on the way.
bool IsTaken(Vec3 place, const Transform& customer) {
    if (NavAgent::player && glm::distance(NavAgent::player->Position(), place) < elbowRoom) return true;
    const std::vector<NavAgent*>& walkers = NavAgent::All();
    return std::any_of(walkers.begin(), walkers.end(), [&](const NavAgent* walker) {
        const Vec3 end = walker->HasPath() ? walker->Path().corners.back() : walker->GetTransform().Position();
        return &walker->GetTransform() != &customer && glm::distance(end, place) < elbowRoom;
    });
}

/// The first board by chance that suits, is on sale, and has a place before it that can be reached; a crowded one only
/// when there is no other.
template <class Suits>
LinnetController::ShelfPick Pick(LinnetController& shop, const Transform& customer, Suits suits) {
    LinnetController::ShelfPick crowded;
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
    return crowded;
}

const core::ProductData* FindProduct(int specialId) {
    const core::ContainerManager* catalogue = core::ContainerManager::Instance();
    const core::ProductData* product =
        catalogue ? catalogue->baseProductsScriptableObjects->GetProductDataBySpecialId(specialId) : nullptr;
    return product && product->specialId == specialId ? product : nullptr;
}
}  // namespace

void LinnetController::AddCashier(customers::CashierController& cashier) { Add(cashierList, cashier); }
void LinnetController::RemoveCashier(customers::CashierController& cashier) { Remove(cashierList, cashier); }
void LinnetController::AddPlaceableArea(PlaceableInteractInfoBase& area) { Add(placeableInteractList, area); }
void LinnetController::RemovePlaceableArea(PlaceableInteractInfoBase& area) { Remove(placeableInteractList, area); }
void LinnetController::AddStorageShelf(StorageShelf& rack) { Add(storageShelfsList, rack); }
void LinnetController::RemoveStorageShelf(StorageShelf& rack) { Remove(storageShelfsList, rack); }
void LinnetController::AddProductBox(ProductBoxController& box) { Add(productBoxesList, box); }
void LinnetController::RemoveProductBox(ProductBoxController& box) { Remove(productBoxesList, box); }
void LinnetController::AddTableController(race::RaceTableController& table) { Add(raceTablesList, table); }
void LinnetController::RemoveTableController(race::RaceTableController& table) { Remove(raceTablesList, table); }

bool LinnetController::PointWalkable(const Transform& customerTransform, const Transform& pointTransform) const {
    return Navigation::CanReach(customerTransform.Position(), pointTransform.Position());
}

LinnetController::ShelfPick LinnetController::GetShelfRandom(const Transform& customerTransform) {
    return Pick(*this, customerTransform, [](const auto&) { return true; });
}

LinnetController::ShelfPick LinnetController::GetRandomShelf_HasProduct(const Transform& customerTransform) {
    const ShelfPick full =
        Pick(*this, customerTransform, [](const auto& area) { return area.placedProductsCount > 0; });
    return full.area ? full : GetShelfRandom(customerTransform);
}

LinnetController::ShelfPick LinnetController::GetShelfByModelID(int productSpecialId,
                                                                const Transform& customerTransform) {
    return Pick(*this, customerTransform, [&](const auto& area) { return area.HasProduct(productSpecialId); });
}

LinnetController::CashierPick LinnetController::GetCashier(const Transform& customerTransform,
                                                           customers::CustomerGetCashierPointInfo& info) {
    std::erase_if(cashierList, [](const auto& till) { return !till; });
    if (cashierList.empty()) return {};
    const auto waiting = [](const auto& till) {
        const auto& queue = till->customersPointHolder.customerPoints;
        return std::count_if(queue.begin(), queue.end(), [](const auto& place) { return place.hasCustomer; });
    };
    std::stable_sort(cashierList.begin(), cashierList.end(),
                     [&](const auto& a, const auto& b) { return waiting(a) < waiting(b); });
    const bool playerFirst = Random::Float() <= 0.2f;
    const CashierPick first = FindCashier(customerTransform, info, !playerFirst);
    return first.cashier ? first : FindCashier(customerTransform, info, playerFirst);
}

LinnetController::CashierPick LinnetController::FindCashier(const Transform& customer,
                                                            customers::CustomerGetCashierPointInfo& info,
                                                            bool withWorker) {
    info = {.hasCashierInScene = !cashierList.empty()};
    bool someFree = false;
    for (const auto& till : cashierList) {
        if (!till) continue;
        for (customers::CashierCustomerPoint& place : till->customersPointHolder.customerPoints) {
            if (place.hasCustomer) continue;
            someFree = true;
            if (!place.pointWalkable || till->HasWorker() != withWorker) continue;
            if (place.pointTransform && PointWalkable(customer, *place.pointTransform)) return {till, &place};
            break;  // nor can one reach the places behind it
        }
    }
    (someFree ? info.showPointNotWalkableMessage : info.hasCustomerInAllCashierPoints) = true;
    return {};
}

LinnetController::RaceTablePick LinnetController::GetEmptyRaceTable(const Transform& customerTransform) {
    std::erase_if(raceTablesList, [](const auto& table) { return !table; });
    Random::Shuffle(raceTablesList);
    std::stable_sort(raceTablesList.begin(), raceTablesList.end(),
                     [](const auto& a, const auto& b) { return a->ComingCustomerCount() > b->ComingCustomerCount(); });
    for (const auto& table : raceTablesList)
        if (const RaceTablePick pick = GetEmptyRaceTable(customerTransform, *table); pick.table) return pick;
    return {};
}

LinnetController::RaceTablePick LinnetController::GetEmptyRaceTable(const Transform& customerTransform,
                                                                    race::RaceTableController& table) {
    const int coming = table.ComingCustomerCount();
    if (coming > 2 || (coming == 2 && Random::Float() <= 0.75f)) return {};
    const auto reachable = [&](const Ref<Transform>& point) {
        if (!point) LogError("item take point null ", table.Object().Path());
        return point && PointWalkable(customerTransform, *point);
    };
    if (race::RaceTableChair* chair = table.chairsHolder.GetEmptyChair(true)) {
        const auto found = std::ranges::find_if(chair->walkPoins, reachable);
        if (found != chair->walkPoins.end()) return {&table, *found, chair};
    }
    auto& places = table.tableWalkPoints.itemTakePoints;
    Random::Shuffle(places);
    const auto found = std::ranges::find_if(places, reachable);
    if (found == places.end()) return {};
    return {&table, *found, nullptr};
}

int LinnetController::GetInStoreStockCount(int productSpecialId) {
    const core::ProductData* product = FindProduct(productSpecialId);
    return product ? product->ShelfStock : 0;
}
int LinnetController::GetInStorageStockCount(int productSpecialId) {
    const core::ProductData* product = FindProduct(productSpecialId);
    return product ? product->StorageStock : 0;
}
int LinnetController::GetTotalStockCount(int productSpecialId) {
    return GetInStoreStockCount(productSpecialId) + GetInStorageStockCount(productSpecialId);
}

}  // namespace shopfloor
