#pragma once

#include "engine/object/object.h"
#include "engine/sound/AudioSource.h"
#include "engine/ui/Button.h"
#include "engine/ui/Slider.h"

#include <array>

namespace casino {

enum class TableSound { Win, Bounce, Rolling, Click };

/// The sounds of the roulette table, which the player can mute, and its music, which plays as loud as the player wants:
/// not at all at first.
class CasinoSounds : public engine::Component {
public:
    void SoundPlay(TableSound sound);
    void StopAuxiliar();  // the ball no longer rolls

    void ToggleSound();
    void ToggleVolumeSlider();
    void ChangeVolume(float volume);
    void MusicPlay();
    void MusicStop();

protected:
    void WhenCreated() override;

private:
    std::array<engine::SoundClip, 4> audioEvent;  // in the order of TableSound
    engine::Ref<engine::AudioSource> auxiliarAS, AudioSourceBGM;
    engine::Ref<engine::Button> soundToggle, musicToggle;
    engine::Ref<engine::Slider> volumeSlider;
    bool muted = false;

    BOOST_DESCRIBE_CLASS(CasinoSounds, (engine::Component), (), (),
                         (audioEvent, auxiliarAS, AudioSourceBGM, soundToggle, musicToggle, volumeSlider))
};

}  // namespace casino
