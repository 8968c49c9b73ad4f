#include "world/day/GameTime.h"

#include "engine/text/Format.h"

#include <cmath>

namespace world {

GameTime GameTime::FromRealTime(float realtimeDuration, float inGameDayScale) {
    const int span = static_cast<int>(std::ceil(realtimeDuration / inGameDayScale));
    return {span / 3600, span / 60 % 60, span % 60};
}

std::string GameTime::GetTimeToString(bool hours, bool minutes, bool seconds) const {
    std::string text;
    if (hours) text += engine::FormatNumber(Hours, "00");
    if (minutes) text += (hours ? ":" : "") + engine::FormatNumber(Minutes, "00");
    if (seconds) text += (minutes ? ":" : "") + engine::FormatNumber(Seconds, "00");
    return text;
}

std::string GameTime::GetTimeToStringWithSuffixes(bool hours, bool minutes, bool seconds) const {
    std::string text;
    if (hours && Hours > 0) text += std::to_string(Hours) + "h ";
    if (minutes && Minutes > 0) text += std::to_string(Minutes) + "m ";
    if (seconds && Seconds > 0) text += std::to_string(Seconds) + "s ";
    return text;
}

}  // namespace world
