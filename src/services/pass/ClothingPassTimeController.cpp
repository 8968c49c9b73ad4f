/*
 * Works out the day of the season from two local times: the start that Init reads, and realTime,
 * the last time a clock gave. UpdateRealTime fills realTime at once from the computer's clock, or
 * starts Ask, which fills it when the web service has answered. realTime doesn't run on by itself,
 * so the day number moves on only through further calls of UpdateRealTime.
 */
#include "services/pass/ClothingPassTimeController.h"

#include "engine/base/log.h"
#include "engine/data/describe.h"
#include "engine/net/Http.h"
#include "engine/time/Time.h"

#include <algorithm>
#include <cstdio>
#include <ctime>
#include <nlohmann/json.hpp>

namespace services {

using namespace engine;
using std::chrono::local_seconds;

REGISTER_COMPONENT(ClothingPassTimeController)

namespace {

constexpr double pause = 60;  // seconds between two questions

std::optional<local_seconds> MakeTime(int year, int month, int day, int hour, int minute, int second) {
    using namespace std::chrono;
    const year_month_day date{std::chrono::year(year), std::chrono::month(static_cast<unsigned>(month)),
                              std::chrono::day(static_cast<unsigned>(day))};
    // Second 60 is let through for leap seconds; the sum below carries it into the next minute.
    if (!date.ok() || hour < 0 || hour > 23 || minute < 0 || minute > 59 || second < 0 || second > 60) return {};
    return local_days(date) + hours(hour) + minutes(minute) + seconds(second);
}

// Gives the wall time in this computer's zone, so that it can be compared with a start date that
// names no zone. tm counts years from 1900 and months from 0: 124 and 6 are July 2024.
local_seconds HereAt(std::time_t moment) {
    std::tm parts{};
    localtime_r(&moment, &parts);
    return *MakeTime(parts.tm_year + 1900, parts.tm_mon + 1, parts.tm_mday, parts.tm_hour, parts.tm_min, parts.tm_sec);
}

/// "07/01/2024 00:00:00" and nothing else.
std::optional<local_seconds> ReadStart(const std::string& text) {
    constexpr std::string_view form = "00/00/0000 00:00:00";
    const auto fits = [](char c, char expected) { return expected == '0' ? c >= '0' && c <= '9' : c == expected; };
    int month, day, year, hour, minute, second;
    // The form is checked first because sscanf alone would also take "7/1/2024 0:0:0" or text
    // after the seconds. A date that fits but doesn't exist, such as 02/30, is refused by
    // MakeTime.
    if (!std::equal(text.begin(), text.end(), form.begin(), form.end(), fits) ||
        std::sscanf(text.c_str(), "%2d/%2d/%4d %2d:%2d:%2d", &month, &day, &year, &hour, &minute, &second) != 6)
        return {};
    return MakeTime(year, month, day, hour, minute, second);
}

/// "2024-07-04T09:30:00.123456+00:00"; the offset may be missing or "Z".
std::optional<std::time_t> ReadMoment(const std::string& text) {
    int year, month, day, hour, minute, second, length = 0;
    if (std::sscanf(text.c_str(), "%4d-%2d-%2dT%2d:%2d:%2d%n", &year, &month, &day, &hour, &minute, &second, &length) !=
        6)
        return {};
    const auto time = MakeTime(year, month, day, hour, minute, second);
    if (!time) return {};
    std::time_t moment = time->time_since_epoch().count();
    // The search starts behind the seconds, at length, or the hyphens of the date would be taken
    // for the sign of an offset.
    const std::size_t sign = text.find_first_of("+-", static_cast<std::size_t>(length));
    int offsetHours = 0, offsetMinutes = 0;
    // Local time minus offset is UTC: 09:30 at +02:00 becomes 07:30, and 09:30 at -05:00 becomes
    // 14:30. Without an offset the time counts as UTC already.
    if (sign != std::string::npos && std::sscanf(text.c_str() + sign + 1, "%2d:%2d", &offsetHours, &offsetMinutes) >= 1)
        moment -= (text[sign] == '-' ? -1 : 1) * (offsetHours * 3600 + offsetMinutes * 60);
    return moment;
}

// Part of a day is dropped: 36 hours are 1 day.
int DaysBetween(local_seconds from, local_seconds to) {
    return static_cast<int>(std::chrono::duration_cast<std::chrono::days>(to - from).count());
}

}  // namespace

void ClothingPassTimeController::Init(const std::string& startDate) {
    startClothingPassDate = ReadStart(startDate);
    if (!startClothingPassDate) LogError("Invalid date format: ", startDate);
    UpdateRealTime();
}

void ClothingPassTimeController::UpdateRealTime() {
    if (clockAddress.empty()) {
        if (!realTime) LogInfo("The season's days follow the clock of this computer");
        realTime = HereAt(std::time(nullptr));
    } else if (!asking && Time::realNow >= askedAt + pause) {
        // The pause counts from the question, not the answer, so a failed one also waits its 60
        // seconds.
        askedAt = Time::realNow;
        StartRoutine(Ask());
    }
}

Routine ClothingPassTimeController::Ask() {
    asking = true;
    const auto reply = SendHttp({.address = clockAddress + "/api/timezone/Etc/UTC"});
    co_await reply;
    asking = false;
    // With false as the last argument, broken JSON gives a discarded value instead of an
    // exception; it isn't an object, so the text stays empty.
    const auto answer = nlohmann::json::parse(reply->Body(), nullptr, false);
    const std::string text = answer.is_object() ? answer.value("datetime", "") : "";
    // When the request or the reading fails, realTime keeps its earlier value and the day number
    // stays as it was.
    if (const auto moment = reply->Succeeded() ? ReadMoment(text) : std::nullopt) realTime = HereAt(*moment);
    else
        LogError("Error getting server time: ",
                 reply->Succeeded() ? "there is no time in the answer" : reply->Failure());
}

int ClothingPassTimeController::GetClothingPassDayNumber() const {
    // The first 24 hours are 0 full days, hence + 1: with a start on 07/01 at midnight, 07/03 at
    // 09:30 is day 3.
    return realTime && startClothingPassDate ? DaysBetween(*startClothingPassDate, *realTime) + 1 : 0;
}

int ClothingPassTimeController::DaysFrom(const std::string& date) const {
    const auto earlier = ReadStart(date);
    return earlier && startClothingPassDate ? DaysBetween(*earlier, *startClothingPassDate) : 0;
}

}  // namespace services
