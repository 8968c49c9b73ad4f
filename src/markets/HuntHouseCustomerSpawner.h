#pragma once

#include "engine/data/Template.h"

namespace markets {

class HuntHouseCustomer;
class HuntHouseManager;

/// Brings people into town who want the same toy cars as the player. They come from where the shop's customers do.
class HuntHouseCustomerSpawner : public engine::Component {
public:
    /// Three to five.
    void SpawnVisitors(HuntHouseManager& house);

protected:
    void WhenCreated() override;

private:
    void SendHome();

    std::vector<engine::Ref<engine::Template>> aiPrefab;
    std::vector<engine::Ref<HuntHouseCustomer>> spawnedAiList;

    BOOST_DESCRIBE_CLASS(HuntHouseCustomerSpawner, (engine::Component), (), (), (aiPrefab))
};

}  // namespace markets
