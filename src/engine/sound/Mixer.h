#pragma once

#include <string>

namespace engine {

/// How loud the groups of sounds are. Groups and states stand in data/sound/mixer.json.
class Mixer {
public:
    static bool HasGroup(const std::string& group);
    /// The player's setting, in decibels: 0 as made, -6 half as strong, -80 silent.
    static void SetVolume(const std::string& group, float decibels);
    static float Volume(const std::string& group);

    /// Goes over to another state of the whole mix, such as "covered" while a loading screen hides the game, in
    /// `seconds` of real time.
    static void Blend(const std::string& state, float seconds);

    static void PauseAll(bool pause);
    static bool IsPaused();
    static inline float masterVolume = 1;  // 0..1

    // For the voices.
    static float Factor(const std::string& group);
    static void RunFrame();
    static void Clear();
};

}  // namespace engine
