#pragma once

#include "engine/ui/Canvas.h"
#include "player/PlayerUIBehaviour.h"

namespace engine {
class InputAction;
}

namespace ui {
class PanelUI;
class SettingsUI;
}  // namespace ui

namespace screens {

class SaveSlotsManager;

/// The menu that stops the game: time, sounds and the player stand still until it closes.
class PauseMenuUI : public player::PlayerUIBehaviour {
public:
    void TogglePauseMenu();
    void OpenSaveSlots();
    void OpenSettings();
    void StuckTeleportButtonClick();
    void QuitToMenu();
    void Quit();
    bool IsActive() const { return m_IsActive; }

protected:
    void WhenCreated() override;

private:
    /// Meanwhile the top bar lies above the dark: its parts say what they are to who points at them.
    void ShowPanel(bool on);

    engine::Ref<engine::InputAction> m_PauseInput;
    engine::Ref<engine::Canvas> m_TopBar;
    engine::Ref<ui::PanelUI> m_Panel, m_Scrim;
    engine::Ref<engine::SceneObject> m_Links;  // in a corner that settings and saves need for themselves
    engine::Ref<SaveSlotsManager> m_SaveSlots;
    engine::Ref<ui::SettingsUI> m_Settings;
    bool m_IsActive = false;
    double m_PanelToggleTimer = 0;  // real time before which it doesn't toggle again

    BOOST_DESCRIBE_CLASS(PauseMenuUI, (player::PlayerUIBehaviour),
                         (TogglePauseMenu, OpenSaveSlots, OpenSettings, StuckTeleportButtonClick, QuitToMenu, Quit), (),
                         (m_PauseInput, m_TopBar, m_Panel, m_Scrim, m_Links, m_SaveSlots, m_Settings))
};

}  // namespace screens
