#include "core/saves/SaveableItemSpawner.h"

#include "core/saves/LevelManager.h"
#include "engine/data/describe.h"

namespace core {

REGISTER_COMPONENT(SaveableItemSpawner)

void SaveableItemSpawner::WhenCreated() {
    LevelManager::onGameLoaded.AddWhileEnabled(this, &SaveableItemSpawner::Spawn);
}

void SaveableItemSpawner::Spawn() {
    if (std::exchange(instantiatedOneTime, true)) return;
    engine::Instantiate(*prefab, GetTransform().Position(), GetTransform().Rotation());
}

}  // namespace core
