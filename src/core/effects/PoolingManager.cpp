#include "core/effects/PoolingManager.h"

#include "core/utility.h"
#include "engine/data/describe.h"
#include "engine/time/Time.h"

namespace core {

using engine::SceneObject;
using engine::Time;
using engine::Transform;

REGISTER_COMPONENT(PoolingManager)

void PoolingManager::CreatePool(const SceneObject& original, int minSize, int maxSize, const std::string& poolId,
                                float autoReleaseDelay, Transform* parent) {
    if (m_Pools.contains(poolId)) return;
    minSize = std::clamp(minSize, 1, largestPool);
    ObjectPool& pool = m_Pools[poolId];
    pool.parent = parent ? parent : &GetTransform();
    pool.maxSize = std::clamp(maxSize, minSize, largestPool);
    pool.autoReleaseDelay = autoReleaseDelay;
    {
        const engine::World::Building asleep;
        pool.original = &engine::Instantiate(original, pool.parent);
        pool.original->SetActive(false);
    }
    for (int i = 0; i < minSize; ++i) pool.available.push_back(&Make(poolId, pool));
}

PoolableObject& PoolingManager::Make(const std::string& poolId, const ObjectPool& pool) {
    auto& made = GetOrAddComponent<PoolableObject>(engine::Instantiate(*pool.original, pool.parent));
    made.Init(poolId);
    return made;
}

PoolableObject* PoolingManager::GetObject(const std::string& poolId, engine::Vec3 position, engine::Quat rotation,
                                          Transform* parent) {
    const auto found = m_Pools.find(poolId);
    if (found == m_Pools.end()) return nullptr;
    ObjectPool& pool = found->second;
    std::erase(pool.available, nullptr);  // destroyed meanwhile
    std::erase(pool.inUse, nullptr);

    PoolableObject* object = nullptr;
    if (!pool.available.empty()) {
        object = pool.available.back();
        pool.available.pop_back();
    } else if (static_cast<int>(pool.inUse.size()) < pool.maxSize) {
        object = &Make(poolId, pool);
    } else {
        object = pool.inUse.front();
        pool.inUse.erase(pool.inUse.begin());
        CancelRelease(*object);
    }
    pool.inUse.push_back(object);

    if (parent) object->GetTransform().SetParent(parent);
    object->GetTransform().SetPositionAndRotation(position, rotation);
    object->Object().SetActive(true);
    object->OnUse();
    if (pool.autoReleaseDelay != never) QueueObjectRelease(*object, pool.autoReleaseDelay);
    return object;
}

PoolableObject* PoolingManager::GetObject(const engine::Template& pattern, engine::Vec3 position, engine::Quat rotation,
                                          Transform* parent, int minCount, int maxCount) {
    CreatePool(pattern.Original(), minCount, maxCount, pattern.Id());
    return GetObject(pattern.Id(), position, rotation, parent);
}

PoolingManager::ObjectPool* PoolingManager::PoolOf(const PoolableObject& object) {
    const auto found = m_Pools.find(object.PoolId());
    if (found != m_Pools.end()) return &found->second;
    engine::LogWarning("key not found: ", object.PoolId());
    return nullptr;
}

bool PoolingManager::ReleaseObject(PoolableObject& object) {
    ObjectPool* pool = PoolOf(object);
    if (!pool || !std::erase(pool->inUse, &object)) return false;
    CancelRelease(object);
    pool->available.push_back(&object);
    object.OnReleased();
    object.GetTransform().SetParent(pool->parent);
    object.Object().SetActive(false);
    return true;
}

bool PoolingManager::RemoveFromPool(PoolableObject& object) {
    ObjectPool* pool = PoolOf(object);
    if (!pool) return false;
    CancelRelease(object);
    return std::erase(pool->inUse, &object) + std::erase(pool->available, &object) > 0;
}

void PoolingManager::QueueObjectRelease(PoolableObject& object, float delay) {
    m_ObjectsToRelease.emplace(Time::now + delay, &object);
}

void PoolingManager::CancelRelease(const PoolableObject& object) {
    std::erase_if(m_ObjectsToRelease, [&](const auto& queued) { return queued.second == &object; });
}

/// At most one each frame, for a burst of sparks needn't vanish at once.
void PoolingManager::EachFrame() {
    while (!m_ObjectsToRelease.empty() && Time::now > m_ObjectsToRelease.begin()->first) {
        const engine::Ref<PoolableObject> object = m_ObjectsToRelease.extract(m_ObjectsToRelease.begin()).mapped();
        if (object && ReleaseObject(*object)) return;
    }
}

}  // namespace core
