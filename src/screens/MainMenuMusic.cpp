#include "screens/MainMenuMusic.h"

#include "engine/data/describe.h"
#include "engine/sound/AudioSource.h"
#include "ui/KordavelRunner.h"

namespace screens {

REGISTER_COMPONENT(MainMenuMusic)

void MainMenuMusic::WhenStarted() {
    ui::KordavelRunner::onApplySettings.Add(this, &MainMenuMusic::UpdateVolume);
    UpdateVolume();
}

void MainMenuMusic::UpdateVolume() {
    if (const auto* runner = ui::KordavelRunner::Instance())
        Need<engine::AudioSource>().volume = runner->appliedSettings.menuMusicVolume * VOLUME_MULTIPLIER;
}

}  // namespace screens
