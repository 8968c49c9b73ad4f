#include "core/catalogue/WorkerData.h"

#include "business/OfficeUpgrade.h"
#include "core/catalogue/ContainerManager.h"
#include "customers/checkout/CashierController.h"
#include "customers/staff/WorkersManager.h"
#include "engine/data/describe.h"
#include "shopfloor/registry/LinnetController.h"

namespace core {

REGISTER_ASSET(WorkersScriptableObject)
REGISTER_ASSET(BaseWorkersScriptableObject)

int WorkerData::GetSalary() const {
    const shopfloor::LinnetController* shop = shopfloor::LinnetController::Instance();
    if (!shop || !shop->officeUpgrade) return salary;
    return salary + 5 * (shop->officeUpgrade->shopAreaLevel + shop->officeUpgrade->warehouseAreaLevel);
}

WorkersScriptableObject* BaseWorkersScriptableObject::GetWorkerScriptableObjectBySpecialId(
    std::string_view specialId) const {
    return FindOrFirst(allWorkerDataList,
                       [&](const WorkersScriptableObject& worker) { return worker.workerData.specialId == specialId; });
}

int BaseWorkersScriptableObject::GetCashierSalaries() {
    const ContainerManager* catalogue = ContainerManager::Instance();
    const shopfloor::LinnetController* shop = shopfloor::LinnetController::Instance();
    if (!catalogue || !shop || catalogue->baseCashierWorkerData->allWorkerDataList.empty()) return 0;
    const auto hired = std::count_if(shop->cashierList.begin(), shop->cashierList.end(), [](const auto& desk) {
        return desk && !desk->workerScriptableObjectSpecialId.empty();
    });
    // All cashiers earn the same, whoever stands at the desk.
    return static_cast<int>(hired) *
           catalogue->baseCashierWorkerData->allWorkerDataList.front()->workerData.GetSalary();
}

int BaseWorkersScriptableObject::GetStoreAndStorageWorkerSalaries() {
    const ContainerManager* catalogue = ContainerManager::Instance();
    const customers::WorkersManager* staff = customers::WorkersManager::Instance();
    if (!catalogue || !staff) return 0;
    int sum = 0;
    for (const auto& workers : {catalogue->baseStorageWorkerData, catalogue->baseAisleWorkerData})
        for (const auto& worker : workers->allWorkerDataList)
            if (staff->workersSaveDataHolder.HasWorker(worker->workerData.specialId))
                sum += worker->workerData.GetSalary();
    return sum;
}

}  // namespace core
