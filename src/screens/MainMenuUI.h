#pragma once

#include "engine/time/Routine.h"
#include "engine/ui/Button.h"
#include "screens/SaveSlotsManager.h"
#include "ui/SettingsUI.h"

namespace screens {

/// The screen with which the game begins.
class MainMenuUI : public engine::Component {
public:
    void ContinueButtonClick();  // the game that was played last
    /// In the first free slot; when none is free, only after the player agrees to lose one.
    void StartGame();
    void LoadGame();
    void OpenedSettingsMenu();
    void QuitGame();
    void LoadContinueButton();  // shows what there is to continue and to load

protected:
    void WhenStarted() override;
    void WhenDestroyed() override;

private:
    engine::Routine BeginGame();
    void TurnView();

    engine::Ref<engine::Button> continueButton, startButton, loadButton;
    engine::Ref<SaveSlotsManager> saveSlots;
    engine::Ref<ui::SettingsUI> settings;
    engine::Ref<engine::Transform> view;        // of the street behind the menu
    engine::Vec3 viewPosition{0}, viewTurn{0};  // in languages that are read from the left
    engine::Ref<engine::Transform> cars;        // they stand where one sees them whole
    bool isTurned = false;
    float m_LoadDelay = 0.2f;  // seconds until the screen is covered and a new game is loaded
    engine::RoutineRef beginning;

    BOOST_DESCRIBE_CLASS(MainMenuUI, (engine::Component),
                         (ContinueButtonClick, StartGame, LoadGame, OpenedSettingsMenu, QuitGame, LoadContinueButton),
                         (), (continueButton, startButton, loadButton, saveSlots, settings, view, cars, m_LoadDelay))
};

}  // namespace screens
