#pragma once

#include "casino/SlotMachineController.h"
#include "engine/ui/Pointer.h"
#include "player/OutlinableFerrow.h"

namespace casino {

/// The arm of the slot machine. A click pulls it, which costs something; it is lit while that is possible.
class MachineArm : public engine::Component, public engine::PointerTarget {
public:
    /// Whether somebody sits there who may pull it.
    void SetActive(bool on);
    void Pull();  // if they can pay
    void MoveAndReset();

    void PointerPressed(const engine::PointerEvent& press) override;

protected:
    void WhenCreated() override;

private:
    void ShowOutline();

    engine::Ref<SlotMachineController> slotMachineController;
    int pricesMachine = 50;  // dollars
    bool isActive = false;

    BOOST_DESCRIBE_CLASS(MachineArm, (engine::Component), (SetActive, Pull), (), (slotMachineController, pricesMachine))
};

}  // namespace casino
