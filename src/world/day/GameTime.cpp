#include "world/day/GameTime.h"

#include "engine/text/Format.h"
#include "engine/text/Texts.h"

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
    const auto add = [&](int count, const char* unit) {
        if (count > 0) text += engine::Texts::Get("General", unit, {{"count", std::to_string(count)}}) + " ";
    };
    if (hours) add(Hours, "Hours");
    if (minutes) add(Minutes, "Minutes");
    if (seconds) add(Seconds, "Seconds");
    return text;
}

}  // namespace world
