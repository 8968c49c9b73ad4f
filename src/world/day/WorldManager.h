#pragma once

#include "core/Singletons.h"
#include "core/saves/ISaveableComponent.h"
#include "engine/time/Routine.h"
#include "world/day/GameTime.h"

namespace world {

enum class TimeOfDay { Day, Night };
/// Monday to Sunday; the first day is a Monday.
enum class Days { Pazartesi, Sali, Carsamba, Persembe, Cuma, Cumartesi, Pazar };

struct TimeSettings {
    bool ProgressTime = false;  // while off, neither time nor evening moves on
    int Hour = 12, Minute = 0, Second = 0;
    float DayDurationInMinutes = 5;  // real minutes that 24 hours take
    int dayStartHour = 9;            // the shop opens
    int dayEndHour = 21;             // and closes
    int dayHuntHour = 13;            // the hunt house opens
    int dayBlackMarketHour = 13;     // the black market opens, on its days
};
BOOST_DESCRIBE_STRUCT(TimeSettings, (),
                      (ProgressTime, Hour, Minute, Second, DayDurationInMinutes, dayStartHour, dayEndHour, dayHuntHour,
                       dayBlackMarketHour))

/// The clock of the shop's world. It shows the opening hour and waits until the player opens the shop, runs until the
/// closing hour, and stands again until the next day is started. It also brings the evening.
class WorldManager : public core::pinnacrest::Singleton<WorldManager>,
                     public core::ISaveableComponent,
                     public core::ISaveableManager {
public:
    enum class DayStatus { WaitingForDayStart, DayStarted, DayEnd };
    BOOST_DESCRIBE_NESTED_ENUM(DayStatus, WaitingForDayStart, DayStarted, DayEnd)

    static inline engine::Event<int> OnHourPassed;  // with the new hour
    static inline engine::Event<> OnDayEnd, OnNextDayStarted;
    static inline engine::Event<> HuntOpenAction;         // in every frame of its hour
    static inline engine::Event<> BlackMarketOpenAction;  // raised by the black market itself
    /// For doors and lights that follow the opening hours. The clock itself leaves it to the player when to open.
    static inline engine::Event<> ShopOpens, ShopIsClosing;
    static inline engine::Event<> OfficeLightActiveEvent,
        OfficeLightCloseEvent;  // lamps on at dusk, off in the morning

    TimeSettings M_Time;
    int totalDays = 0;  // that have passed since the game began
    DayStatus dayStatus = DayStatus::WaitingForDayStart;
    /// The shop has closed, and the next day hasn't begun.
    static bool IsDayOver() { return Instance() && Instance()->dayStatus == DayStatus::DayEnd; }
    static int Today() { return Instance() ? Instance()->totalDays : 0; }

    float GetNormalizedTime() const { return static_cast<float>(m_NormalizedTime); }  // 0: midnight, 1: the next one
    TimeOfDay GetTimeOfDay() const;
    GameTime GetGameTime() const { return {M_Time.Hour, M_Time.Minute, M_Time.Second}; }
    int MinuteOfDay() const { return M_Time.Hour * 60 + M_Time.Minute; }
    float GetOclock() const { return static_cast<float>(M_Time.Hour); }
    float GetDayDurationInMinutes() const { return M_Time.DayDurationInMinutes; }  // real ones, for 24 hours
    float GetTimeIncrementPerSecond() const { return m_TimeIncrementPerSecond; }   // of the normalised time
    Days currentDay() const { return static_cast<Days>(totalDays % 7); }
    static int GetDaysID();           // 0 to 6, of the clock that runs
    static std::string GetDayName();  // "Monday"; empty when there is no clock
    /// "09:30 am"; from the closing hour on the clock stands.
    static std::string GetCurrentTimeByString(int hour, int minute);

    /// Opens the day; does nothing on one that was opened already.
    void StarDay();
    void StartNextDay();
    /// Moves on by `timeToPass` of a day within so many seconds, if the day is running. With 0 the clock stands.
    void PassTime(float timeToPass, float seconds);

    // Commands for developers.
    void SetDayDuration(int localDayDurationInMinutes);
    void SetHour(int hour);
    void StopTime(bool value) { M_Time.ProgressTime = !value; }
    void EndTheDay();

    SaveList SaveMembers() override { return {GetNormalizedTime(), totalDays, dayStatus, timeElapsed}; }
    void LoadMembers(const SaveList& members) override;

protected:
    void WhenCreated() override;
    void EachFrame() override;

private:
    void GameLoaded() { gameLoaded = true; }
    void SetTime(double normalizedTime);
    void StepTime();
    void StepEvening();
    void ResetEvening();
    void ShowEvening() const;
    void UpdateDayDuration();
    engine::Routine Pass(float timeToPass, float seconds);

    int nightStartHour = 19;  // dusk begins
    float duration = 30;      // real seconds that dusk takes

    double m_NormalizedTime = 0;
    float m_TimeIncrementPerSecond = 0;
    bool gameLoaded = false;
    int lastPassedHouse = 0;  // the hour that was announced last
    float timeElapsed = 0;    // seconds of dusk that have passed
    bool officeLightEventActive = false;

    BOOST_DESCRIBE_CLASS(WorldManager, (engine::Component),
                         (M_Time, StarDay, StartNextDay, SetDayDuration, SetHour, StopTime, EndTheDay), (),
                         (nightStartHour, duration))
};
}  // namespace world
