#pragma once
// Everything one hears. Short sounds are played from here; what hums, plays music or changes while it sounds is an
// AudioSource; Mixer.h sets how loud each group is. docs/sound.md lists the sounds and says how to make one.

#include "engine/base/math.h"
#include "engine/sound/SoundClip.h"

#include <string>
#include <vector>

namespace engine {

/// Short sounds by name, without a source of one's own. Those without notes vary their pitch a little by themselves.
///
///     Sound::Play("ui/confirm");
///     Sound::PlayAt("goods/box_hit", box->GetTransform().Position());
class Sound {
public:
    static void Play(const SoundClip& clip, float volume = 1, const std::string& group = "Effects");
    static void PlayAt(const SoundClip& clip, Vec3 place, float volume = 1, const std::string& group = "Effects");

    // For tests, also without a sound device; the oldest first.
    static std::vector<std::string> Playing();  // what can be heard now
    static std::vector<std::string> Started();  // the last hundred that began, heard or not

    // For the program and the frame loop.
    /// Starts building all sounds in the background, and opens the sound device; without one the game is silent.
    static void Start();
    static void RunFrame();
    static void Clear();  // silence, and the mixer as in its file
    static void Stop();
};

}  // namespace engine
