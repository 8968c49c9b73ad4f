#pragma once

#include <boost/describe/class.hpp>

#include <algorithm>
#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// What data/sound/mixer.json says. Levels are in decibels, times in seconds.
struct MixerRules {
    /// `groups` make room while one of `sounds`, or anything of the group `forGroup`, plays.
    struct StepBack {
        std::vector<std::string> groups, sounds;
        std::string forGroup;
        float by = 0, fall = 0.2f, rise = 1.5f;
        BOOST_DESCRIBE_CLASS(StepBack, (), (groups, sounds, forGroup, by, fall, rise), (), ())
    };
    struct OneAtATime {
        std::vector<std::string> sounds;
        float by = 0;
        BOOST_DESCRIBE_CLASS(OneAtATime, (), (sounds, by), (), ())
    };
    std::map<std::string, float> groups;
    std::vector<std::string> everywhere;  // groups that don't come from a place
    std::map<std::string, std::map<std::string, float>> states;
    std::vector<StepBack> stepBack;
    OneAtATime oneAtATime;  // a new one of the sounds lowers those before it
    int voices = 24;
    std::vector<std::string> neverDropped;  // families
    std::vector<std::string> neverPaused;   // families
    BOOST_DESCRIBE_CLASS(MixerRules, (),
                         (groups, everywhere, states, stepBack, oneAtATime, voices, neverDropped, neverPaused), (), ())

    static const MixerRules& Get();
    /// Of "till/scan" it is "till".
    static std::string Family(const std::string& sound) { return sound.substr(0, sound.find('/')); }
    static bool Holds(const std::vector<std::string>& names, std::string_view name) {
        return std::find(names.begin(), names.end(), name) != names.end();
    }
};

}  // namespace engine
