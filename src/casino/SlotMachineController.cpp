/*
 * Spins the reels, pays what they show and turns them back to rest. The result is fixed as soon as
 * StartSpin has set the reels going, since `now` holds their targets and not where they are at the
 * moment. Show pays when the last reel stops, while SetMachine runs beside it on its own clock and
 * frees the machine. Begin has to come before StartSpin, as it sets the price that both compare
 * with.
 */
#include "casino/SlotMachineController.h"

#include "casino/CasinoTable.h"
#include "core/GAFerrow.h"
#include "core/record/PlayerDatabase.h"
#include "engine/data/describe.h"
#include "engine/sound/Sound.h"
#include "engine/time/Random.h"

#include <array>

namespace casino {

using namespace engine;

REGISTER_COMPONENT(SlotMachineController)

namespace {

constexpr float eighth = 360.0f / SlotMachineController::faces;

}  // namespace

int SlotMachineController::Prize(std::span<const int> shown) {
    // Faces 1 and 5 carry the same symbol, so 1, 5, 1 are three of a kind and bring 1000, while 0,
    // 4, 0 bring 2500. A pair, as in 1, 5, 2, brings 25.
    std::array<int, symbols> count{};
    for (const int face : shown) ++count[static_cast<std::size_t>(face % symbols)];
    if (count[0] >= 3) return 2500;
    if (std::ranges::any_of(count, [](int n) { return n >= 3; })) return 1000;
    return std::ranges::count(count, 2) > 0 ? 25 : 0;
}

void SlotMachineController::WhenCreated() {
    // The list needs a face for every reel, as both are indexed alike.
    now = rest;
    for (std::size_t reel = 0; reel < spinList.size(); ++reel)
        spinList[reel]->SetLocalEulerAngles({eighth * float(now[reel]), 0, 0});
}

void SlotMachineController::Begin(int paid) {
    isBusy = true;
    price = owed = paid;
}

/// `toFace` may lie some turns ahead.
Tween SlotMachineController::Turn(std::size_t reel, int toFace, float seconds) {
    Transform& turned = *spinList[reel];
    // For 37 the reel runs on to 1665 degrees, four turns and 225 degrees, and face 5 is noted.
    const int from = std::exchange(now[reel], toFace % faces);
    const auto turn = [&turned](float degrees) { turned.SetLocalEulerAngles({degrees, 0, 0}); };
    return Tween::Count(turned, eighth * float(from), eighth * float(toFace), seconds, turn).SetEase(Ease::OutQuart);
}

void SlotMachineController::StartSpin() {
    turning = static_cast<int>(spinList.size());
    spinning->Play();
    for (std::size_t reel = 0; reel < spinList.size(); ++reel)
        Turn(reel, Random::Int(4 * faces, 5 * faces), Random::Float(1.5f, 2.5f)).WhenDone(this, [this, reel] {
            Sound::PlayAt("casino/reel_stop", spinList[reel]->Position());
            if (--turning == 0) Show();
        });
    // From here a save counts the prize instead of the price, although the reels still turn.
    owed = Prize(now);
    StartRoutine(SetMachine());
}

/// The last reel has stopped.
void SlotMachineController::Show() {
    spinning->Stop();
    // Once paid it is no longer owed, or a save would count it again.
    const int prize = std::exchange(owed, 0);
    if (prize > 0) core::PlayerDatabase::Instance()->UpdatePocketMoneyCount(Money(prize), true);
    table->ShowResult(prize > 0 ? prize : -price, price);
    if (prize > price) core::GAFerrow::SendEvent("JackPotWin");
    if (prize == 0) core::GAFerrow::SendEvent("JackPotLose");
}

Routine SlotMachineController::SetMachine() {
    // Asked before the reels turn back, which overwrites `now`. They stop after 2.5 seconds at the
    // latest, so even a loss can be seen for a moment.
    co_await Seconds(Prize(now) > price ? 5.0f : 3.0f);  // one wants to look at a win
    for (std::size_t reel = 0; reel < spinList.size(); ++reel) Turn(reel, rest[reel], 0.5f);
    co_await Seconds(1.5f);
    // This comes before the event, because MachineArm asks IsBusy when it hears it.
    isBusy = false;
    onFree.Raise();
}

}  // namespace casino
