/*
 * Ties the seat to the machine: the arm works only while somebody sits there.
 */
#pragma once

#include "casino/CasinoTable.h"
#include "casino/MachineArm.h"

namespace casino {

/// The place in front of the slot machine.
class SlotMachineIntreact : public CasinoTable {
public:
    // This holds after the player has left too, as a spin that has begun runs on without them.
    engine::Money Owed() const override { return engine::Money(reels->Owed()); }

protected:
    void OnSeated() override {
        CasinoTable::OnSeated();
        arm->SetActive(true);
    }
    void OnLeft() override {
        arm->SetActive(false);
        CasinoTable::OnLeft();
    }

private:
    engine::Ref<MachineArm> arm;
    engine::Ref<SlotMachineController> reels;

    BOOST_DESCRIBE_CLASS(SlotMachineIntreact, (CasinoTable), (), (), (arm, reels))
};

}  // namespace casino
