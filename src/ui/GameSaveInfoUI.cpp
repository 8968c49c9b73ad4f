#include "ui/GameSaveInfoUI.h"

#include "core/saves/LevelManager.h"
#include "engine/data/describe.h"
#include "engine/object/Transform.h"
#include "engine/sound/Sound.h"
#include "engine/storage/KeyValues.h"
#include "engine/text/Texts.h"
#include "engine/ui/PanelMotion.h"
#include "ui/InfoBoxUI.h"
#include "ui/PoppupManager.h"

namespace ui {

REGISTER_COMPONENT(GameSaveInfoUI)

void GameSaveInfoUI::WhenCreated() {
    using core::LevelManager;
    LevelManager::onGameSaveStart.AddWhileEnabled(this, &GameSaveInfoUI::SaveStart);
    LevelManager::onGameSaved.AddWhileEnabled(this, &GameSaveInfoUI::SaveEnd);
    LevelManager::onGameSaveFailed.AddWhileEnabled(this, &GameSaveInfoUI::SaveEnd);
    LevelManager::onGameSaved.AddWhileEnabled(this, [] { tellsFailure = true; });
    LevelManager::onGameSaveFailed.AddWhileEnabled(this, [this] {
        if (std::exchange(tellsFailure, false)) Tell("notSaved");
    });
    LevelManager::onGameUnreadable.AddWhileEnabled(this, [this] { Tell("unreadableTold"); });
    LevelManager::onGamePartlyRead.AddWhileEnabled(this, [this] { Tell("partlyRead"); });
}

void GameSaveInfoUI::Tell(const char* fault) {
    engine::Sound::Play("ui/warning");
    InfoBoxUI::Instance()->OpenInfoBoxUI(
        engine::Texts::Get("Saves", fault, {{"folder", core::SaveLoadManager::GetSavePath().parent_path().string()}}));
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
