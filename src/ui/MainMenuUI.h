#pragma once

#include "engine/ui/Button.h"
#include "ui/SaveSlotsManager.h"
#include "ui/SettingsUI.h"

namespace ui {

/// The screen with which the game begins.
class MainMenuUI : public engine::Component {
public:
    void ContinueButtonClick();  // the game that was saved last
    /// In the first free slot; when none is free, only after the player agrees to lose one.
    void StartGame();
    void LoadGame();
    void OpenedSettingsMenu();
    void QuitGame();

protected:
    void WhenStarted() override;
    void WhenDestroyed() override;

private:
    void LoadContinueButton();

    engine::Ref<engine::Button> continueButton, startButton, loadButton;
    engine::Ref<SaveSlotsManager> saveSlots;
    engine::Ref<SettingsUI> settings;

    BOOST_DESCRIBE_CLASS(MainMenuUI, (engine::Component),
                         (ContinueButtonClick, StartGame, LoadGame, OpenedSettingsMenu, QuitGame), (),
                         (continueButton, startButton, loadButton, saveSlots, settings))
};

}  // namespace ui
