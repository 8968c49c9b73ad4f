#include "ui/GameSaveInfoUI.h"

#include "core/saves/LevelManager.h"
#include "engine/data/describe.h"
#include "engine/object/Transform.h"
#include "engine/storage/KeyValues.h"
#include "engine/text/Texts.h"
#include "engine/ui/PanelMotion.h"
#include "ui/MessageDisplayerUI.h"
#include "ui/PoppupManager.h"

namespace ui {

REGISTER_COMPONENT(GameSaveInfoUI)

namespace {

void Tell(const char* fault) {
    ui::MessageDisplayerUI::ShowMessage_Center(engine::Texts::Get("Saves", fault), true,
                                               ui::MessageDisplayerColorType::Red, false);
}

}  // namespace

void GameSaveInfoUI::WhenEnabled() {
    core::LevelManager::onGameSaveStart.Add(this, &GameSaveInfoUI::SaveStart);
    core::LevelManager::onGameSaved.Add(this, &GameSaveInfoUI::SaveEnd);
    core::LevelManager::onGameSaveFailed.Add(this, &GameSaveInfoUI::SaveEnd);
    core::LevelManager::onGameSaveFailed.Add(this, [] { Tell("notSaved"); });
    core::LevelManager::onGameUnreadable.Add(this, [] { Tell("unreadable"); });
    core::LevelManager::onGamePartlyRead.Add(this, [] { Tell("partlyRead"); });
}

void GameSaveInfoUI::WhenDisabled() {
    for (auto* event :
         {&core::LevelManager::onGameSaveStart, &core::LevelManager::onGameSaved, &core::LevelManager::onGameSaveFailed,
          &core::LevelManager::onGameUnreadable, &core::LevelManager::onGamePartlyRead})
        event->RemoveAll(this);
}

/// Questions, as messages would be gone before the loading screen is.
void GameSaveInfoUI::EachFrame() {
    using enum engine::KeyValues::Trouble;
    const auto* questions = PoppupManager::Instance();
    if (!questions || questions->IsOpen()) return;
    const auto trouble = engine::KeyValues::TakeTrouble();
    if (trouble == None) return;
    const std::string entry = trouble == Damaged ? "settingsDamaged" : "settingsNotStored";
    PoppupManager::OpenPopup(engine::Texts::Get("Saves", entry), engine::Texts::Get("Saves", entry + "Title"), "", "",
                             false);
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

}  // namespace ui
