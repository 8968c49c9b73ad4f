#pragma once

#include "player/Character.h"
#include "shopfloor/carry/Carryable.h"

namespace shopfloor {

/// Holds one thing before the body: the player's arms, a worker's arms. Things are taken up with Carryable::Carry.
class CarryControllerBase : public player::CharacterBehaviour {
public:
    engine::Ref<engine::Transform> carryPoint;
    engine::Ref<Carryable> currentCarryable;
    bool Moving = false;  // holds something

    virtual void CarryObject(Carryable& thing);  // called by Carryable::Carry
    virtual void ThrowCarryObject();
    virtual void StopCarry();  // whoever takes over what is held calls this first
    virtual void OpenClose();
    void DestroyCarryObject();

protected:
    /// The arms are empty from now on, and what they held is as large as it was. Null when they were empty.
    Carryable* LetGo();

private:
    BOOST_DESCRIBE_CLASS(CarryControllerBase, (player::CharacterBehaviour), (carryPoint), (), ())
};

}  // namespace shopfloor
