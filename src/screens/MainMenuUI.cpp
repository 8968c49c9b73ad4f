#include "screens/MainMenuUI.h"

#include "core/GAFerrow.h"
#include "core/input/FerrowCursorControl.h"
#include "core/saves/LevelManager.h"
#include "engine/data/describe.h"
#include "engine/text/Texts.h"
#include "engine/ui/Interface.h"
#include "ui/FadeScreenUI.h"
#include "ui/PoppupManager.h"

namespace screens {

REGISTER_COMPONENT(MainMenuUI)

using core::LevelManager;
using core::SaveLoadManager;

void MainMenuUI::WhenStarted() {
    core::FerrowCursorControl::SetCursorActive(true);
    SaveSlotsManager::OnClearSaveFilesEvent.Add(this, &MainMenuUI::LoadContinueButton);
    LoadContinueButton();
    viewPosition = view->LocalPosition();
    viewTurn = view->LocalEulerAngles();
    engine::Texts::languageChanged.Add(this, &MainMenuUI::TurnView);
    TurnView();
}
void MainMenuUI::WhenDestroyed() {
    SaveSlotsManager::OnClearSaveFilesEvent.RemoveAll(this);
    engine::Texts::languageChanged.RemoveAll(this);
}

/// The shop stands beside the buttons, whichever side they are on.
void MainMenuUI::TurnView() {
    const float side = engine::Interface::RightToLeft() ? -1.0f : 1.0f;
    view->SetLocalPosition({viewPosition.x * side, viewPosition.y, viewPosition.z});
    view->SetLocalEulerAngles({viewTurn.x, viewTurn.y * side, 0});
    if (const bool now = side < 0; std::exchange(isTurned, now) == now) return;
    for (int i = 0; i < cars->ChildCount(); ++i) {
        engine::Transform& car = *cars->Child(i);
        car.SetLocalPosition(car.LocalPosition() * engine::Vec3(-1, 1, 1));
    }
}

void MainMenuUI::LoadContinueButton() {
    const bool canContinue = SaveLoadManager::HasSave(SaveLoadManager::LastSaveID());
    continueButton->Object().SetActive(canContinue);
    loadButton->Object().SetActive(SaveLoadManager::HasAnySaveInFullVersion());
    startButton->SetLacquer(canContinue ? "milk" : "sun");  // one yellow button says what to press
}

void MainMenuUI::LoadGame() { saveSlots->Open(SaveSlotsManager::Mode::LoadSlots); }

void MainMenuUI::StartGame() {
    if (beginning.IsRunning() || LevelManager::Instance()->IsLoading()) return;  // clicked twice
    const auto start = [this] { beginning = StartRoutine(BeginGame()); };
    if (!SaveLoadManager::SaveFileExists(SaveLoadManager::GetEmptySaveSlot())) return start();
    ui::PoppupManager::OpenPopup(
        engine::Texts::Get("MainMenu", "slotsTaken"), engine::Texts::Get("MainMenu", "newGame"),
        engine::Texts::Get("MainMenu", "replaceSave"), engine::Texts::Get("General1", "Keep"), true)
        ->OnClickYesButton(start);
}

engine::Routine MainMenuUI::BeginGame() {
    LevelManager& director = *LevelManager::Instance();
    director.SetRandomText();
    if (auto* cover = ui::FadeScreenUI::Instance()) cover->Fade(true, 0, 4, ui::FadeScreenUI::ShowLoading);
    co_await engine::Seconds{m_LoadDelay};
    director.LoadScene("shop");
    core::GAFerrow::SendEvent("NewGame");
}

void MainMenuUI::ContinueButtonClick() { LevelManager::Instance()->LoadGame(SaveLoadManager::LastSaveID()); }
void MainMenuUI::OpenedSettingsMenu() {
    settings->Open();
    core::GAFerrow::SendEvent("OpenSettingsMenu");
}
void MainMenuUI::QuitGame() { LevelManager::Instance()->Quit(); }

}  // namespace screens
