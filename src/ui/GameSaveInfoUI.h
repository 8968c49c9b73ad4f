#pragma once

#include "engine/object/Component.h"
#include "engine/time/Routine.h"

namespace ui {

/// Shows its first child, which has a PanelMotion, while a game is being saved and two seconds longer. Also tells what
/// went wrong with saving and loading games and settings.
class GameSaveInfoUI : public engine::Component {
protected:
    void WhenEnabled() override;
    void WhenDisabled() override;
    void EachFrame() override;

private:
    void SaveStart();
    void SaveEnd();
    engine::Routine CloseDelay();

    engine::RoutineRef closing;

    BOOST_DESCRIBE_CLASS(GameSaveInfoUI, (engine::Component), (), (), ())
};

}  // namespace ui
