/*
 * Turns a click on the arm into a paid spin. Pull checks that somebody sits there, that the
 * machine is free and that the price can be paid; MoveAndReset then takes the money and moves the
 * arm. The outline follows both the seat and the machine, whose onFree lights it again.
 */
#include "casino/MachineArm.h"

#include "casino/lastDollar.h"
#include "core/GAFerrow.h"
#include "core/record/PlayerDatabase.h"
#include "engine/data/describe.h"
#include "engine/sound/Sound.h"
#include "engine/time/Tween.h"

namespace casino {

using namespace engine;

REGISTER_COMPONENT(MachineArm)

void MachineArm::WhenCreated() { slotMachineController->onFree.Add(this, &MachineArm::ShowOutline); }

void MachineArm::SetActive(bool on) {
    isActive = on;
    ShowOutline();
}

void MachineArm::ShowOutline() {
    auto& outline = Need<player::OutlinableFerrow>();
    if (isActive && !slotMachineController->IsBusy()) outline.ActiveOutline();
    else outline.DisableOutline();
}

void MachineArm::PointerPressed(const PointerEvent& press) {
    if (press.button == 0) Pull();
}

void MachineArm::Pull() {
    if (isActive && !slotMachineController->IsBusy() && CanStake(pricesMachine)) MoveAndReset();
}

void MachineArm::MoveAndReset() {
    if (slotMachineController->IsBusy()) return;
    // This makes the machine busy before anything else, so that a second click is turned away and
    // ShowOutline puts out the light.
    slotMachineController->Begin(pricesMachine);
    ShowOutline();
    core::PlayerDatabase::Instance()->UpdatePocketMoneyCount(-Money(pricesMachine), true);
    core::GAFerrow::SendEvent("JackPotPlay");
    Sound::PlayAt("casino/lever", GetTransform().Position());
    // The reels start only once the arm is down, a second later.
    Tween::TurnLocal(GetTransform(), Vec3(75, 0, 0), 1).SetEase(Ease::OutBounce).WhenDone(this, [this] {
        slotMachineController->StartSpin();
        Tween::TurnLocal(GetTransform(), Vec3(0), 1).SetEase(Ease::OutBounce);
    });
}

}  // namespace casino
