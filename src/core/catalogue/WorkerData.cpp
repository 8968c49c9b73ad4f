/*
 * Registers the worker assets and looks workers up by specialId.
 */
#include "core/catalogue/WorkerData.h"

#include "engine/data/describe.h"

namespace core {

REGISTER_ASSET(WorkersScriptableObject)
REGISTER_ASSET(BaseWorkersScriptableObject)

WorkersScriptableObject* BaseWorkersScriptableObject::GetWorkerScriptableObjectBySpecialId(
    std::string_view specialId) const {
    // The first match in list order wins; unset entries are passed over.
    return FindOrFirst(allWorkerDataList,
                       [&](const WorkersScriptableObject& worker) { return worker.workerData.specialId == specialId; });
}

}  // namespace core
