#pragma once

#include "engine/object/Component.h"
#include "engine/time/Routine.h"

namespace ui {

/// Shows its first child, which has a PanelMotion, while a game is being saved and two seconds longer. Also tells what
/// went wrong with saving and loading games and settings.
class GameSaveInfoUI : public engine::Component {
public:
    /// Once a failed save was told of, those that the game makes by itself fail in silence until one works again.
    /// Whoever saves because the player wants it sets this first.
    static inline bool tellsFailure = true;

protected:
    void WhenCreated() override;
    void EachFrame() override;

private:
    void Tell(const char* fault);
    void SaveStart();
    void SaveEnd();
    engine::Routine CloseDelay();

    engine::RoutineRef closing;

    BOOST_DESCRIBE_CLASS(GameSaveInfoUI, (engine::Component), (), (), ())
};

}  // namespace ui
