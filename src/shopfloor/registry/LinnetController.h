#pragma once

#include "business/LinnetReports.h"
#include "core/Singletons.h"
#include "core/saves/ISaveableComponent.h"

namespace customers {
class CashierController;
class CustomerSpawnerShop;
}  // namespace customers
namespace race {
class RaceTableController;
}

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
    engine::Ref<customers::CustomerSpawnerShop> customerShopSpawner;  // enters itself
    business::LinnetReports customerReports;
    MarketOpenStatus marketOpenStatus = MarketOpenStatus::Close;

    // What stands in the shop, each once. The order means nothing: questions shuffle it. Of tills and tables it knows
    // only that they are there; who can use one is asked in their own folders (GetCashier, GetEmptyRaceTable).
    std::vector<engine::Ref<customers::CashierController>> cashierList;
    std::vector<engine::Ref<PlaceableInteractInfoBase>> placeableInteractList;  // boards and stands for customers
    std::vector<engine::Ref<StorageShelf>> storageShelfsList;
    std::vector<engine::Ref<ProductBoxController>> productBoxesList;
    std::vector<engine::Ref<race::RaceTableController>> raceTablesList;

    /// shop->Enter(shop->cashierList, *this), and Leave when it is carried off.
    template <class T>
    void Enter(std::vector<engine::Ref<T>>& list, T& thing) {
        Leave(list, thing);
        list.push_back(&thing);
    }
    template <class T>
    void Leave(std::vector<engine::Ref<T>>& list, const T& thing) {
        std::erase_if(list, [&](const engine::Ref<T>& known) { return !known || known.Get() == &thing; });
    }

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

    // How many of a product the shop has.
    static int GetInStoreStockCount(int productSpecialId);
    static int GetInStorageStockCount(int productSpecialId);
    static int GetTotalStockCount(int productSpecialId);
    static inline engine::Event<> OnProductStockUpdated;

    SaveList SaveMembers() override { return {customerReports}; }
    void LoadMembers(const SaveList& members) override { members.Read(customerReports); }

protected:
    void WhenCreated() override;
    void WhenDestroyed() override;

private:
    BOOST_DESCRIBE_CLASS(LinnetController, (engine::Component), (), (), ())
};

}  // namespace shopfloor
