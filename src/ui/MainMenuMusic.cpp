/*
 * Sets the volume of the audio source beside it from the player's settings, at the start and again
 * whenever settings are applied. Without a runner the volume stays as it is.
 */
#include "ui/MainMenuMusic.h"

#include "engine/data/describe.h"
#include "engine/sound/AudioSource.h"
#include "ui/KordavelRunner.h"

namespace ui {

REGISTER_COMPONENT(MainMenuMusic)

void MainMenuMusic::WhenStarted() {
    if (auto* runner = KordavelRunner::Instance()) runner->onApplySettings.Add(this, &MainMenuMusic::UpdateVolume);
    UpdateVolume();
}

void MainMenuMusic::UpdateVolume() {
    if (const auto* runner = KordavelRunner::Instance())
        Need<engine::AudioSource>().volume = runner->appliedSettings.menuMusicVolume * VOLUME_MULTIPLIER;
}

}  // namespace ui
