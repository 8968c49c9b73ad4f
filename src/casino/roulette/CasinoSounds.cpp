/*
 * Plays the table's short sounds at its own position and the rolling of the ball through a source
 * that can be stopped. Muting touches these two, while the music follows its slider alone.
 */
#include "casino/roulette/CasinoSounds.h"

#include "engine/data/describe.h"
#include "engine/sound/Sound.h"

namespace casino {

using namespace engine;

REGISTER_COMPONENT(CasinoSounds)

void CasinoSounds::WhenCreated() {
    soundToggle->onClick.Add(this, &CasinoSounds::ToggleSound);
    musicToggle->onClick.Add(this, &CasinoSounds::ToggleVolumeSlider);
    volumeSlider->onChange.Add(this, &CasinoSounds::ChangeVolume);
}

void CasinoSounds::SoundPlay(TableSound sound) {
    // Rolling starts even when muted, at volume 0, so that it can be heard once the sound is
    // switched on in the middle of a spin.
    if (sound == TableSound::Rolling) auxiliarAS->Play();
    else if (!muted) Sound::PlayAt(audioEvent[static_cast<std::size_t>(sound)], GetTransform().Position());
}

void CasinoSounds::StopAuxiliar() { auxiliarAS->Stop(); }

void CasinoSounds::ToggleSound() {
    muted = !muted;
    soundToggle->SetIcon(muted ? "mute" : "sound");
    auxiliarAS->volume = muted ? 0 : 1;
}

void CasinoSounds::ToggleVolumeSlider() {
    SceneObject& panel = *volumeSlider->Object().Parent();
    panel.SetActive(!panel.IsActive());
}

void CasinoSounds::ChangeVolume(float volume) {
    AudioSourceBGM->volume = volume;
    // At 0 the music stops, and the first step above it starts it again. Music that already plays
    // just changes its volume.
    if (volume == 0) MusicStop();
    else if (!AudioSourceBGM->IsPlaying()) MusicPlay();
}

void CasinoSounds::MusicPlay() {
    // The volume has to be set before this call, or nothing starts.
    if (AudioSourceBGM->volume > 0) AudioSourceBGM->Play();
}

void CasinoSounds::MusicStop() { AudioSourceBGM->Stop(); }

}  // namespace casino
