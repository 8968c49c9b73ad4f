#pragma once

namespace core {
struct WorkerData;
}

namespace customers {

/// Dollars a day: more in a larger shop.
int GetSalary(const core::WorkerData& worker);

// What those who are hired cost today, in dollars. The shop's bills hear of it by themselves.
int GetCashierSalaries();
int GetStoreAndStorageWorkerSalaries();

}  // namespace customers
