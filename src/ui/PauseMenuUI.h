#pragma once

#include "ui/PlayerUIBehaviour.h"

namespace engine {
class InputAction;
}

namespace ui {

class PanelUI;
class SaveSlotsManager;
class SettingsUI;

/// The menu that stops the game: time, sounds and the player stand still until it closes.
class PauseMenuUI : public PlayerUIBehaviour {
public:
    void TogglePauseMenu();
    void OpenSaveSlots();
    void OpenSettings();
    void StuckTeleportButtonClick();
    void QuitToMenu();
    void Quit();
    bool IsActive() const { return m_IsActive; }

protected:
    void WhenEnabled() override;
    void WhenDisabled() override;

private:
    engine::Ref<engine::InputAction> m_PauseInput;
    engine::Ref<PanelUI> m_Panel, m_Scrim;
    engine::Ref<SaveSlotsManager> m_SaveSlots;
    engine::Ref<SettingsUI> m_Settings;
    bool m_IsActive = false;
    double m_PanelToggleTimer = 0;  // real time before which it doesn't toggle again

    BOOST_DESCRIBE_CLASS(PauseMenuUI, (PlayerUIBehaviour),
                         (TogglePauseMenu, OpenSaveSlots, OpenSettings, StuckTeleportButtonClick, QuitToMenu, Quit), (),
                         (m_PauseInput, m_Panel, m_Scrim, m_SaveSlots, m_Settings))
};

}  // namespace ui
