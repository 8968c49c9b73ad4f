#pragma once

#include "engine/time/Routine.h"

namespace engine {
class Camera;
class Graphic;
class Template;
}  // namespace engine
namespace player {
class KeyboardUI;
}

namespace screens {

class CrosshairManagerUI;
class PauseMenuUI;
class PlayerTopInfoUI;

/// Where the other parts of the game find the screens that lie over the play view. None in the main menu.
class PlayerUIManager : public engine::Component {
public:
    static PlayerUIManager* Instance() { return instance; }

    engine::Ref<PlayerTopInfoUI> playerTopInfoUI;
    engine::Ref<CrosshairManagerUI> crossHairManagerUI;
    engine::Ref<PauseMenuUI> pauseMenuUI;
    engine::Ref<player::KeyboardUI> keyboardUI;

    /// What lies behind a box that is being opened, and behind a car that is looked at closely.
    engine::Ref<engine::Graphic> hypervaneBoxBg, hypervaneInspectorBg;
    engine::Ref<engine::Camera> boxCamera;  // that looks at the box; none: the player's view

    /// After `delayTime` they fade to `targetAlpha`, before the camera that looks on. With 0 they stay, unseen.
    ///
    ///     StartRoutine(PlayerUIManager::Instance()->SetHypervaneBoxBgAlpha(0.1f, 0.95f, 0.25f));
    engine::Routine SetHypervaneBoxBgAlpha(float delayTime, float targetAlpha, float duration);
    engine::Routine SetHypervaneInspectorBgAlpha(float delayTime, float targetAlpha, float duration,
                                                 engine::Ref<engine::Graphic> targetImage,
                                                 engine::Ref<engine::Camera> targetCamera);

    /// The top bar by itself, or with the crosshair.
    void TopInfoUiOpenOrClose(bool open);
    void TopInfoUiOpenOrClose(bool open, bool showCrosshair);

protected:
    void WhenCreated() override;

private:
    static inline engine::Ref<PlayerUIManager> instance;
    engine::Ref<engine::Template> backdrop;

    BOOST_DESCRIBE_CLASS(PlayerUIManager, (engine::Component),
                         (playerTopInfoUI, crossHairManagerUI, pauseMenuUI, keyboardUI), (), (backdrop))
};

}  // namespace screens
