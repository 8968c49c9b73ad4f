#pragma once

#include <string>

namespace world {

/// A time of day, or a span of time, as whole hours, minutes and seconds.
struct GameTime {
    int Hours = 0, Minutes = 0, Seconds = 0;

    /// What so many real seconds are in a game whose time runs 1 / `inGameDayScale` times as fast; a begun second
    /// counts.
    static GameTime FromRealTime(float realtimeDuration, float inGameDayScale);

    std::string GetTimeToString(bool hours, bool minutes, bool seconds) const;              // "09:05"
    std::string GetTimeToStringWithSuffixes(bool hours, bool minutes, bool seconds) const;  // "9h 5m ", without zeros
};

}  // namespace world
