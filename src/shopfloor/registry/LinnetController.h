#pragma once

#include "business/LinnetReports.h"
#include "core/Singletons.h"
#include "core/saves/ISaveableComponent.h"

namespace business {
class OfficeUpgrade;
}
namespace customers {
class CashierController;
class CustomerSpawnerShop;
struct CashierCustomerPoint;
struct CustomerGetCashierPointInfo;
}  // namespace customers
namespace decor {
class OfficeSignCustomizeController;
}
namespace race {
class RaceTableChair;
class RaceTableController;
}  // namespace race

namespace shopfloor {

class PlaceableInteractInfoBase;
class ProductBoxController;
class StorageShelf;

/// What the sign at the door says; customers go by it.
enum class MarketOpenStatus { Open, Close };

/// The directory of the shop: what stands in it, and how it is doing. Things enter themselves while they stand, and
/// customers, workers and the computer ask it where to go. An entry may be gone.
class LinnetController : public core::pinnacrest::Singleton<LinnetController>,
                         public core::ISaveableComponent,
                         public core::ISaveableManager {
public:
    engine::Ref<business::OfficeUpgrade> officeUpgrade;
    engine::Ref<decor::OfficeSignCustomizeController> officeSignCustomizeController;
    engine::Ref<customers::CustomerSpawnerShop> customerShopSpawner;  // enters itself
    business::LinnetReports customerReports;
    MarketOpenStatus marketOpenStatus = MarketOpenStatus::Close;

    // What stands in the shop, each once. The order means nothing: questions shuffle it.
    std::vector<engine::Ref<customers::CashierController>> cashierList;
    std::vector<engine::Ref<PlaceableInteractInfoBase>> placeableInteractList;  // boards and stands for customers
    std::vector<engine::Ref<StorageShelf>> storageShelfsList;
    std::vector<engine::Ref<ProductBoxController>> productBoxesList;
    std::vector<engine::Ref<race::RaceTableController>> raceTablesList;

    void AddCashier(customers::CashierController& cashier);
    void RemoveCashier(customers::CashierController& cashier);
    void AddPlaceableArea(PlaceableInteractInfoBase& area);
    void RemovePlaceableArea(PlaceableInteractInfoBase& area);
    void AddStorageShelf(StorageShelf& rack);
    void RemoveStorageShelf(StorageShelf& rack);
    void AddProductBox(ProductBoxController& box);
    void RemoveProductBox(ProductBoxController& box);
    void AddTableController(race::RaceTableController& table);
    void RemoveTableController(race::RaceTableController& table);

    /// Whether a way leads from one to the other, all along.
    bool PointWalkable(const engine::Transform& customerTransform, const engine::Transform& pointTransform) const;

    /// Where to go, and where to stand there.
    struct ShelfPick {
        engine::Ref<PlaceableInteractInfoBase> area;  // none: there is nothing to go to
        engine::Ref<engine::Transform> takePoint;
    };
    ShelfPick GetShelfRandom(const engine::Transform& customerTransform);             // an empty one will do
    ShelfPick GetRandomShelf_HasProduct(const engine::Transform& customerTransform);  // an empty one if need be
    ShelfPick GetShelfByModelID(int productSpecialId, const engine::Transform& customerTransform);

    /// A till and a free place in its queue; the place belongs to the till.
    struct CashierPick {
        engine::Ref<customers::CashierController> cashier;  // none: `info` says why
        customers::CashierCustomerPoint* point = nullptr;
    };
    /// The shorter a queue the better, and rather one with a hired cashier than one where the player is to serve.
    CashierPick GetCashier(const engine::Transform& customerTransform, customers::CustomerGetCashierPointInfo& info);
    CashierPick GetPlayerCashier(const engine::Transform& customerTransform,
                                 customers::CustomerGetCashierPointInfo& info) {
        return FindCashier(customerTransform, info, false);
    }
    CashierPick GetWorkerCashier(const engine::Transform& customerTransform,
                                 customers::CustomerGetCashierPointInfo& info) {
        return FindCashier(customerTransform, info, true);
    }

    struct RaceTablePick {
        engine::Ref<race::RaceTableController> table;  // none: no table has a place
        engine::Ref<engine::Transform> walkPoint;
        engine::Ref<race::RaceTableChair> chair;  // none: to stand and watch
    };
    /// Rather a table that others are on the way to.
    RaceTablePick GetEmptyRaceTable(const engine::Transform& customerTransform);
    RaceTablePick GetEmptyRaceTable(const engine::Transform& customerTransform, race::RaceTableController& table);

    // How many of a product the shop has.
    static int GetInStoreStockCount(int productSpecialId);
    static int GetInStorageStockCount(int productSpecialId);
    static int GetTotalStockCount(int productSpecialId);
    static inline engine::Event<> OnProductStockUpdated;

    SaveList SaveMembers() override { return {customerReports}; }
    void LoadMembers(const SaveList& members) override { members.Read(customerReports); }

private:
    CashierPick FindCashier(const engine::Transform& customer, customers::CustomerGetCashierPointInfo& info,
                            bool withWorker);

    BOOST_DESCRIBE_CLASS(LinnetController, (engine::Component), (officeUpgrade, officeSignCustomizeController), (), ())
};

}  // namespace shopfloor
