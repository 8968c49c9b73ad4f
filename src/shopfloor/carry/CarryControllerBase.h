#pragma once

#include "player/Character.h"

namespace shopfloor {

class Carryable;

/// Holds one thing before the body: the player's arms, a worker's arms.
class CarryControllerBase : public player::CharacterBehaviour {
public:
    engine::Ref<engine::Transform> carryPoint;
    engine::Ref<Carryable> currentCarryable;
    bool Moving = false;  // holds something

    virtual void CarryObject(Carryable& thing);  // called by Carryable::Carry
    virtual void ThrowCarryObject();
    virtual void StopCarry();
    virtual void OpenClose();
    void DestroyCarryObject();

private:
    BOOST_DESCRIBE_CLASS(CarryControllerBase, (player::CharacterBehaviour), (carryPoint), (), ())
};

}  // namespace shopfloor
