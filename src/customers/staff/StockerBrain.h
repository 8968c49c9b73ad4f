#pragma once

#include "customers/staff/BrainBase.h"
#include "customers/staff/WorkerUtility.h"

#include <map>

namespace customers {

/// What shelf stockers and warehouse workers have in common: they fetch boxes and bring them to racks.
class StockerBrain : public BrainBase {
protected:
    /// The box that it holds, if any.
    shopfloor::ProductBoxController* CarriedBox() const;
    engine::Routine GoToCarryableObject(BoxPick pick);
    engine::Routine FindEmptyStorageAndGoForDropBox();
    /// Whether nobody who does the same work has said today that this product has to wait. Null: none has to.
    bool IsNews(const core::ProductData* product);

private:
    std::map<const core::ProductData*, int> toldOn;  // the last day on which it said so

    BOOST_DESCRIBE_CLASS(StockerBrain, (BrainBase), (), (), ())
};

/// Keeps the shelves filled from the boxes on the racks and in the delivery area.
class StoreWorkerBrain : public StockerBrain {
public:
    /// There is nothing to do but with this product, and no board for that yet.
    static inline engine::Event<const core::ProductData&> WaitsForBoard;

    engine::Routine UpdateBrain() override;

private:
    engine::Routine GoToShelfForFill(ShelfPick pick);
    engine::Routine PutAside();
    void SayWhyWaiting();

    BOOST_DESCRIBE_CLASS(StoreWorkerBrain, (StockerBrain), (), (), ())
};

/// Brings what has been delivered to the racks.
class StorageWorkerBrain : public StockerBrain {
public:
    /// This has been delivered, and no rack has a place for it.
    static inline engine::Event<const core::ProductData&> FindsNoPlace;

    engine::Routine UpdateBrain() override;

private:
    BOOST_DESCRIBE_CLASS(StorageWorkerBrain, (StockerBrain), (), (), ())
};

}  // namespace customers
