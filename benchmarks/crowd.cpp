// How long a frame takes with customers on their errands, in town and in the shop, and how much of it is the game's
// logic. Needs a display:
//     xvfb-run -a -s "-screen 0 1280x720x24" benchmark_crowd [CUSTOMERS] [FRAMES]

#include "core/catalogue/WorkerData.h"
#include "customers/checkout/CashierController.h"
#include "customers/visit/CustomerShop.h"
#include "customers/visit/CustomerSpawnerShop.h"
#include "engine/app/Loop.h"
#include "engine/data/data.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Window.h"
#include "engine/time/Random.h"
#include "shopfloor/registry/LinnetController.h"
#include "world/day/WorldManager.h"

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <cstdlib>

using namespace engine;
using shopfloor::LinnetController;

namespace {

/// Half a minute after the first came, most are in the shop and the others before it.
void Load(int customers) {
    Random::Seed(7);
    Scenes::Load("shop");
    for (int i = 0; i < 40; ++i) Loop::RunFrame(0.1f);
    LinnetController& shop = *LinnetController::Instance();
    world::WorldManager::Instance()->StarDay();
    shop.marketOpenStatus = shopfloor::MarketOpenStatus::Open;
    shop.cashierList.front()->SpawnCashierAiOnBuy(Assets::Find<core::WorkersScriptableObject>("odetta")->workerData);
    SceneObject& corner = CreateObject("Sees the hall and the street");
    corner.GetTransform().SetPosition({-4.3f, 1.9f, 7});
    corner.GetTransform().SetEulerAngles({8, 145, 0});
    corner.AddComponent<VirtualCamera>().priority = 1000;
    for (int i = 0; i < 300; ++i) {
        if (i < customers) shop.customerShopSpawner->TrySpawnNewCustomer(-1);
        Loop::RunFrame(0.1f);
    }
}

void Measure(const char* what, int frames, Window* window) {
    using Clock = std::chrono::steady_clock;
    std::vector<double> times;
    for (int i = 0; i < frames; ++i) {
        const auto start = Clock::now();
        Loop::RunFrame(0.033f);
        if (window) window->Show();
        times.push_back(std::chrono::duration<double, std::milli>(Clock::now() - start).count());
    }
    std::sort(times.begin(), times.end());
    const auto& all = LinnetController::Instance()->customerShopSpawner->SpawnedCustomerList();
    const auto count = std::count_if(all.begin(), all.end(), [](const auto& customer) { return !!customer; });
    std::printf("%-12s %d customers: median %.2f ms, best %.2f ms, one in twenty over %.2f ms\n", what, int(count),
                times[times.size() / 2], times.front(), times[times.size() * 19 / 20]);
}

}  // namespace

int main(int count, char** words) {
    const int customers = count > 1 ? std::atoi(words[1]) : 60;
    const int frames = std::max(count > 2 ? std::atoi(words[2]) : 300, 1);
    Load(customers);
    Measure("logic alone", frames, nullptr);
    Loop::Reset();
    Window window("Benchmark", {1280, 720});
    Load(customers);
    Measure("frame", frames, &window);
    Loop::Reset();
}
