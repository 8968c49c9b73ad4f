/*
 * Flies chips between the piles, the stake and the bank. The count in clickChip changes when a
 * flight starts, while the staked pile is mostly redrawn when it lands. The two routines end only
 * after their last pile has arrived, so whoever awaits them finds the chips at rest.
 */
#include "casino/SafeBlackJack.h"

#include "engine/data/describe.h"
#include "engine/sound/Sound.h"
#include "engine/time/Tween.h"

namespace casino {

using namespace engine;

REGISTER_COMPONENT(SafeBlackJack)

namespace {

constexpr float betweenPiles = 0.2f;  // seconds

}  // namespace

void SafeBlackJack::Fly(const ChipCasino& chip, int count, Vec3 from, Vec3 to, std::function<void()> landed) {
    // It stays inactive until shape and place are set, so that it isn't seen elsewhere first.
    SceneObject& pile = World::Get().CreateInactive("Chips on their way");
    pile.AddComponent<Model>().SetShape(chip.Shape(count));
    pile.GetTransform().SetPosition(from);
    pile.SetActive(true);
    Sound::PlayAt("casino/chips", from);
    if (count == 1) Tween::TurnBy(pile.GetTransform(), {360, 0, 0}, chipFlip).SetEase(Ease::Linear);
    Tween::Jump(pile.GetTransform(), to, jumpFloat, 1, chipFlip)
        .SetEase(Ease::Linear)
        .WhenDone(this, [&pile, landed = std::move(landed)] {
            Destroy(&pile);
            landed();
        });
}

void SafeBlackJack::PutDown(ChipCasino& chip, std::function<void()> landed) {
    // Top gives the place of the next chip, so it is read before the count goes up.
    const Vec3 top = chip.Top();
    // A chip in the air counts already, so the next click aims above it.
    ++chip.clickChip;
    Fly(chip, 1, chip.GetTransform().Position(), top, [&chip, landed = std::move(landed)] {
        chip.ShowStaked();
        landed();
    });
}

void SafeBlackJack::TakeBack() {
    for (const Ref<ChipCasino>& chip : chipCasinoList) {
        const int count = std::exchange(chip->clickChip, 0);
        chip->ShowStaked();
        if (count > 0) Fly(*chip, count, chip->Top(), chip->GetTransform().Position(), [] {});
    }
}

Routine SafeBlackJack::PlayerAddBankerBed() {
    for (const Ref<ChipCasino>& chip : chipCasinoList) {
        const int count = chip->clickChip;
        if (count == 0) continue;
        const Vec3 top = chip->Top();
        // The count doubles: 3 chips become 6, and the 3 of the bank fly to where the fourth would
        // lie.
        chip->clickChip += count;
        Fly(*chip, count, chip->safePile->Position(), top, [chip] { chip->ShowStaked(); });
        co_await Seconds(betweenPiles);
    }
    // The last pile may still be in the air, as a flight takes longer than the pause between two
    // by default.
    co_await Seconds(chipFlip);
}

Routine SafeBlackJack::FinishedStatus(bool playerWin) {
    for (const Ref<ChipCasino>& chip : chipCasinoList) {
        const int count = std::exchange(chip->clickChip, 0);
        if (count == 0) continue;
        chip->ShowStaked();
        const Vec3 from = chip->staked->GetTransform().Position();
        // The count includes what the bank has laid beside it: 3 chips of 100 matched by 3 more
        // pay 600.
        const int worth = playerWin ? count * chip->chipValue : 0;
        Fly(*chip, count, from, (playerWin ? playerBedPosition : chip->safePile)->Position(), [this, worth] {
            if (worth > 0) onPaid.Raise(worth);
        });
        co_await Seconds(betweenPiles);
    }
    co_await Seconds(chipFlip);
}

}  // namespace casino
