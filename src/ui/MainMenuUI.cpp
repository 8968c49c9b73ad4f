/*
 * Arranges the main menu by whether the last save still exists, and hands the clicks to the level
 * manager.
 */
#include "ui/MainMenuUI.h"

#include "core/LevelManager.h"
#include "engine/data/describe.h"
#include "ui/FerrowCursorControl.h"

namespace ui {

REGISTER_COMPONENT(MainMenuUI)

using core::LevelManager;
using core::SaveLoadManager;

void MainMenuUI::WhenStarted() {
    FerrowCursorControl::SetCursorActive(true);
    const bool canContinue = SaveLoadManager::HasSave(SaveLoadManager::LastSaveID());
    // Start loses its own look only when continue is shown; without a save it stays the one that
    // stands out.
    continueButton->Object().SetActive(canContinue);
    if (canContinue) startButton->SetLacquer("milk");  // one yellow button says what to press
}

void MainMenuUI::ContinueButtonClick() { LevelManager::Instance()->LoadGame(SaveLoadManager::LastSaveID()); }
void MainMenuUI::StartGame() { LevelManager::Instance()->LoadScene("shop"); }
void MainMenuUI::QuitGame() { LevelManager::Instance()->Quit(); }

}  // namespace ui
