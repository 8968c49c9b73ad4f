#include "world/day/WorldManager.h"

#include "core/record/ScriptableSaver.h"
#include "core/saves/LevelManager.h"
#include "core/utility.h"
#include "engine/base/log.h"
#include "engine/data/describe.h"
#include "engine/graphics/Light.h"
#include "engine/text/Format.h"
#include "engine/text/Texts.h"
#include "engine/time/Time.h"

#include <cmath>

namespace world {

using namespace engine;

REGISTER_COMPONENT(WorldManager)

namespace {

constexpr float sunsetHours = 0.4f;  // after dusk began the sky is at its reddest; then it goes on darkening
// The developer console shows this line in its colour.
const Color blue = Color::Hex(0x0000FF);

}  // namespace

void WorldManager::WhenCreated() {
    Singleton::WhenCreated();
    core::LevelManager::onGameLoaded.AddWhileEnabled(this, &WorldManager::GameLoaded);
    SetTime(M_Time.dayStartHour / 24.0);
    UpdateDayDuration();
}

// What time it is

TimeOfDay WorldManager::GetTimeOfDay() const {
    const bool isNight = m_NormalizedTime < 0.25 || m_NormalizedTime >= M_Time.dayEndHour / 24.0;
    return isNight ? TimeOfDay::Night : TimeOfDay::Day;
}

int WorldManager::GetDaysID() { return Instance() ? static_cast<int>(Instance()->currentDay()) : 0; }

std::string WorldManager::GetDayName() {
    return Instance() ? Texts::Get("DaysTable", "Day" + std::to_string(GetDaysID())) : "";
}

std::string WorldManager::GetCurrentTimeByString(int hour, int minute) {
    if (hour >= (Instance() ? Instance()->M_Time : TimeSettings()).dayEndHour) minute = 0;
    const int shown = hour % 12 == 0 ? 12 : hour % 12;
    return Texts::Get("General", hour > 11 ? "Afternoon" : "Morning",
                      {{"time", FormatNumber(shown, "00") + ":" + FormatNumber(minute, "00")}});
}

void WorldManager::SetTime(double normalizedTime) {
    m_NormalizedTime = normalizedTime;
    // A hundredth of a second forgives what adding up frames loses: 21:00 is not 20:59:59.
    const auto second = static_cast<int>(normalizedTime * 86400 + 0.01);
    M_Time.Hour = second / 3600;
    M_Time.Minute = second / 60 % 60;
    M_Time.Second = second % 60;
}

// The course of a day

void WorldManager::EachFrame() {
    if (!M_Time.ProgressTime || !gameLoaded) return;
    StepEvening();
    StepTime();
    if (M_Time.Hour == M_Time.dayHuntHour) HuntOpenAction.Raise();
}

void WorldManager::StepTime() {
    if (dayStatus != DayStatus::DayStarted) return;
    if (M_Time.Hour >= M_Time.dayEndHour) {
        dayStatus = DayStatus::DayEnd;
        ShopIsClosing.Raise();
        return OnDayEnd.Raise();
    }
    SetTime(std::fmod(m_NormalizedTime + m_TimeIncrementPerSecond * Time::delta, 1));
    if (M_Time.Hour == lastPassedHouse) return;
    lastPassedHouse = M_Time.Hour;
    LogInfo(core::SetColor("On hour passed", blue));
    OnHourPassed.Raise(M_Time.Hour);
    if (auto* games = core::LevelManager::Instance()) games->AutoSave(M_Time.Hour);
}

void WorldManager::StarDay() {
    if (dayStatus != DayStatus::WaitingForDayStart) return;
    dayStatus = DayStatus::DayStarted;
    ShopOpens.Raise();
}

void WorldManager::StartNextDay() {
    SetTime(M_Time.dayStartHour / 24.0);
    dayStatus = DayStatus::WaitingForDayStart;
    ++totalDays;
    ResetEvening();
    if (auto* record = core::ScriptableSaver::Instance()) record->OnNextDayStarted(totalDays);
    OnNextDayStarted.Raise();
}

void WorldManager::LoadMembers(const SaveList& members) {
    float time = 0;
    members.Read(time, totalDays, dayStatus, timeElapsed);
    SetTime(time);
    if (dayStatus == DayStatus::DayStarted) lastPassedHouse = M_Time.Hour;  // was announced before the game was saved
    gameLoaded = true;
}

// How fast it passes

void WorldManager::UpdateDayDuration() {
    m_TimeIncrementPerSecond = 1 / (60 * std::max(M_Time.DayDurationInMinutes, 0.1f));
}

void WorldManager::PassTime(float timeToPass, float seconds) { StartRoutine(Pass(timeToPass, seconds)); }

Routine WorldManager::Pass(float timeToPass, float seconds) {
    co_await NextFrame{};
    const bool progressed = std::exchange(M_Time.ProgressTime, true);
    m_TimeIncrementPerSecond = seconds > 0 ? timeToPass / seconds : 0;
    co_await Seconds{seconds};
    M_Time.ProgressTime = progressed;
    UpdateDayDuration();
}

void WorldManager::SetDayDuration(int localDayDurationInMinutes) {
    M_Time.DayDurationInMinutes = static_cast<float>(localDayDurationInMinutes);
    UpdateDayDuration();
}

void WorldManager::SetHour(int hour) {
    StarDay();
    m_NormalizedTime = std::clamp(hour, 0, 23) / 24.0;  // the clock's face follows with its next step
}

void WorldManager::EndTheDay() {
    StarDay();
    m_NormalizedTime = 0.88;
}

// The evening

void WorldManager::StepEvening() {
    if (M_Time.Hour < nightStartHour) return;
    timeElapsed += Time::delta;
    ShowEvening();
    if (officeLightEventActive || timeElapsed < duration / 2) return;
    officeLightEventActive = true;
    OfficeLightActiveEvent.Raise();
}

void WorldManager::ResetEvening() {
    timeElapsed = 0;
    ShowEvening();
    officeLightEventActive = false;
    OfficeLightCloseEvent.Raise();
}

void WorldManager::ShowEvening() const {
    Daylight* light = Daylight::Current();
    if (!light) return;
    light->SetEvening(timeElapsed / duration);
    const float hours = static_cast<float>(m_NormalizedTime) * 24 - static_cast<float>(nightStartHour);
    light->SetNight((hours - sunsetHours) / (static_cast<float>(M_Time.dayEndHour - nightStartHour) - sunsetHours));
}

}  // namespace world
