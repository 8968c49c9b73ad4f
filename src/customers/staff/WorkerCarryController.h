#pragma once

#include "shopfloor/carry/CarryControllerBase.h"

namespace customers {

/// The arms of a worker. They lift when there is something to hold.
class WorkerCarryController : public shopfloor::CarryControllerBase {
public:
    void CarryObject(shopfloor::Carryable& thing) override;
    void ThrowCarryObject() override;
    void StopCarry() override;

    /// Takes something up and holds it before the chest.
    void Lift(shopfloor::Carryable& thing);

private:
    BOOST_DESCRIBE_CLASS(WorkerCarryController, (shopfloor::CarryControllerBase), (), (), ())
};

}  // namespace customers
