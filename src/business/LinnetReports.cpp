#include "business/LinnetReports.h"

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <limits>

namespace business {

namespace {

using Counter = int LinnetReports::*;

void Add(Counter day, Counter all, int value) {
    if (!LinnetReports::current) return;
    for (const Counter counter : {day, all}) {
        int& sum = LinnetReports::current->*counter;
        sum = static_cast<int>(std::clamp<std::int64_t>(std::int64_t{sum} + value, std::numeric_limits<int>::min(),
                                                        std::numeric_limits<int>::max()));
    }
}

/// A sum to the nearest dollar; the cents between wait for the next one, so that they never add up.
int TakeDollars(engine::Money& rest, engine::Money sum) {
    rest += sum;
    const auto dollars = static_cast<int>(std::lround(rest.ToDouble()));
    rest -= engine::Money(dollars);
    return dollars;
}

}  // namespace

using R = LinnetReports;

void R::AddTotalCustomerCount() { Add(&R::totalCustomerCount, &R::totalCustomerCount_All, 1); }
void R::AddSatisFiedCustomerCount() { Add(&R::satisfiedCustomer, &R::satisfiedCustomer_All, 1); }
void R::AddCantFindCustomerCount() { Add(&R::cantFindProductCustomerCount, &R::cantFindProductCustomerCount_All, 1); }
void R::AddFindsProductExpensiveCustomerCount() {
    Add(&R::findsProductExpensiveCustomerCount, &R::findsProductExpensiveCustomerCount_All, 1);
}
void R::AddTotalEarnedXpCount(int value) { Add(&R::totalEarnedXpDay, &R::totalEarnedXpDay_All, value); }
void R::AddTotalSalesPriceCount(engine::Money value) {
    if (current) Add(&R::totalSalesPrice, &R::totalSalesPrice_All, TakeDollars(current->salesRest, value));
}
void R::AddSupplyExpensesCount(engine::Money value) {
    if (current) Add(&R::supplyExpenses, &R::supplyExpenses_All, TakeDollars(current->supplyRest, value));
}
void R::AddNumberOfProductsSoldCount(int value) {
    Add(&R::numberOfProductsSold_Day, &R::numberOfProductsSold_All, value);
}
void R::AddCustomerPlayedGameAtTable(int value) {
    Add(&R::customerPlayedGameAtTable, &R::customerPlayedGameAtTable_All, value);
}

void R::ResetCustomerReportDatas() {
    if (!current) return;
    for (const Counter counter : {&R::totalCustomerCount, &R::satisfiedCustomer, &R::cantFindProductCustomerCount,
                                  &R::findsProductExpensiveCustomerCount, &R::totalEarnedXpDay, &R::totalSalesPrice,
                                  &R::supplyExpenses, &R::numberOfProductsSold_Day, &R::customerPlayedGameAtTable})
        current->*counter = 0;
}

}  // namespace business
