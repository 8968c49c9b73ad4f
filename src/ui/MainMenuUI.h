#pragma once

#include "engine/ui/Button.h"

namespace ui {

/// The screen with which the game begins.
class MainMenuUI : public engine::Component {
public:
    void ContinueButtonClick();  // the game that was saved last
    void StartGame();
    void QuitGame();

protected:
    void WhenStarted() override;

private:
    engine::Ref<engine::Button> continueButton, startButton;

    BOOST_DESCRIBE_CLASS(MainMenuUI, (engine::Component), (ContinueButtonClick, StartGame, QuitGame), (),
                         (continueButton, startButton))
};

}  // namespace ui
