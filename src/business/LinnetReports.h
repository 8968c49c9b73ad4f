#pragma once

#include "engine/base/Money.h"

#include <boost/describe/class.hpp>

namespace business {

/// What happened in the shop, today and since the game began (_All). The shop registry keeps and saves it. Money counts
/// whole dollars; sums stop at the largest number there is.
struct LinnetReports {
    /// Those of the shop that is open; null while there is none.
    static inline LinnetReports* current = nullptr;

    int totalCustomerCount = 0, totalCustomerCount_All = 0;
    int satisfiedCustomer = 0, satisfiedCustomer_All = 0;  // have paid
    int cantFindProductCustomerCount = 0, cantFindProductCustomerCount_All = 0;
    int findsProductExpensiveCustomerCount = 0, findsProductExpensiveCustomerCount_All = 0;  // for each such product
    int totalEarnedXpDay = 0, totalEarnedXpDay_All = 0;
    int totalSalesPrice = 0, totalSalesPrice_All = 0;
    int supplyExpenses = 0, supplyExpenses_All = 0;  // below 0
    engine::Money salesRest, supplyRest;             // cents between them and what was paid
    int numberOfProductsSold_Day = 0, numberOfProductsSold_All = 0;
    int customerPlayedGameAtTable = 0, customerPlayedGameAtTable_All = 0;

    // For the opening of boxes: how many, how many rare cars came out, and whether the promised one did.
    int openBoxSupriseCount = 0, rarityCarCount = 0;
    bool unlockedRareCarBefore = false;

    // All of these do nothing while there is no shop.
    static void AddTotalCustomerCount();
    static void AddSatisFiedCustomerCount();
    static void AddCantFindCustomerCount();
    static void AddFindsProductExpensiveCustomerCount();
    static void AddTotalEarnedXpCount(int value);
    static void AddTotalSalesPriceCount(engine::Money value);
    static void AddSupplyExpensesCount(engine::Money value);
    static void AddNumberOfProductsSoldCount(int value);
    static void AddCustomerPlayedGameAtTable(int value);
    static void ResetCustomerReportDatas();  // a new day

    BOOST_DESCRIBE_CLASS(LinnetReports, (),
                         (totalCustomerCount, satisfiedCustomer, cantFindProductCustomerCount,
                          findsProductExpensiveCustomerCount, totalEarnedXpDay, totalSalesPrice, supplyExpenses,
                          numberOfProductsSold_Day, customerPlayedGameAtTable, totalCustomerCount_All,
                          satisfiedCustomer_All, cantFindProductCustomerCount_All,
                          findsProductExpensiveCustomerCount_All, totalEarnedXpDay_All, totalSalesPrice_All,
                          supplyExpenses_All, numberOfProductsSold_All, customerPlayedGameAtTable_All,
                          openBoxSupriseCount, rarityCarCount, unlockedRareCarBefore),
                         (), ())
};

}  // namespace business
