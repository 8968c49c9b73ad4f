#include "screens/PauseMenuUI.h"

#include "core/EventManager.h"
#include "core/input/OpenScreens.h"
#include "core/saves/LevelManager.h"
#include "engine/data/describe.h"
#include "engine/input/InputAction.h"
#include "engine/sound/Mixer.h"
#include "engine/time/Time.h"
#include "player/KeyboardUI.h"
#include "player/PlayerPauseHandler.h"
#include "screens/LeavingUI.h"
#include "screens/SaveSlotsManager.h"
#include "ui/FadeScreenUI.h"
#include "ui/LateClicks.h"
#include "ui/PanelUI.h"
#include "ui/SettingsUI.h"

namespace screens {

using namespace engine;

REGISTER_COMPONENT(PauseMenuUI)

void PauseMenuUI::WhenCreated() {
    core::EventManager::PauseMenuWanted.AddWhileEnabled(this, &PauseMenuUI::TogglePauseMenu);
    if (m_PauseInput) m_PauseInput->performed.AddWhileEnabled(this, [this](InputAction*) { TogglePauseMenu(); });
    const auto makeRoom = [this](bool open) {
        if (m_IsActive) ShowPanel(!open);
    };
    m_SaveSlots->onToggled.AddWhileEnabled(this, makeRoom);
    m_Settings->onToggled.AddWhileEnabled(this, makeRoom);
}

void PauseMenuUI::OpenSaveSlots() { m_SaveSlots->Open(SaveSlotsManager::Mode::SaveSlots); }
void PauseMenuUI::OpenSettings() { m_Settings->Open(); }

void PauseMenuUI::TogglePauseMenu() {
    const auto* pause = GetModule<player::PlayerPauseHandler>();
    const auto* director = core::LevelManager::Instance();
    if (pause && pause->StopPauseHandler && !m_IsActive) return;
    if (Time::realNow < m_PanelToggleTimer || (director && director->IsLoading()) || ui::FadeScreenUI::fadeActive)
        return;
    m_PanelToggleTimer = Time::realNow + 0.3;
    m_IsActive = !m_IsActive;
    if (m_IsActive)
        core::OpenScreens::Open(this, {.timeScale = 0.0f, .freeze = true, .back = [this] { TogglePauseMenu(); }});
    else core::OpenScreens::Close(this);
    player::KeyboardUI::ShowAll(!m_IsActive);  // no key of theirs works now
    Mixer::PauseAll(m_IsActive);
    m_Scrim->Show(m_IsActive);
    ShowPanel(m_IsActive);
}

void PauseMenuUI::ShowPanel(bool on) {
    m_Panel->Show(on);
    m_Links->SetActive(on);
    m_TopBar->order = on ? std::optional(1) : std::nullopt;
}

void PauseMenuUI::StuckTeleportButtonClick() {
    if (ui::LateClicks::IsOne()) return;  // the answers of "Tell us something" lie right above it
    core::EventManager::StuckTeleportEvent.Raise();
    TogglePauseMenu();
}

void PauseMenuUI::QuitToMenu() { LeavingUI::ToMenu(); }
void PauseMenuUI::Quit() { LeavingUI::ToDesktop(); }

}  // namespace screens
