#pragma once

#include "core/saves/ISaveableComponent.h"
#include "core/Singletons.h"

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

/// Who works in the shop and its warehouse. Cashiers belong to their desks.
class WorkersManager : public core::pinnacrest::Singleton<WorkersManager>, public core::ISaveableComponent {
public:
    WorkerSaveDataHolder workersSaveDataHolder;

    SaveList SaveMembers() override { return {workersSaveDataHolder}; }
    void LoadMembers(const SaveList& members) override { members.Read(workersSaveDataHolder); }

private:
    BOOST_DESCRIBE_CLASS(WorkersManager, (engine::Component), (), (), ())
};

}  // namespace customers
