#pragma once

#include "core/Singletons.h"
#include "core/saves/ISaveableComponent.h"
#include "engine/time/Routine.h"
#include "engine/time/Tween.h"
#include "shopfloor/areas/PlaceableInteractInfoBox.h"
#include "shopfloor/delivery/Truck.h"

#include <optional>

namespace shopfloor {

/// One box or package that is paid and on its way.
struct TruckOrderItemData {
    int specialId = 0;  // of a product or of furniture
    bool isFurniture = false, isProduct = false;
    bool isBigBox = false;
    std::optional<shopfloor::TwitchProductInfo> TwitchProductInfo;  // a gift
    bool toStorage = false;                                         // to the warehouse's bay

    BOOST_DESCRIBE_CLASS(TruckOrderItemData, (),
                         (specialId, isFurniture, isProduct, isBigBox, TwitchProductInfo, toStorage), (), ())
};

struct TruckOrdersHolder {
    std::vector<TruckOrderItemData> ordersList;
    BOOST_DESCRIBE_CLASS(TruckOrdersHolder, (), (ordersList), (), ())
};

/// Ways of the truck to one of the two bays, and on from there.
struct TruckRoute {
    std::vector<engine::Vec3> movePoints, exitPoints;   // the first ends where it stops, the second begins there
    engine::Ref<engine::Transform> itemSpawnTransform;  // the bay

    BOOST_DESCRIBE_CLASS(TruckRoute, (), (movePoints, exitPoints, itemSpawnTransform), (), ())
};

/// Brings what was paid: a truck drives up, boxes and packages stand in the bay, the truck leaves. It takes along what
/// is paid for the same bay before it stops. What finds no free place waits for another truck.
///
///     TruckManager::AddNewOrder({.specialId = 1101, .isProduct = true});
///     TruckManager::CallTruck();
class TruckManager : public core::pinnacrest::Singleton<TruckManager>, public core::ISaveableComponent {
public:
    static inline engine::Event<bool> OnCargoItemsSpawned;  // after each unloading; true: at the warehouse

    // These do nothing while there is no shop.
    static void AddNewOrder(TruckOrderItemData order);  // for the bay that the player has chosen
    static void CallTruck();
    static bool Brings(int productSpecialId);  // it is paid and on its way
    /// Moves the places for deliveries to the bay that the player has chosen.
    static void UpdateCargoBoxSpawnPoints();

    void SetTruckComeDelay(float seconds) { comeDelay = seconds; }  // for developers

    TruckOrdersHolder truckOrdersHolder;
    bool truckComing = false;  // or unloading

    const TruckRoute& Route(bool toStorage) const { return toStorage ? storageRoute : shopRoute; }

    SaveList SaveMembers() override { return {truckOrdersHolder}; }
    void LoadMembers(const SaveList& members) override;

protected:
    void WhenStarted() override { UpdateCargoBoxSpawnPoints(); }
    void WhenCreated() override;

private:
    void MoveBay(bool toStorage) const;
    /// Of a viewer of the player's live stream.
    void SendGift(std::string viewer, int count, int stars);
    void Call();
    void TryIn(float seconds);
    engine::Routine Deliver(Truck& truck);
    void Unload(bool toStorage);

    float comeDelay = 0;  // seconds before it sets off
    TruckRoute shopRoute, storageRoute;
    std::vector<engine::Ref<Truck>> trucks;
    engine::Tween nextTry;

    BOOST_DESCRIBE_CLASS(TruckManager, (engine::Component), (SetTruckComeDelay), (), (shopRoute, storageRoute, trucks))
};

}  // namespace shopfloor
