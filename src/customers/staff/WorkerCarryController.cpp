/*
 * Keeps the pose of a worker in step with what the base class carries: arms up for a load, down
 * when it is thrown or given up. Lift is the way in for a worker who takes something, and adds the
 * movement to his chest.
 */
#include "customers/staff/WorkerCarryController.h"

#include "engine/data/describe.h"
#include "engine/time/Tween.h"
#include "shopfloor/boxes/ProductBoxController.h"
#include "world/people/Person.h"

namespace customers {

using namespace engine;

REGISTER_COMPONENT(WorkerCarryController)

void WorkerCarryController::CarryObject(shopfloor::Carryable& thing) {
    CarryControllerBase::CarryObject(thing);
    // WorkerUtility goes by this mark to find boxes that were put down outside the delivery area.
    if (auto* box = thing.GetComponent<shopfloor::ProductBoxController>()) box->isLeftToStaff = true;
    Need<world::Person>().Carry(world::Person::Load::Box);
}
void WorkerCarryController::ThrowCarryObject() {
    CarryControllerBase::ThrowCarryObject();
    Need<world::Person>().Carry(world::Person::Load::Nothing);
}
void WorkerCarryController::StopCarry() {
    CarryControllerBase::StopCarry();
    Need<world::Person>().Carry(world::Person::Load::Nothing);
}

void WorkerCarryController::Lift(shopfloor::Carryable& thing) {
    thing.Carry(*this);
    // The thing may not have come into these hands, and then its movement is left alone.
    if (currentCarryable != &thing) return;
    // It was on its way to where the player would hold it.
    Transform& transform = thing.GetTransform();
    // Two movements of the same transform would pull against each other, so the old one ends
    // first.
    Tweens::Stop(transform);
    Tween::MoveLocal(transform, {0, -0.2f, 0.06f}, 0.3f).SetEase(Ease::OutSine);
    Tween::TurnLocal(transform, Vec3(0), 0.3f).SetEase(Ease::OutSine);
}

}  // namespace customers
