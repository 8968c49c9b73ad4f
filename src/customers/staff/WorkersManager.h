#pragma once

#include "core/Singletons.h"
#include "core/catalogue/WorkerData.h"
#include "core/saves/ISaveableComponent.h"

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

/// Colours of the theme, by their names; empty ones are as usual.
struct Uniform {
    std::string shirt, apron;
    BOOST_DESCRIBE_CLASS(Uniform, (), (shirt, apron), (), ())
};

/// Who works in the shop and its warehouse. Cashiers belong to their desks. WorkerSpawner lets them come and go.
class WorkersManager : public core::pinnacrest::Singleton<WorkersManager>, public core::ISaveableComponent {
public:
    static inline engine::Event<const core::WorkerData*> OnWorkerHire, OnWorkerDismissal;

    WorkerSaveDataHolder workersSaveDataHolder;

    /// The screen that asks for it takes the money. Nobody is hired twice.
    void HireWorker(const core::WorkerData& worker);
    void DismissalWorker(const core::WorkerData& worker);

    /// What women and men at each kind of work wear. Raise the event after a change.
    Uniform& UniformOf(core::WorkerType work, bool isMan);
    static inline engine::Event<> OnWorkerUniformCustomize;

    SaveList SaveMembers() override { return {workersSaveDataHolder, uniforms}; }
    void LoadMembers(const SaveList& members) override { members.Read(workersSaveDataHolder, uniforms); }

private:
    std::vector<Uniform> uniforms;

    BOOST_DESCRIBE_CLASS(WorkersManager, (engine::Component), (workersSaveDataHolder), (), ())
};

}  // namespace customers
