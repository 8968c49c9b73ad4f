/*
 * Covers the time between death and return. Show claims the screen, starts the countdown and
 * darkens picture and sound together; Respawn undoes all of that and restores the health, which is
 * what really revives the character.
 */
#include "survival/body/DeathUI.h"

#include "core/input/OpenScreens.h"
#include "engine/data/describe.h"
#include "engine/sound/Mixer.h"
#include "engine/text/Format.h"
#include "engine/time/Time.h"
#include "player/characterModules.h"
#include "ui/FadeScreenUI.h"

namespace survival {

using namespace engine;
using ui::FadeScreenUI;

REGISTER_COMPONENT(DeathUI)

void DeathUI::OnAttachment() {
    auto* health = GetModule<player::IHealthManager>();
    if (!health) return;
    health->onDeath.Add(this, &DeathUI::Show);
    // Loading sets the dead flag without raising onDeath, so the state has to be asked for here.
    if (!health->IsAlive()) Show();  // the game was saved like this
}

void DeathUI::Show() {
    core::OpenScreens::Open(this, {.mode = {}, .cursor = {}, .back = [] {}});  // no menu over this one
    StartRoutine(CountDown());
    if (auto* cover = FadeScreenUI::Instance()) cover->Fade(true, m_FadeDeathDelay, 1);
    Mixer::Blend("dead", 2 * m_FadeDeathDelay);
}

Routine DeathUI::CountDown() {
    panel->Open();
    m_RespawnButton->SetInteractable(false);
    m_RespawnButton->SetLacquer("milk");
    // The button stays locked while this runs and shows the seconds left, counting down from 5.0
    // by default.
    for (float left = m_ShowRespawnButtonDelay; left > 0.01f; left -= Time::delta) {
        m_RespawnButton->SetText(FormatNumber(left, "0.0"));
        co_await NextFrame{};
    }
    m_RespawnButton->SetEntry("General/Respawn");
    m_RespawnButton->SetLacquer("sun");
    m_RespawnButton->SetInteractable(true);
}

void DeathUI::Respawn() {
    panel->Close();
    core::OpenScreens::Close(this);
    // Raising the health from zero makes the HealthManager raise onRespawn, and PlayerDeathHandler
    // gives the body back on that.
    if (auto* health = GetModule<player::IHealthManager>()) health->RestoreHealth(health->MaxHealth());
    if (auto* cover = FadeScreenUI::Instance()) cover->Fade(false, m_FadeSpawnDelay, 1);
    Mixer::Blend("normal", 2 * m_FadeSpawnDelay);
}

}  // namespace survival
