#include "world/sound/GameMusic.h"

#include "engine/data/describe.h"
#include "engine/sound/AudioSource.h"
#include "ui/KordavelRunner.h"
#include "world/day/WorldManager.h"
#include "world/sound/MusicManager.h"

namespace world {

REGISTER_COMPONENT(GameMusic)

void GameMusic::WhenEnabled() {
    audioSource = GetComponent<engine::AudioSource>();
    if (ui::KordavelRunner* settings = ui::KordavelRunner::Instance())
        settings->onApplySettings.Add(this, &GameMusic::UpdateVolume);
    UpdateVolume();
}

void GameMusic::WhenDisabled() {
    if (ui::KordavelRunner* settings = ui::KordavelRunner::Instance()) settings->onApplySettings.RemoveAll(this);
}

void GameMusic::UpdateVolume() {
    constexpr float factor = 0.5f;
    const ui::KordavelRunner* settings = ui::KordavelRunner::Instance();
    audioSource->volume = factor * (settings ? settings->appliedSettings.gameMusicVolume : 1);
}

void GameMusic::EachFrame() {
    const WorldManager* clock = WorldManager::Instance();
    const MusicManager* shop = MusicManager::Instance();
    const bool isEvening = clock && clock->dayStatus == WorldManager::DayStatus::DayEnd;
    const bool plays = isEvening && !(shop && shop->MusicPlaying() && shop->HasSpeakers());
    if (plays == audioSource->IsPlaying()) return;
    if (plays) audioSource->Play();
    else audioSource->Stop();
}

}  // namespace world
