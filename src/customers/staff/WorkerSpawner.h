#pragma once

#include "core/catalogue/WorkerData.h"
#include "customers/staff/WorkerController.h"

#include <map>

namespace customers {

/// Brings those who are hired into the shop: on foot, from wherever one comes into town. They stay day and night until
/// they are dismissed, and come anew with each loaded game.
class WorkerSpawner : public engine::Component {
protected:
    void WhenCreated() override;

private:
    void Enter(const core::WorkerData* worker);
    void Leave(const core::WorkerData* worker);
    void EnterAll();

    std::vector<engine::Ref<engine::Transform>> spawnPoints;
    std::map<std::string, engine::Ref<WorkerController>> spawnedWorkerList;  // by their id

    BOOST_DESCRIBE_CLASS(WorkerSpawner, (engine::Component), (), (), (spawnPoints))
};

}  // namespace customers
