#pragma once

#include "core/Singletons.h"
#include "core/effects/PoolableObject.h"
#include "engine/data/Template.h"

#include <limits>
#include <map>

namespace core {

/// For many short-lived things of one kind, such as dust under steps: when all are in use, the one that was taken first
/// is taken away from where it is. They can return by themselves.
///
///     pools.CreatePool(*dust, 4, 16, "dust", 3);
///     pools.GetObject("dust", place, turn);  // back after three seconds
class PoolingManager : public wyrmgate::Singleton<PoolingManager> {
public:
    static constexpr float never = std::numeric_limits<float>::infinity();
    static constexpr int largestPool = 100;

    /// Keeps copies of `original`, which isn't needed any longer then, below `parent` or this manager: `minSize` from
    /// the start, more when they are needed. Does nothing when there is such a pool already.
    void CreatePool(const engine::SceneObject& original, int minSize, int maxSize, const std::string& poolId,
                    float autoReleaseDelay = never, engine::Transform* parent = nullptr);

    /// Switched on in its place. Null when there is no such pool.
    PoolableObject* GetObject(const std::string& poolId, engine::Vec3 position, engine::Quat rotation,
                              engine::Transform* parent = nullptr);
    /// The same from a pool that is made when it is first needed.
    PoolableObject* GetObject(const engine::Template& pattern, engine::Vec3 position, engine::Quat rotation,
                              engine::Transform* parent = nullptr, int minCount = 10, int maxCount = 30);

    /// Back to its pool. False when it isn't in use.
    bool ReleaseObject(PoolableObject& object);
    /// The same after some seconds of game time, unless it is released or used anew before.
    void QueueObjectRelease(PoolableObject& object, float delay);
    /// Whoever has it keeps it. False when it belongs to no pool.
    bool RemoveFromPool(PoolableObject& object);

protected:
    void EachFrame() override;

private:
    using Objects = std::vector<engine::Ref<PoolableObject>>;
    struct ObjectPool {
        engine::Ref<engine::SceneObject> original;  // never runs
        engine::Ref<engine::Transform> parent;
        Objects available, inUse;  // the oldest first
        int maxSize = 0;
        float autoReleaseDelay = never;
    };
    PoolableObject& Make(const std::string& poolId, const ObjectPool& pool);
    ObjectPool* PoolOf(const PoolableObject& object);
    void CancelRelease(const PoolableObject& object);

    std::map<std::string, ObjectPool> m_Pools;
    std::multimap<double, engine::Ref<PoolableObject>> m_ObjectsToRelease;  // by game time

    BOOST_DESCRIBE_CLASS(PoolingManager, (engine::Component), (), (), ())
};

}  // namespace core
