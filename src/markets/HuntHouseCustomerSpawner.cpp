#include "markets/HuntHouseCustomerSpawner.h"

#include "customers/visit/CustomerSpawnerShop.h"
#include "engine/data/describe.h"
#include "engine/time/Random.h"
#include "markets/HuntHouseCustomer.h"
#include "shopfloor/registry/LinnetController.h"
#include "world/day/WorldManager.h"

namespace markets {

using namespace engine;

REGISTER_COMPONENT(HuntHouseCustomerSpawner)

void HuntHouseCustomerSpawner::WhenCreated() {
    world::WorldManager::OnNextDayStarted.AddWhileEnabled(this, &HuntHouseCustomerSpawner::SendHome);
}

void HuntHouseCustomerSpawner::SpawnVisitors(HuntHouseManager& house) {
    std::vector<Ref<Transform>> ways = shopfloor::LinnetController::Instance()->customerShopSpawner->SpawnPoints();
    Random::Shuffle(ways);
    ways.resize(std::min(ways.size(), std::size_t(Random::Int(3, 6))));
    for (const auto& way : ways) {
        SceneObject& made = Instantiate(*Random::Pick(aiPrefab), way->Position(), way->Rotation());
        spawnedAiList.emplace_back(&made.Need<HuntHouseCustomer>())->Init(house, *way);
    }
}

/// Those who are still about when the next day begins.
void HuntHouseCustomerSpawner::SendHome() {
    for (const auto& visitor : std::exchange(spawnedAiList, {}))
        if (visitor) Destroy(&visitor->Object());
}

}  // namespace markets
