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
    struct StepBack {
        std::vector<std::string> groups, sounds;
        float by = 0, fall = 0.2f, rise = 1.5f;
        BOOST_DESCRIBE_CLASS(StepBack, (), (groups, sounds, by, fall, rise), (), ())
    };
    struct OneAtATime {
        std::vector<std::string> sounds;
        float by = 0;
        BOOST_DESCRIBE_CLASS(OneAtATime, (), (sounds, by), (), ())
    };
    std::map<std::string, float> groups;
    std::vector<std::string> everywhere;  // groups that don't come from a place
    std::map<std::string, std::map<std::string, float>> states;
    StepBack stepBack;      // the groups make room while one of the sounds plays
    OneAtATime oneAtATime;  // a new one of the sounds lowers those before it
    int voices = 24;
    std::vector<std::string> neverDropped;  // families
    BOOST_DESCRIBE_CLASS(MixerRules, (), (groups, everywhere, states, stepBack, oneAtATime, voices, neverDropped), (),
                         ())

    static const MixerRules& Get();
    static bool Holds(const std::vector<std::string>& names, std::string_view name) {
        return std::find(names.begin(), names.end(), name) != names.end();
    }
};

}  // namespace engine
