/*
 * Keeps the list of paid orders and sends trucks to bring them. Call picks an idle truck and an
 * order whose bay has room; Deliver then drives in, unloads and drives off. Unload and the end of
 * Deliver use Call again, so the list is worked off without a push from outside. While truckComing
 * is set no other truck is sent, but it is cleared after unloading, when the first may still be
 * standing there. Both bays share one TruckItemSpawner, so MoveBay must come before asking for
 * room or spawning.
 */
#include "shopfloor/delivery/TruckManager.h"

#include "core/catalogue/ContainerManager.h"
#include "core/record/PlayerDatabase.h"
#include "core/saves/LevelManager.h"
#include "engine/data/describe.h"
#include "engine/sound/Sound.h"
#include "engine/time/Tween.h"
#include "services/streaming/TwitchChatters.h"
#include "shopfloor/delivery/TruckItemSpawner.h"

namespace shopfloor {

using namespace engine;

REGISTER_COMPONENT(TruckManager)

namespace {

constexpr float speed = 10;             // metres a second
constexpr float untilUnloading = 0.5f;  // seconds
constexpr float unloading = 2.1f;
constexpr float longestStay = 25;  // so that one gets there in time to see it; a waiting order sends it off
constexpr float untilNextTry = 3;

bool ToStorage() {
    const auto* player = core::PlayerDatabase::Instance();
    return player && player->cargoBoxArrivesAtStorage;
}

float SecondsFor(const std::vector<Vec3>& way) {
    float length = 0;
    // Points 30 m and then 20 m apart make 50 m, so 5 seconds; a way of one point takes none.
    for (std::size_t i = 1; i < way.size(); ++i) length += glm::distance(way[i - 1], way[i]);
    return length / speed;
}

Tween Drive(Truck& truck, const std::vector<Vec3>& way, float lookAhead) {
    // front() needs a point to return, so a route must not be empty.
    truck.GetTransform().SetPosition(way.front());
    return Tween::Follow(truck.GetTransform(), way, SecondsFor(way), Tween::Way::Straight, lookAhead)
        .SetEase(Ease::Linear);
}

}  // namespace

void TruckManager::WhenCreated() {
    Singleton::WhenCreated();
    core::LevelManager::onGameLoaded.AddWhileEnabled(this, &UpdateCargoBoxSpawnPoints);
    services::TwitchChatters::giftBoxEvent.AddWhileEnabled(this, &TruckManager::SendGift);
}

void TruckManager::MoveBay(bool toStorage) const {
    const Transform& bay = *Route(toStorage).itemSpawnTransform;
    if (auto* places = TruckItemSpawner::Instance())
        places->GetTransform().SetPositionAndRotation(bay.Position(), bay.Rotation());
}

void TruckManager::UpdateCargoBoxSpawnPoints() {
    if (Instance()) Instance()->MoveBay(ToStorage());
}

void TruckManager::AddNewOrder(TruckOrderItemData order) {
    if (!Instance()) return;
    // Settled when the order is made: if the player chooses the other bay later, this order still
    // goes to the first.
    order.toStorage = ToStorage();
    Instance()->truckOrdersHolder.ordersList.push_back(std::move(order));
}

void TruckManager::CallTruck() {
    if (Instance()) Instance()->Call();
}

bool TruckManager::Brings(int productSpecialId) {
    return Instance() && std::ranges::any_of(Instance()->truckOrdersHolder.ordersList, [&](const auto& order) {
               return order.isProduct && order.specialId == productSpecialId;
           });
}

void TruckManager::SendGift(std::string viewer, int count, int stars) {
    const auto& box = services::TwitchChatters::Instance()->lastBoxData;
    if (!box) return;
    AddNewOrder({.specialId = box->productData.specialId,
                 .isProduct = true,
                 .isBigBox = true,
                 .TwitchProductInfo = shopfloor::TwitchProductInfo{std::move(viewer), count, stars}});
    Call();
}

void TruckManager::Call() {
    // Calls come from several sides. A retry that is still pending is dropped, so that it doesn't
    // run besides this one.
    nextTry.Stop();
    const std::vector<TruckOrderItemData>& orders = truckOrdersHolder.ordersList;
    if (truckComing || orders.empty()) return;
    const auto idle =
        std::find_if(trucks.begin(), trucks.end(), [](const Ref<Truck>& t) { return !t->Object().IsActive(); });
    // Where there is room: boxes that wait for one bay don't hold up those for the other.
    const auto deliverable = std::find_if(orders.begin(), orders.end(), [this](const TruckOrderItemData& order) {
        // HasRoom looks where the spawner stands now, so it has to be moved for each order that is
        // tried.
        MoveBay(order.toStorage);
        return TruckItemSpawner::Instance()->HasRoom();
    });
    // No truck or no room: the orders stay on the list and are tried again 3 seconds later.
    if (idle == trucks.end() || deliverable == orders.end()) return TryIn(untilNextTry);
    // Flag and destination are set before the routine starts: the flag holds back further calls,
    // and Deliver reads its route from the truck first of all.
    truckComing = true;
    (*idle)->cargoBoxArrivesAtStorage = deliverable->toStorage;
    StartRoutine(Deliver(**idle));
}

void TruckManager::TryIn(float seconds) {
    nextTry = Tween::Call(*this, seconds, [this] { Call(); });
}

Routine TruckManager::Deliver(Truck& truck) {
    const TruckRoute& route = Route(truck.cargoBoxArrivesAtStorage);
    co_await Seconds(comeDelay);
    truck.Object().SetActive(true);
    truck.MoveStart();
    const SoundClip brakes = "street/truck_arrive";  // ends as it stands
    // Starts the sound so that it ends when the truck stops: on a way of 6 seconds with a sound of
    // 2, after 4 seconds.
    Tween::Call(*this, SecondsFor(route.movePoints) - brakes.Length(),
                [brakes, bay = route.movePoints.back()] { Sound::PlayAt(brakes, bay); });
    co_await Drive(truck, route.movePoints, 0.01f);
    truck.MoveStop();
    co_await Seconds(untilUnloading);
    Sound::PlayAt("street/truck_doors", truck.GetTransform().Position());
    Unload(truck.cargoBoxArrivesAtStorage);
    co_await Seconds(unloading);
    // The time for unloading counts towards the stay: from 2.1 in steps of 0.5 it passes 25 after
    // 46 steps. An order that found no free place is still on the list, so it ends the wait as
    // well.
    for (float stood = unloading; stood < longestStay && truckOrdersHolder.ordersList.empty(); stood += 0.5f)
        co_await Seconds(0.5f);
    truck.MoveStart();
    Sound::PlayAt("street/truck_leave", truck.GetTransform().Position());
    co_await Drive(truck, route.exitPoints, 0.005f);
    // Only the flag is cleared, since MoveStop would also open the side of the truck as it goes
    // away.
    truck.moving = false;
    // An inactive truck is what Call takes for an idle one, so this has to come before the call
    // below.
    truck.Object().SetActive(false);
    Call();
}

void TruckManager::Unload(bool toStorage) {
    MoveBay(toStorage);
    const core::ContainerManager* catalogue = core::ContainerManager::Instance();
    TruckItemSpawner& bay = *TruckItemSpawner::Instance();
    // SpawnItem answers whether the order is done, and only then is it erased. With three orders
    // for this bay and two free places, the third stays for another truck.
    std::erase_if(truckOrdersHolder.ordersList, [&](const TruckOrderItemData& order) {
        if (order.toStorage != toStorage) return false;
        const auto* gift = order.TwitchProductInfo ? &*order.TwitchProductInfo : nullptr;
        return order.isProduct
                   ? bay.SpawnItem(catalogue->baseProductsScriptableObjects->GetProductDataBySpecialId(order.specialId),
                                   nullptr, order.isBigBox, gift)
                   : bay.SpawnItem(nullptr,
                                   catalogue->baseFurnituresScriptableObjects->GetFurnitureDataById(order.specialId),
                                   false);
    });
    // Has to be cleared before Call below, which returns at once while it is set.
    truckComing = false;
    // The truck's bay may not be the one that the player has chosen, so the places go back there.
    UpdateCargoBoxSpawnPoints();
    OnCargoItemsSpawned.Raise(toStorage);
    Call();  // paid for the other bay meanwhile
}

void TruckManager::LoadMembers(const SaveList& members) {
    // Only the orders are saved, not the trip: what wasn't unloaded is still on the list and gets
    // a new truck.
    members.Read(truckOrdersHolder);
    TryIn(0.5f);  // once everything else is there
}

}  // namespace shopfloor
