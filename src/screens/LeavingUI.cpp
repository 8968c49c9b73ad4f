#include "screens/LeavingUI.h"

#include "core/saves/LevelManager.h"
#include "engine/data/describe.h"
#include "engine/graphics/Window.h"
#include "engine/sound/Mixer.h"
#include "engine/text/Texts.h"
#include "engine/time/Time.h"
#include "screens/GameManager.h"
#include "screens/SaveSlotsManager.h"
#include "ui/GameSaveInfoUI.h"
#include "ui/PoppupManager.h"
#include "workshop/CustomizationManager.h"

namespace screens {

using core::LevelManager;
using engine::Texts;
using engine::Time;

REGISTER_COMPONENT(LeavingUI)

void LeavingUI::WhenCreated() {
    instance = this;
    LevelManager::onGameLoaded.AddWhileEnabled(this, [this] { safeUntil = Time::now; });
    LevelManager::onGameSaveStart.AddWhileEnabled(this, [this] { savingFrom = Time::now; });
    LevelManager::onGameSaved.AddWhileEnabled(this, [this] { safeUntil = savingFrom; });
    // Without its file, nothing of this game is safe any more.
    SaveSlotsManager::OnClearSaveFilesEvent.AddWhileEnabled(this, [this] {
        if (!core::SaveLoadManager::SaveFileExists(LevelManager::Instance()->CurrentSaveId())) safeUntil = -1e9;
    });
    engine::Window::closeWanted.AddWhileEnabled(this, [] { ToDesktop(); });
}

bool LeavingUI::HasSomethingToLose() const {
    constexpr double nothingYet = 3;  // seconds of play
    const LevelManager& director = *LevelManager::Instance();
    const auto* painting = workshop::CustomizationManager::Instance();
    const bool hasStrokes = painting && painting->HasStrokesSince(safeUntil);
    return !director.IsLoading() && GameManager::InGame() && (hasStrokes || Time::now - safeUntil > nothingYet);
}

void LeavingUI::ToMenu() {
    Leave([] {
        engine::Mixer::PauseAll(false);
        LevelManager::Instance()->QuitToMenu();
    });
}

void LeavingUI::ToDesktop() {
    Leave([] { LevelManager::Instance()->Quit(); });
}

void LeavingUI::Leave(std::function<void()> go) {
    LeavingUI& self = *instance;
    if (!self.HasSomethingToLose()) return go();
    ui::PoppupManager& question = *ui::PoppupManager::Instance();
    if (self.asks && question.IsOpen()) return;
    question.NoButtonClick();  // to whatever was asked before
    self.asks = true;
    const auto answered = [](std::function<void()> then) {
        return [then = std::move(then)] {
            instance->asks = false;
            if (then) then();
        };
    };
    ui::PoppupManager::OpenPopup(Texts::Get("Saves", "leaveText"), Texts::Get("Saves", "leaveTitle"),
                                 Texts::Get("Saves", "saveAndLeave"), Texts::Get("Saves", "stay"), true)
        ->AddAnswer(Texts::Get("Saves", "leaveUnsaved"), answered(go))
        ->OnClickYesButton(answered([go] { instance->StartRoutine(instance->SaveAndGo(go)); }))
        ->OnClickNoButton(answered({}));
}

/// Stays where the game can't be saved; the player has been told.
engine::Routine LeavingUI::SaveAndGo(std::function<void()> go) {
    LevelManager& director = *LevelManager::Instance();
    const auto isSaving = [&director] { return director.IsSaving(); };
    co_await engine::While{isSaving};  // the game does so by itself every two hours
    if (auto* painting = workshop::CustomizationManager::Instance()) painting->KeepLastStrokes();
    ui::GameSaveInfoUI::tellsFailure = true;
    director.SaveGame();
    co_await engine::While{isSaving};
    if (safeUntil >= savingFrom) go();
}

}  // namespace screens
