#include "core/saves/SaveableItemSpawner.h"

#include "core/saves/LevelManager.h"
#include "engine/data/describe.h"

namespace core {

REGISTER_COMPONENT(SaveableItemSpawner)

void SaveableItemSpawner::WhenEnabled() { LevelManager::onGameLoaded.Add(this, &SaveableItemSpawner::Spawn); }
void SaveableItemSpawner::WhenDisabled() { LevelManager::onGameLoaded.Remove(this, &SaveableItemSpawner::Spawn); }

void SaveableItemSpawner::Spawn() {
    if (std::exchange(instantiatedOneTime, true)) return;
    engine::Instantiate(*prefab, GetTransform().Position(), GetTransform().Rotation());
}

}  // namespace core
