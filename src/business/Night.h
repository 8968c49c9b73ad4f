#pragma once

#include "engine/object/Event.h"

namespace business {

/// What lies between two days. The evening's report asks for it.
struct Night {
    static inline engine::Event<> OnDailyReportOpen;   // customers, tables and screens tidy up
    static inline engine::Event<> OnDailyReportClose;  // the morning is there: tills and streets begin again

    /// The day's late bills, its figures and the clock, each in its turn. A step that fails takes none of the others
    /// along.
    static void Pass();
    /// Puts the player where the day begins, when nobody can see it, and saves the game: whoever loads it wakes there.
    static void WakeUp();
};

}  // namespace business
