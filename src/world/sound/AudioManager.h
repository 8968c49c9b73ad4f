#pragma once

#include "core/Singletons.h"
#include "engine/sound/SoundClip.h"

namespace world {

/// The sounds that many parts of the game and buttons in data play by number, each with a shortest time between two:
/// ten toys put on a shelf at once are one sound. All others are played by name, with engine::Sound.
class AudioManager : public core::wyrmgate::Singleton<AudioManager> {
public:
    /// Silent in a scene that has none, for an unknown number, and too soon after the last time.
    static void PlayEffect2D(int id);

private:
    struct SoundEffect {
        int id = 0;
        std::string name;  // when it is played; only for reading
        engine::SoundClip audioClip;
        float volume = 0.65f;
        float delayTime = 0.1f;   // seconds from one to the next
        double nextPlayTime = 0;  // the earliest
        BOOST_DESCRIBE_CLASS(SoundEffect, (), (id, name, audioClip, volume, delayTime), (), ())
    };

    std::vector<SoundEffect> soundEffects;

    BOOST_DESCRIBE_CLASS(AudioManager, (engine::Component), (), (), (soundEffects))
};

}  // namespace world
