#include "customers/staff/BrainsController.h"

#include "engine/data/describe.h"

namespace customers {

using namespace engine;

REGISTER_COMPONENT(BrainsController)

void BrainsController::WhenCreated() { brains = GetComponents<BrainBase>(); }

/// Begins, and begins again if something went wrong in the middle of a job.
void BrainsController::EachFrame() {
    if (!turns.IsRunning()) turns = StartRoutine(TakeTurns());
}

Routine BrainsController::TakeTurns() {
    while (true)
        for (BrainBase* brain : brains) {
            co_await Seconds(1);
            do {
                brain->working = true;
                co_await brain->UpdateBrain();
            } while (brain->working);
        }
}

}  // namespace customers
