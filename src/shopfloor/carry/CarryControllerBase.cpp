#include "shopfloor/carry/CarryControllerBase.h"

#include "engine/data/describe.h"
#include "shopfloor/carry/Openable.h"

namespace shopfloor {

REGISTER_COMPONENT(CarryControllerBase)

void CarryControllerBase::CarryObject(Carryable& thing) {
    thing.ScaleForCarrying();
    currentCarryable = &thing;
    Moving = true;
}

Carryable* CarryControllerBase::LetGo() {
    Moving = false;
    Carryable* thing = std::exchange(currentCarryable, nullptr);
    if (thing) thing->ScaleBack();
    return thing;
}

void CarryControllerBase::ThrowCarryObject() {
    if (Carryable* thing = LetGo()) thing->Throw();
}

void CarryControllerBase::StopCarry() {
    if (Carryable* thing = LetGo()) thing->CarryStop();
}

void CarryControllerBase::OpenClose() {
    if (currentCarryable && currentCarryable->openable) currentCarryable->openable->OpenClose(true);
}

void CarryControllerBase::DestroyCarryObject() {
    const engine::Ref<Carryable> thing = currentCarryable;
    StopCarry();
    if (thing) engine::Destroy(&thing->Object());
}

}  // namespace shopfloor
