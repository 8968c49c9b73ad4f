#pragma once

#include "customers/staff/WorkerCarryController.h"
#include "customers/staff/WorkerName.h"
#include "customers/visit/AIController.h"

namespace customers {

/// The body of a shelf stocker or warehouse worker. What it does says the BrainsController beside it.
class WorkerController : public AIController {
public:
    engine::Ref<WorkerCarryController> carryController;
    engine::Ref<WorkerName> workerName;

protected:
    void WhenCreated() override;

private:
    BOOST_DESCRIBE_CLASS(WorkerController, (AIController), (workerName), (), ())
};

}  // namespace customers
