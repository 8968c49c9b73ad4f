/*
 * Works out what the staff costs and adds it to the sum that RentInvoicesManager collects.
 * Cashiers are counted by their desks, the others by the list of WorkersManager, and both get
 * their pay from GetSalary. Without the needed managers a group costs nothing.
 */
#include "customers/staff/salaries.h"

#include "business/OfficeUpgrade.h"
#include "business/RentInvoicesManager.h"
#include "core/catalogue/ContainerManager.h"
#include "customers/checkout/CashierController.h"
#include "customers/staff/WorkersManager.h"
#include "shopfloor/registry/LinnetController.h"

namespace customers {

int GetSalary(const core::WorkerData& worker) {
    const business::OfficeUpgrade* building = business::OfficeUpgrade::Instance();
    // Each level of shop and warehouse adds 5 to the pay of everyone: with levels 2 and 3, a base
    // of 60 becomes 85.
    return worker.salary + (building ? 5 * (building->shopAreaLevel + building->warehouseAreaLevel) : 0);
}

int GetCashierSalaries() {
    const core::ContainerManager* catalogue = core::ContainerManager::Instance();
    const shopfloor::LinnetController* shop = shopfloor::LinnetController::Instance();
    // An empty list has no first entry to take the pay from below.
    if (!catalogue || !shop || catalogue->baseCashierWorkerData->allWorkerDataList.empty()) return 0;
    const auto hired = std::count_if(shop->cashierList.begin(), shop->cashierList.end(),
                                     [](const auto& desk) { return desk && desk->HasWorker(); });
    // All cashiers earn the same, whoever stands at the desk.
    return static_cast<int>(hired) * GetSalary(catalogue->baseCashierWorkerData->allWorkerDataList.front()->workerData);
}

int GetStoreAndStorageWorkerSalaries() {
    const core::ContainerManager* catalogue = core::ContainerManager::Instance();
    const WorkersManager* staff = WorkersManager::Instance();
    if (!catalogue || !staff) return 0;
    int sum = 0;
    for (const auto& workers : {catalogue->baseStorageWorkerData, catalogue->baseAisleWorkerData})
        for (const auto& worker : workers->allWorkerDataList)
            if (staff->workersSaveDataHolder.HasWorker(worker->workerData.specialId))
                sum += GetSalary(worker->workerData);
    return sum;
}

namespace {
// The comma makes a value of the registration, so it runs when the program starts, without a call
// from elsewhere. The listener adds to the sum and leaves what others have put there.
const bool listens = (business::RentInvoicesManager::AddSalaries.Add(
                          [](int& sum) { sum += GetCashierSalaries() + GetStoreAndStorageWorkerSalaries(); }),
                      true);
}

}  // namespace customers
