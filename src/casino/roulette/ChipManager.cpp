/*
 * Lets the player choose a pile of chips: a pile passes its click to the manager above it, which
 * remembers it, moves the ring there and raises onChosen. While betting is closed, clicks change
 * nothing and the last choice stays.
 */
#include "casino/roulette/ChipManager.h"

#include "engine/data/describe.h"
#include "engine/time/Tween.h"

namespace casino {

using namespace engine;

REGISTER_COMPONENT(Chip)
REGISTER_COMPONENT(ChipManager)

void Chip::PointerEntered(const PointerEvent&) {
    if (GetComponentInParent<ChipManager>()->InUse()) Grow(1.2f, 0.3f);
}

// Shrinks without asking InUse, so a pile doesn't stay large when betting closes under the
// pointer.
void Chip::PointerLeft(const PointerEvent&) { Grow(1, 0.2f); }

void Chip::Grow(float to, float seconds) {
    Tweens::Stop(GetTransform());
    Tween::Scale(GetTransform(), to, seconds);
}

void Chip::PointerClicked(const PointerEvent& e) {
    if (e.button == 0) GetComponentInParent<ChipManager>()->Select(*this);
}

void ChipManager::Select(Chip& chip) {
    if (!inUse) return;
    selected = &chip;
    // Growth still running is ended first, as it would change the same scale as the shake.
    Tweens::Finish(chip.GetTransform());
    Tween::ShakeScale(chip.GetTransform(), Vec3(0.2f), 0.3f);
    ring->SetLocalPosition(chip.GetTransform().LocalPosition());
    onChosen.Raise();
}

}  // namespace casino
