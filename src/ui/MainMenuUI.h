#pragma once

#include "engine/ui/Button.h"
#include "ui/SaveSlotsManager.h"

namespace ui {

/// The screen with which the game begins.
class MainMenuUI : public engine::Component {
public:
    void ContinueButtonClick();  // the game that was saved last
    /// In the first free slot; when none is free, only after the player agrees to lose one.
    void StartGame();
    void LoadGame();
    void QuitGame();

protected:
    void WhenStarted() override;
    void WhenDestroyed() override;

private:
    void LoadContinueButton();

    engine::Ref<engine::Button> continueButton, startButton, loadButton;
    engine::Ref<SaveSlotsManager> saveSlots;

    BOOST_DESCRIBE_CLASS(MainMenuUI, (engine::Component), (ContinueButtonClick, StartGame, LoadGame, QuitGame), (),
                         (continueButton, startButton, loadButton, saveSlots))
};

}  // namespace ui
