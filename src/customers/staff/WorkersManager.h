#pragma once

#include "core/Singletons.h"
#include "core/saves/ISaveableComponent.h"

namespace core {
struct WorkerData;
}

namespace customers {

struct WorkerSaveData {
    std::string workerDataScriptableObjectSpecialId;  // in the catalogue of workers
    BOOST_DESCRIBE_CLASS(WorkerSaveData, (), (workerDataScriptableObjectSpecialId), (), ())
};

struct WorkerSaveDataHolder {
    std::vector<WorkerSaveData> allWorkerSaveDataList;  // in the order in which they were hired, each once

    bool HasWorker(std::string_view workerDataSpecialId) const;

    BOOST_DESCRIBE_CLASS(WorkerSaveDataHolder, (), (allWorkerSaveDataList), (), ())
};

/// Who works in the shop and its warehouse. Cashiers belong to their desks. WorkerSpawner lets them come and go.
class WorkersManager : public core::pinnacrest::Singleton<WorkersManager>, public core::ISaveableComponent {
public:
    static inline engine::Event<const core::WorkerData*> OnWorkerHire, OnWorkerDismissal;

    WorkerSaveDataHolder workersSaveDataHolder;

    /// The screen that asks for it takes the money. Nobody is hired twice.
    void HireWorker(const core::WorkerData& worker);
    void DismissalWorker(const core::WorkerData& worker);

    SaveList SaveMembers() override { return {workersSaveDataHolder}; }
    void LoadMembers(const SaveList& members) override { members.Read(workersSaveDataHolder); }

private:
    BOOST_DESCRIBE_CLASS(WorkersManager, (engine::Component), (workersSaveDataHolder), (), ())
};

}  // namespace customers
