/*
 * Gives hired workers a body and takes it away again, driven by the events of WorkersManager and
 * by the end of loading. The map leads from the id of a worker to his body, so that a dismissal
 * finds the right one.
 */
#include "customers/staff/WorkerSpawner.h"

#include "core/catalogue/ContainerManager.h"
#include "core/saves/LevelManager.h"
#include "customers/staff/WorkersManager.h"
#include "engine/data/describe.h"
#include "engine/time/Random.h"

namespace customers {

using namespace engine;

REGISTER_COMPONENT(WorkerSpawner)

void WorkerSpawner::WhenCreated() {
    WorkersManager::OnWorkerHire.AddWhileEnabled(this, &WorkerSpawner::Enter);
    WorkersManager::OnWorkerDismissal.AddWhileEnabled(this, &WorkerSpawner::Leave);
    core::LevelManager::onGameLoaded.AddWhileEnabled(this, &WorkerSpawner::EnterAll);
}

void WorkerSpawner::Enter(const core::WorkerData* worker) {
    const Transform& entrance = *Random::Pick(spawnPoints);
    SceneObject& body = Instantiate(*worker->workerPrefab, entrance.Position(), entrance.Rotation());
    auto& controller = body.Need<WorkerController>();
    controller.workerName->SetName(worker->name);
    spawnedWorkerList[worker->specialId] = &controller;
}

void WorkerSpawner::Leave(const core::WorkerData* worker) {
    // The entry is emptied before the body goes, so it doesn't point to something destroyed. An id
    // without a body gives null here, and nothing happens.
    const Ref<WorkerController> body = std::exchange(spawnedWorkerList[worker->specialId], nullptr);
    if (!body) return;
    body->carryController->StopCarry();  // the box stays
    World::Get().DestroyNow(&body->Object());
}

void WorkerSpawner::EnterAll() {
    const auto* catalogue = core::ContainerManager::Instance();
    const auto* manager = WorkersManager::Instance();
    if (!catalogue || !manager) return;
    // Enter needs the full data of a worker, but the save holds just ids, so the catalogue is
    // searched for those who are hired. An id that it lacks brings nobody.
    for (const auto& workers : {catalogue->baseAisleWorkerData, catalogue->baseStorageWorkerData})
        for (const auto& worker : workers->allWorkerDataList)
            if (manager->workersSaveDataHolder.HasWorker(worker->workerData.specialId)) Enter(&worker->workerData);
}

}  // namespace customers
