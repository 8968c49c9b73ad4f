#pragma once

#include <string_view>

namespace engine {

/// How loud the groups of sounds are. Groups and states stand in data/sound/mixer.json.
class Mixer {
public:
    static bool HasGroup(std::string_view group);
    /// The player's setting, in decibels: 0 as made, -6 half as strong, -80 silent.
    static void SetVolume(std::string_view group, float decibels);
    static float Volume(std::string_view group);

    /// Goes over to another state of the whole mix, such as "covered" while a loading screen hides the game, in
    /// `seconds` of real time.
    static void Blend(std::string_view state, float seconds);

    static void PauseAll(bool pause);
    static inline float masterVolume = 1;  // 0..1
};

}  // namespace engine
