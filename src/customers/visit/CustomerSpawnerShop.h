#pragma once

#include "core/catalogue/ProductData.h"
#include "engine/object/object.h"
#include "engine/time/Routine.h"

namespace customers {

class CustomerShop;

/// Brings customers into town while the shop is open: more of them with every day that the shop exists, and with every
/// advertisement on the billboards. They come and go where nobody sees it.
class CustomerSpawnerShop : public engine::Component {
public:
    int AdsCount = 0;  // billboards that advertise the shop

    const std::vector<engine::Ref<CustomerShop>>& SpawnedCustomerList() const { return spawnedCustomerList; }
    /// Where nobody sees people come into town and leave it; the first five serve the morning.
    const std::vector<engine::Ref<engine::Transform>>& SpawnPoints() const { return spawnPoints; }
    /// Whether somebody would leave goods behind if the day ended now.
    bool HasAnyCustomersInTheShop() const;

    /// False when there is nothing to walk to. `buyModelCount`: how many things the customer would like, -1 for as many
    /// as usual on such a day.
    bool TrySpawnNewCustomer(int buyModelCount);
    /// A crowd of 50.
    void CustomerSpawnTwitch() { StartRoutine(SpawnCrowd()); }

protected:
    void WhenCreated() override;
    void WhenEnabled() override;
    void WhenStarted() override { SetCustomerSpawnTimer(); }
    void EachFrame() override;

private:
    void OnNextDayStarting();
    void DestroySpawnedCustomers();
    void SetCustomerSpawnTimer();
    float GetRandomSpawnTime() const;
    engine::Transform& GetSpawnPoint();
    void SetCustomerBuyModelList(CustomerShop& customer, int buyModelCount) const;
    engine::Routine SpawnCrowd();

    std::vector<engine::Ref<engine::Template>> customerPrefabs;
    std::vector<engine::Ref<engine::Transform>> spawnPoints;
    std::size_t spawnPointIndex = 0;
    float customerSpawnTime = 0;  // seconds between two customers today
    float spawnTime = 2;          // seconds until the next one,
    float time = 0;               // and how many of them have passed
    std::vector<engine::Ref<CustomerShop>> spawnedCustomerList;

    BOOST_DESCRIBE_CLASS(CustomerSpawnerShop, (engine::Component), (TrySpawnNewCustomer, CustomerSpawnTwitch), (),
                         (customerPrefabs, spawnPoints))
};

}  // namespace customers
