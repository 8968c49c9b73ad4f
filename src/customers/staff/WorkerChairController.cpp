/*
 * Keeps whether a chair is taken and bars interaction with the furniture meanwhile; whoever takes
 * it has to give it back, even if he never sat down.
 */
#include "customers/staff/WorkerChairController.h"

#include "engine/data/describe.h"
#include "shopfloor/furniture/FurnitureInteract.h"
#include "shopfloor/placing/Placeable.h"

namespace customers {

REGISTER_COMPONENT(WorkerChairController)

void WorkerChairController::WhenCreated() { placeable = &Need<shopfloor::Placeable>(); }

void WorkerChairController::SetHasWorker(bool taken) {
    hasWorker = taken;
    Need<shopfloor::FurnitureInteract>().SetInteractionEnabled(!taken);
}

}  // namespace customers
