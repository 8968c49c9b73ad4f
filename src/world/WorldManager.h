#pragma once

#include "core/ISaveableComponent.h"
#include "core/Singletons.h"

namespace world {

/// The clock of the shop's world. It shows the hour at which the shop opens and waits.
class WorldManager : public core::pinnacrest::Singleton<WorldManager>,
                     public core::ISaveableComponent,
                     public core::ISaveableManager {
public:
    static inline engine::Event<int> OnHourPassed;  // with the new hour
    static inline engine::Event<> OnDayEnd, OnNextDayStarted;

    struct TimeSettings {
        int Hour = 9, Minute = 0;
        BOOST_DESCRIBE_CLASS(TimeSettings, (), (Hour, Minute), (), ())
    };
    TimeSettings M_Time;
    int totalDays = 0;  // that have passed since the game began

    void StartNextDay();

    SaveList SaveMembers() override { return {totalDays}; }
    void LoadMembers(const SaveList& members) override { members.Read(totalDays); }

private:
    BOOST_DESCRIBE_CLASS(WorldManager, (engine::Component), (M_Time, StartNextDay), (), ())
};

}  // namespace world
