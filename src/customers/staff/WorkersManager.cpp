/*
 * Keeps the list of those who are hired and the colours of their uniforms, both of which go into
 * the save. Hiring and dismissal raise their events just when the list has really changed.
 */
#include "customers/staff/WorkersManager.h"

#include "core/catalogue/WorkerData.h"
#include "engine/data/describe.h"

namespace customers {

REGISTER_COMPONENT(WorkersManager)

bool WorkerSaveDataHolder::HasWorker(std::string_view workerDataSpecialId) const {
    return std::any_of(allWorkerSaveDataList.begin(), allWorkerSaveDataList.end(), [&](const WorkerSaveData& worker) {
        return worker.workerDataScriptableObjectSpecialId == workerDataSpecialId;
    });
}

Uniform& WorkersManager::UniformOf(core::WorkerType work, bool isMan) {
    // Two entries for each kind of work, women first: kind 1 has 2 and 3. The position is saved,
    // so the order of the kinds has to stay. Growing the list makes references from earlier calls
    // invalid.
    const auto index = 2 * static_cast<std::size_t>(work) + (isMan ? 1 : 0);
    if (uniforms.size() <= index) uniforms.resize(index + 1);
    return uniforms[index];
}

void WorkersManager::HireWorker(const core::WorkerData& worker) {
    if (workersSaveDataHolder.HasWorker(worker.specialId)) return;
    workersSaveDataHolder.allWorkerSaveDataList.push_back({worker.specialId});
    // The list comes first, so that listeners who ask for this worker already find him.
    OnWorkerHire.Raise(&worker);
}

void WorkersManager::DismissalWorker(const core::WorkerData& worker) {
    if (std::erase_if(workersSaveDataHolder.allWorkerSaveDataList, [&](const WorkerSaveData& hired) {
            return hired.workerDataScriptableObjectSpecialId == worker.specialId;
        }))
        OnWorkerDismissal.Raise(&worker);
}

}  // namespace customers
