#pragma once

#include "engine/object/Component.h"

namespace ui {

/// The screen with which the game begins.
class MainMenuUI : public engine::Component {
public:
    void StartGame();
    void QuitGame();

protected:
    void WhenStarted() override;

private:
    bool leaving = false;

    BOOST_DESCRIBE_CLASS(MainMenuUI, (engine::Component), (StartGame, QuitGame), (), ())
};

}  // namespace ui
