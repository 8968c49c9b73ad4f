#include "customers/WorkersManager.h"

#include "engine/data/describe.h"

namespace customers {

REGISTER_COMPONENT(WorkersManager)

bool WorkerSaveDataHolder::HasWorker(std::string_view workerDataSpecialId) const {
    return std::any_of(allWorkerSaveDataList.begin(), allWorkerSaveDataList.end(), [&](const WorkerSaveData& worker) {
        return worker.workerDataScriptableObjectSpecialId == workerDataSpecialId;
    });
}

}  // namespace customers
