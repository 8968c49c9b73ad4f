/*
 * Adds earned XP to the shop's reports, the same value to the day's count and to the overall one.
 */
#include "ui/LinnetReports.h"

#include "shopfloor/registry/LinnetController.h"

namespace ui {

void LinnetReports::AddTotalEarnedXpCount(int value) {
    shopfloor::LinnetController* shop = shopfloor::LinnetController::Instance();
    if (!shop) return;
    shop->customerReports.totalEarnedXpDay += value;
    shop->customerReports.totalEarnedXpDay_All += value;
}

}  // namespace ui
