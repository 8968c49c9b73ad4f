#include "survival/hands/FPWieldableAnimator.h"

#include "core/input/InputManager.h"
#include "engine/data/describe.h"
#include "engine/time/Ease.h"
#include "player/PlayerPauseHandler.h"

namespace survival {

using namespace engine;

REGISTER_COMPONENT(FPWieldableAnimator)

void FPWieldableAnimator::WhenCreated() {
    WGTWieldableEventsListener::WhenCreated();
    if (auto* mixer = GetComponent<player::MotionMixer>()) mixer->AddMixedMotion(this);
    GetTransform().SetLocalPosition(MotionPosition());  // or it would be seen for a moment before it comes up
    for (const AnimatorParameterEvent& event : m_AnimationSettings)
        OnEvents(event.EventNames, [this, &event](float) {
            for (const core::AnimatorParameterTrigger& parameter : event.m_Parameters)
                if (m_Animator) parameter.TriggerParameter(*m_Animator);
        });
}

void FPWieldableAnimator::OnWieldableEquipped() {
    WGTWieldableEventsListener::OnWieldableEquipped();
    isHeld = true;
    from = to = 1;  // the next frame brings it up
}

void FPWieldableAnimator::OnWieldableHolstered(float holsterSpeed) {
    isHeld = false;
    Go(1, Wieldable()->HolsterDuration() / holsterSpeed);
}

void FPWieldableAnimator::Go(float lowered, float seconds) {
    from = Lowered();
    to = lowered;
    progress = 0;
    duration = seconds;
}

float FPWieldableAnimator::Lowered() const {
    return Lerp(from, to, Eased(to == 0 ? Ease::OutQuad : Ease::InQuad, progress));
}

bool FPWieldableAnimator::AreHandsFree() const {
    const auto* input = core::InputManager::Instance();
    const auto* pause = Character() ? Character()->GetModule<player::PlayerPauseHandler>() : nullptr;
    return (!input || input->CurrentPlayerActionType == core::PlayerActionType::Normal) &&
           (!pause || !pause->StopPauseHandler);
}

void FPWieldableAnimator::UpdateTransform(float delta) {
    const float wanted = AreHandsFree() ? 0 : 1;
    if (isHeld && wanted != to) Go(wanted, wanted == 0 ? Wieldable()->EquipDuration() : Wieldable()->HolsterDuration());
    progress = duration > 0 ? std::min(progress + delta / duration, 1.0f) : 1;
}

}  // namespace survival
