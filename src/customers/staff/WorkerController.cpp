/*
 * Looks up the carrying component once at creation, for the brains to reach it here.
 */
#include "customers/staff/WorkerController.h"

#include "engine/data/describe.h"

namespace customers {

REGISTER_COMPONENT(WorkerController)

void WorkerController::WhenCreated() {
    AIController::WhenCreated();
    carryController = &Need<WorkerCarryController>();
}

}  // namespace customers
