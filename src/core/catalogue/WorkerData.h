#pragma once

#include "core/catalogue/catalogue.h"
#include "engine/data/Template.h"

namespace core {

enum class WorkerType { CashierWorker, StorageWorker, StoreWorker };
BOOST_DESCRIBE_ENUM(WorkerType, CashierWorker, StorageWorker, StoreWorker)

/// Somebody who can be hired.
struct WorkerData {
    std::string name;
    std::string specialId;
    int unlockLevel = 0;  // of the player
    int salary = 0;       // dollars a day in the smallest shop; what is paid today says customers::GetSalary
    WorkerType workerType = WorkerType::CashierWorker;
    engine::Ref<engine::Template> workerPrefab;
    std::string avatar;  // a picture

    BOOST_DESCRIBE_CLASS(WorkerData, (), (name, specialId, unlockLevel, salary, workerType, workerPrefab, avatar), (),
                         ())
};

class WorkersScriptableObject : public engine::Asset {
public:
    WorkerData workerData;

    BOOST_DESCRIBE_CLASS(WorkersScriptableObject, (engine::Asset), (workerData), (), ())
};

/// A catalogue of workers: cashiers, shelf stockers or warehouse workers.
class BaseWorkersScriptableObject : public engine::Asset {
public:
    std::vector<engine::Ref<WorkersScriptableObject>> allWorkerDataList;

    /// The first worker when there is none of this id; null when there are none at all.
    WorkersScriptableObject* GetWorkerScriptableObjectBySpecialId(std::string_view specialId) const;

    BOOST_DESCRIBE_CLASS(BaseWorkersScriptableObject, (engine::Asset), (allWorkerDataList), (), ())

protected:
    void WhenLoaded() override { FillFromFolder(allWorkerDataList, *this); }
};

}  // namespace core
