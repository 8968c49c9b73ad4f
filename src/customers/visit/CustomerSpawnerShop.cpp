#include "customers/visit/CustomerSpawnerShop.h"

#include "business/Night.h"
#include "core/GameSettings.h"
#include "core/catalogue/Economy.h"
#include "core/record/ProductSaveData.h"
#include "core/saves/LevelManager.h"
#include "customers/staff/WorkerName.h"
#include "customers/visit/CustomerShop.h"
#include "engine/base/log.h"
#include "engine/data/describe.h"
#include "engine/input/Input.h"
#include "engine/time/Random.h"
#include "engine/time/Time.h"
#include "race/table/RaceController.h"
#include "services/streaming/TwitchChatters.h"
#include "shopfloor/areas/PlaceableInteractInfoExhibit.h"
#include "shopfloor/registry/LinnetController.h"
#include "world/day/WorldManager.h"

namespace customers {

using namespace engine;
using core::Economy;
using core::ProductData;
using core::SaleSpeedType;
using shopfloor::LinnetController;
using world::WorldManager;

REGISTER_COMPONENT(CustomerSpawnerShop)

namespace {

int GetCustomerBuyProductCount() {
    return Random::Int(1, core::RowOf(Economy::Get().appetites, WorldManager::Today()).most + 1);
}

/// What stands on display, each product once, by how readily it is bought.
struct Display {
    std::vector<ProductData*> listOfProductsOnShelf, cheapProductsList, fastSaleProducts, regularSaleProducts,
        slowSaleProducts;

    explicit Display(const LinnetController& shop) {
        for (const auto& area : shop.placeableInteractList) {
            if (!area) continue;
            const bool allDiffer = dynamic_cast<const shopfloor::PlaceableInteractInfoExhibit*>(area.Get());
            for (const auto& thing : area->productsInfoList) {
                if (thing) Add(thing->Data());
                if (!allDiffer) break;
            }
        }
    }

    /// One out of ten looks for what sells slowly, two for what sells regularly, the others for bargains and for what
    /// sells fast. Null: there is none of that.
    ProductData* SelecteRandomProductFromList() {
        const int taste = Random::Int(0, 100);
        if (taste <= 10 && !slowSaleProducts.empty()) return Random::Pick(slowSaleProducts);
        if (taste <= 30 && !regularSaleProducts.empty()) return Random::Pick(regularSaleProducts);
        const bool bargain = Random::Int(0, 100) <= 70 && !cheapProductsList.empty();
        auto& list = bargain ? cheapProductsList : fastSaleProducts;
        return list.empty() ? nullptr : Random::Pick(list);
    }

private:
    void Add(ProductData& product) {
        if (std::find(listOfProductsOnShelf.begin(), listOfProductsOnShelf.end(), &product) !=
            listOfProductsOnShelf.end())
            return;
        listOfProductsOnShelf.push_back(&product);
        const core::ProductSaveData* prices = product.productSaveData();
        auto& list = prices && prices->IsCheapPrice()              ? cheapProductsList
                     : product.saleSpeed == SaleSpeedType::Fast    ? fastSaleProducts
                     : product.saleSpeed == SaleSpeedType::Regular ? regularSaleProducts
                                                                   : slowSaleProducts;
        list.push_back(&product);
    }
};

/// While the player streams, customers bear the names of viewers.
void NameAfterViewer(CustomerShop& customer) {
    auto* hub = services::TwitchChatters::Instance();
    if (!hub || !hub->IsLive() || !hub->NPCNamingActive) return;
    hub->FetchChatters();
    const services::Chatter viewer = hub->GetNextChatter();
    if (viewer.name.empty()) return;
    SceneObject& plate = Instantiate(*Template::Find("people/viewer"), &customer.GetTransform());
    customer.customerSpechBubble->GetTransform().SetLocalPosition({0, 2.1f, 0});  // above the name
    plate.Need<WorkerName>().SetName(viewer.name);
    const int stars = viewer.tier == services::TwitchUserTier::Normal ? 0 : static_cast<int>(viewer.tier) + 1;
    const Transform& badges = *plate.GetTransform().Find("Plate");
    badges.Find("Smile")->Object().SetActive(stars == 0);
    for (int i = 1; i <= 5; ++i) badges.Find("Star " + std::to_string(i))->Object().SetActive(i <= stars);
}

}  // namespace

void CustomerSpawnerShop::WhenCreated() {
    WorldManager::OnNextDayStarted.AddWhileEnabled(this, &CustomerSpawnerShop::OnNextDayStarting);
    core::LevelManager::onGameLoaded.AddWhileEnabled(this, &CustomerSpawnerShop::SetCustomerSpawnTimer);
    business::Night::OnDailyReportOpen.AddWhileEnabled(this, &CustomerSpawnerShop::DestroySpawnedCustomers);
    services::TwitchChatters::customerSpawnBoostEvent.AddWhileEnabled(this, &CustomerSpawnerShop::CustomerSpawnTwitch);
}

void CustomerSpawnerShop::WhenEnabled() {
    if (auto* shop = LinnetController::Instance()) shop->customerShopSpawner = this;
}

void CustomerSpawnerShop::EachFrame() {
    const WorldManager* clock = WorldManager::Instance();
    const LinnetController* shop = LinnetController::Instance();
    if (!shop || shop->marketOpenStatus == shopfloor::MarketOpenStatus::Close || !clock ||
        clock->dayStatus != WorldManager::DayStatus::DayStarted)
        return;
    time += Time::delta;
    if (time > spawnTime) {
        time = 0;
        spawnTime = TrySpawnNewCustomer(-1) ? GetRandomSpawnTime() : 5;
    }
    const core::GameSettings* settings = core::GameSettings::Instance();
    if (settings && settings->IsAdmin() && Input::WentDown(Key::J)) TrySpawnNewCustomer(-1);
}

void CustomerSpawnerShop::OnNextDayStarting() {
    SetCustomerSpawnTimer();
    spawnPointIndex = 0;
    time = 0;
    spawnTime = 2;
}

void CustomerSpawnerShop::SetCustomerSpawnTimer() {
    const auto& rush = core::RowOf(Economy::Get().rushes, WorldManager::Today());
    constexpr float span = 259.2f;  // seconds in which so many come
    customerSpawnTime = span / float(Random::Int(rush.from, rush.end));
}

/// Each advertisement brings them 5 per cent faster.
float CustomerSpawnerShop::GetRandomSpawnTime() const {
    return customerSpawnTime - customerSpawnTime * 0.05f * float(AdsCount);
}

Transform& CustomerSpawnerShop::GetSpawnPoint() {
    constexpr int noon = 12, morningPoints = 5;
    const WorldManager* clock = WorldManager::Instance();
    if (clock && clock->M_Time.Hour < noon)
        return *spawnPoints.at(spawnPointIndex = std::size_t(Random::Int(0, morningPoints)));
    return *spawnPoints.at(spawnPointIndex++ % spawnPoints.size());
}

bool CustomerSpawnerShop::TrySpawnNewCustomer(int buyModelCount) {
    Transform& point = GetSpawnPoint();
    if (!LinnetController::Instance()->GetShelfRandom(point).area) return false;
    SceneObject& body = Instantiate(*Random::Pick(customerPrefabs), point.Position(), point.Rotation());
    auto& customer = body.Need<CustomerShop>();
    business::LinnetReports::AddTotalCustomerCount();
    std::erase_if(spawnedCustomerList, [](const auto& known) { return !known; });
    spawnedCustomerList.emplace_back(&customer);
    if (buyModelCount != 0) SetCustomerBuyModelList(customer, buyModelCount);
    customer.Setup(point, *this);
    NameAfterViewer(customer);
    return true;
}

void CustomerSpawnerShop::SetCustomerBuyModelList(CustomerShop& customer, int buyModelCount) const {
    if (buyModelCount < 0) buyModelCount = GetCustomerBuyProductCount();
    Display display(*LinnetController::Instance());
    std::vector<CustomerBuyItemList>& list = customer.BuyModelList;
    for (int i = 0; i < buyModelCount; ++i) {
        ProductData* product = display.SelecteRandomProductFromList();
        if (!product) continue;
        auto known =
            std::find_if(list.begin(), list.end(), [&](const auto& item) { return item.productData == product; });
        if (known == list.end()) known = list.insert(known, {product, 0});
        ++known->buyCount;
    }
}

/// Whoever is called before the shop opens waits for that.
Routine CustomerSpawnerShop::SpawnCrowd() {
    const auto isOpen = [] {
        const LinnetController* shop = LinnetController::Instance();
        return shop && shop->marketOpenStatus != shopfloor::MarketOpenStatus::Close;
    };
    co_await Until(isOpen);
    for (int i = 0; i < 50; ++i) {
        for (int frame = 0; frame < 5; ++frame) co_await NextFrame{};
        TrySpawnNewCustomer(i < 20 ? -1 : i < 40 ? 1 : 0);  // the last ten only have a look
    }
}

bool CustomerSpawnerShop::HasAnyCustomersInTheShop() const {
    const auto& tables = LinnetController::Instance()->raceTablesList;
    return std::ranges::any_of(tables, [](const auto& table) { return table && table->IsTableFull(); }) ||
           std::ranges::any_of(spawnedCustomerList, [](const auto& customer) {
               return customer && customer->MoveShelfCompleted && customer->customerCart.GetTotalProductCount() > 0;
           });
}

void CustomerSpawnerShop::DestroySpawnedCustomers() {
    for (const auto& table : std::vector(LinnetController::Instance()->raceTablesList)) {
        if (!table) continue;
        table->raceController->StopRace();
        table->SetComingCustomerCount(0);
    }
    for (const Ref<CustomerShop>& customer : std::exchange(spawnedCustomerList, {}))
        if (customer) customer->DayEnd_DestroyCustomer();
}

}  // namespace customers
