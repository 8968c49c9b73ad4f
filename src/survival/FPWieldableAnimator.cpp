/*
 * Blends a held thing between raised (0) and lowered (1). Equipping and holstering set a goal
 * through Go, UpdateTransform advances the progress, and Lowered turns it into an eased height.
 */
#include "survival/FPWieldableAnimator.h"

#include "engine/data/describe.h"
#include "engine/time/Ease.h"

namespace survival {

using namespace engine;

REGISTER_COMPONENT(FPWieldableAnimator)

void FPWieldableAnimator::WhenCreated() {
    WGTWieldableEventsListener::WhenCreated();
    if (auto* mixer = GetComponent<player::MotionMixer>()) mixer->AddMixedMotion(this);
}

void FPWieldableAnimator::OnWieldableEquipped() {
    WGTWieldableEventsListener::OnWieldableEquipped();
    // Go starts from the present height, so this makes it begin fully lowered whatever the last
    // move left behind.
    from = to = 1;
    Go(0, Wieldable()->EquipDuration());
}

void FPWieldableAnimator::OnWieldableHolstered(float holsterSpeed) {
    // A speed of 2 halves the time.
    Go(1, Wieldable()->HolsterDuration() / holsterSpeed);
}

void FPWieldableAnimator::Go(float lowered, float seconds) {
    // Read before the goal and progress change, so a move broken off halfway continues without a
    // jump.
    from = Lowered();
    to = lowered;
    progress = 0;
    duration = seconds;
}

float FPWieldableAnimator::Lowered() const {
    return Lerp(from, to, Eased(to == 0 ? Ease::OutQuad : Ease::InQuad, progress));
}

void FPWieldableAnimator::UpdateTransform(float delta) {
    // A duration of 0 finishes at once instead of dividing by it.
    progress = duration > 0 ? std::min(progress + delta / duration, 1.0f) : 1;
}

}  // namespace survival
