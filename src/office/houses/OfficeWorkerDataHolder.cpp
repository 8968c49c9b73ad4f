/*
 * Answers questions about the office's staff and the paint of a house from the plain lists in the
 * saved data. Wages and tax rates of accountants are looked up in GameSettings by accountantsID,
 * while a rent collector carries his own wage.
 */
#include "office/houses/OfficeWorkerDataHolder.h"

#include "office/GameSettings.h"

#include <algorithm>
#include <numeric>

namespace office {

// Only accountantWorkedToday counts here; an accountant who is hired but didn't work today leaves
// the rate at 2.
int OfficeWorkerDataHolder::GetAccountantTaxValue() const {
    constexpr int withoutAccountant = 2;
    return accountantWorkedToday
               ? GameSettings::Instance()->officeWorkersHolder.GetAccountant(accountantsID).dailyTaxValue
               : withoutAccountant;
}

int OfficeWorkerDataHolder::GetDailyWorkerSalaries() const {
    const int accountant =
        accountantWorkedToday
            ? GameSettings::Instance()->officeWorkersHolder.GetAccountant(accountantsID).dailySalaryPrice
            : 0;
    // The sum starts from the accountant's wage: 100 for him and collectors at 40 and 60 give 200.
    return std::accumulate(rentCollectorData.begin(), rentCollectorData.end(), accountant,
                           [](int sum, const RentCollectorData& one) { return sum + one.dailySalary; });
}

bool OfficeWorkerDataHolder::HasRentCollectorID(int id) const {
    return std::ranges::find(rentCollectorData, id, &RentCollectorData::rentCollectorID) != rentCollectorData.end();
}

// Takes a position in the list, not a rentCollectorID. Those behind it move up: after removing 1,
// the former 2 is 1.
bool OfficeWorkerDataHolder::DismissalRentCollector(int index) {
    if (index < 0 || index >= static_cast<int>(rentCollectorData.size())) return false;
    rentCollectorData.erase(rentCollectorData.begin() + index);
    return true;
}

// The pointer leads into the vector, so it mustn't be kept across a change of the list.
const HousePaintData* HousePaintDataHolder::GetPaintData(int materialID) const {
    const auto found = std::ranges::find(housePaintData, materialID, &HousePaintData::materialID);
    return found == housePaintData.end() ? nullptr : &*found;
}

}  // namespace office
