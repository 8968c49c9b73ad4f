#pragma once

#include "core/Singletons.h"
#include "engine/data/Template.h"

#include <deque>
#include <map>

namespace core {

/// Keeps things that come and go often, such as chips on a table, instead of making them anew. What waits here is
/// switched off and isn't saved.
///
///     SceneObject& box = ObjectPoolManager::Instance()->GetItem(*boxPrefab, 5, 5, true);
///     box.GetTransform().SetPosition(place);
///     box.SetActive(true);
///     ...
///     ObjectPoolManager::Instance()->SendPool(box);
class ObjectPoolManager : public wyrmgate::Singleton<ObjectPoolManager> {
public:
    void CreatePool(const engine::Template& pattern, int spawnCount);
    /// The copy that has waited longest, still switched off. When fewer than `minCount` wait, `spawnCount` more are
    /// made first. `registerSaveable`: from now on it is saved, if it can be.
    engine::SceneObject& GetItem(const engine::Template& pattern, int minCount, int spawnCount, bool registerSaveable);
    /// Back to its pool. What comes from none is destroyed.
    void SendPool(engine::SceneObject& item);

private:
    using Pool = std::deque<engine::Ref<engine::SceneObject>>;  // the longest waiting first
    void SpawnObjects(Pool& pool, const engine::Template& pattern, int spawnCount);

    std::map<std::string, Pool> pools;  // by the template's id

    BOOST_DESCRIBE_CLASS(ObjectPoolManager, (engine::Component), (), (), ())
};

}  // namespace core
