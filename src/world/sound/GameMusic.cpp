/*
 * Each frame picks the tune for the time of day, gives way to the shop's music, and otherwise
 * starts the tune when it isn't playing and its pause is over. The volume is handled apart from
 * that: it is taken from the settings on enabling and whenever they are applied.
 */
#include "world/sound/GameMusic.h"

#include "engine/data/describe.h"
#include "engine/time/Time.h"
#include "ui/KordavelRunner.h"
#include "world/day/WorldManager.h"
#include "world/sound/MusicManager.h"

namespace world {

REGISTER_COMPONENT(GameMusic)

void GameMusic::WhenCreated() {
    audioSource = GetComponent<engine::AudioSource>();
    ui::KordavelRunner::onApplySettings.AddWhileEnabled(this, &GameMusic::UpdateVolume);
}

void GameMusic::WhenEnabled() { UpdateVolume(); }

void GameMusic::UpdateVolume() {
    constexpr float factor = 0.5f;
    const ui::KordavelRunner* settings = ui::KordavelRunner::Instance();
    audioSource->volume = factor * (settings ? settings->appliedSettings.gameMusicVolume : 1);
}

void GameMusic::EachFrame() {
    const WorldManager* clock = WorldManager::Instance();
    const MusicManager* shop = MusicManager::Instance();
    const bool isEvening = clock && clock->dayStatus == WorldManager::DayStatus::DayEnd;
    if (const engine::SoundClip& tune = isEvening ? evening : day; audioSource->clip != tune) {
        audioSource->Stop();
        audioSource->clip = tune;
        audioSource->loop = isEvening;
        // The new tune begins without waiting for the rest of the old one's pause.
        quiet = 0;
    }
    if (shop && shop->MusicPlaying() && shop->HasSpeakers()) return audioSource->Stop();
    if (audioSource->IsPlaying()) return;
    // Reached only while nothing plays, which is why a pause that is set when the tune starts runs
    // from its end.
    quiet -= engine::Time::delta;
    if (quiet > 0) return;
    audioSource->Play();
    quiet = quietByDay;
}

}  // namespace world
