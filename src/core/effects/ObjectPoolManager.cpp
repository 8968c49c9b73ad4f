/*
 * Hands out switched-off copies of templates and takes them back, with one queue for each template
 * id. SpawnObjects marks each copy with that id through PoolableObject::Init, and SendPool reads
 * the mark to find the queue again. Copies are taken off the list of things to save before they
 * wait; GetItem registers them again on request, and the caller switches them on.
 */
#include "core/effects/ObjectPoolManager.h"

#include "core/effects/PoolableObject.h"
#include "core/saves/SaveableObject.h"
#include "core/utility.h"
#include "engine/data/describe.h"

namespace core {

using engine::SceneObject;
using engine::Template;

REGISTER_COMPONENT(PoolableObject)
REGISTER_COMPONENT(ObjectPoolManager)

void PoolableObject::Init(std::string poolId) {
    // The first id stays, since it names the queue to which the object returns.
    if (m_PoolId.empty()) m_PoolId = std::move(poolId);
    else engine::LogError("You are attempting to initialize a poolable object, but it's already initialized!!");
}

void ObjectPoolManager::CreatePool(const Template& pattern, int spawnCount) {
    SpawnObjects(pools[pattern.Id()], pattern, spawnCount);
}

void ObjectPoolManager::SpawnObjects(Pool& pool, const Template& pattern, int spawnCount) {
    for (int i = 0; i < spawnCount; ++i) {
        SceneObject& copy = engine::Instantiate(pattern);
        GetOrAddComponent<PoolableObject>(copy).Init(pattern.Id());
        if (auto* saveable = copy.GetComponent<SaveableObject>()) saveable->UnRegisterSaveable();
        pool.push_back(&copy);
        copy.SetActive(false);
    }
}

SceneObject& ObjectPoolManager::GetItem(const Template& pattern, int minCount, int spawnCount, bool registerSaveable) {
    Pool& pool = pools[pattern.Id()];
    std::erase(pool, nullptr);  // destroyed meanwhile
    // At least one copy is made when none waits, so front() exists. With 4 waiting and both counts
    // at 5, there are 9, and 8 remain afterwards.
    if (static_cast<int>(pool.size()) < std::max(minCount, 1)) SpawnObjects(pool, pattern, std::max(spawnCount, 1));
    SceneObject& item = *pool.front();
    pool.pop_front();
    auto* saveable = item.GetComponent<SaveableObject>();
    if (saveable && registerSaveable) saveable->RegisterSaveable();
    return item;
}

void ObjectPoolManager::SendPool(SceneObject& item) {
    const auto* poolable = item.GetComponent<PoolableObject>();
    const auto pool = poolable ? pools.find(poolable->PoolId()) : pools.end();
    // Sent twice, it would be handed to two users.
    if (pool != pools.end() && std::count(pool->second.begin(), pool->second.end(), &item)) return;

    if (auto* saveable = item.GetComponent<SaveableObject>()) saveable->UnRegisterSaveable();
    // Runs before the check for a pool, so things about to be destroyed are reset too.
    if (auto* resettable = item.GetComponent<IPoolObjectReset>()) resettable->ResetWhenSendingPool();
    if (pool == pools.end()) return engine::Destroy(&item);
    pool->second.push_back(&item);
    item.SetActive(false);
}

}  // namespace core
