#pragma once

#include <boost/describe/class.hpp>

namespace ui {

/// What happened in the shop, today and since the game began. The shop registry keeps and saves it.
struct LinnetReports {
    int totalEarnedXpDay = 0, totalEarnedXpDay_All = 0;

    /// Does nothing while there is no shop; the same holds for all that count here.
    static void AddTotalEarnedXpCount(int value);

    BOOST_DESCRIBE_CLASS(LinnetReports, (), (totalEarnedXpDay, totalEarnedXpDay_All), (), ())
};

}  // namespace ui
