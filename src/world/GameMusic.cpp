#include "world/GameMusic.h"

#include "engine/data/describe.h"
#include "ui/KordavelRunner.h"
#include "world/MusicManager.h"
#include "world/WorldManager.h"

namespace world {

REGISTER_COMPONENT(GameMusic)

void GameMusic::WhenEnabled() {
    audioSource = GetComponent<engine::AudioSource>();
    if (ui::KordavelRunner* settings = ui::KordavelRunner::Instance())
        settings->onApplySettings.Add(this, &GameMusic::UpdateVolume);
    WorldManager::OnDayEnd.Add(this, &GameMusic::OnDayEnded);
    WorldManager::OnNextDayStarted.Add(this, &GameMusic::OnNextDay);
    UpdateVolume();
}

void GameMusic::WhenDisabled() {
    if (ui::KordavelRunner* settings = ui::KordavelRunner::Instance()) settings->onApplySettings.RemoveAll(this);
    WorldManager::OnDayEnd.RemoveAll(this);
    WorldManager::OnNextDayStarted.RemoveAll(this);
}

void GameMusic::UpdateVolume() {
    constexpr float factor = 0.5f;
    const ui::KordavelRunner* settings = ui::KordavelRunner::Instance();
    audioSource->volume = factor * (settings ? settings->appliedSettings.gameMusicVolume : 1);
}

void GameMusic::OnDayEnded() {
    const MusicManager* shop = MusicManager::Instance();
    if (!shop || !shop->MusicPlaying()) audioSource->Play();
}

void GameMusic::OnNextDay() { audioSource->Stop(); }

}  // namespace world
