#include "core/saves/GameSaveInfoUI.h"

#include "core/saves/LevelManager.h"
#include "engine/data/describe.h"
#include "engine/object/Transform.h"
#include "engine/ui/PanelMotion.h"

namespace core {

REGISTER_COMPONENT(GameSaveInfoUI)

void GameSaveInfoUI::WhenEnabled() {
    LevelManager::onGameSaveStart.Add(this, &GameSaveInfoUI::SaveStart);
    LevelManager::onGameSaved.Add(this, &GameSaveInfoUI::SaveEnd);
    LevelManager::onGameSaveFailed.Add(this, &GameSaveInfoUI::SaveEnd);
}

void GameSaveInfoUI::WhenDisabled() {
    LevelManager::onGameSaveStart.Remove(this, &GameSaveInfoUI::SaveStart);
    LevelManager::onGameSaved.Remove(this, &GameSaveInfoUI::SaveEnd);
    LevelManager::onGameSaveFailed.Remove(this, &GameSaveInfoUI::SaveEnd);
}

void GameSaveInfoUI::SaveStart() {
    closing.Stop();
    GetTransform().Child(0)->Need<engine::PanelMotion>().Open();
}

void GameSaveInfoUI::SaveEnd() { closing = StartRoutine(CloseDelay()); }

engine::Routine GameSaveInfoUI::CloseDelay() {
    co_await engine::RealSeconds{2};
    GetTransform().Child(0)->Need<engine::PanelMotion>().Close();
}

}  // namespace core
