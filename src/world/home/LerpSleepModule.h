#pragma once

#include "core/effects/Easer.h"
#include "engine/graphics/Camera.h"
#include "engine/time/Routine.h"
#include "player/Character.h"

namespace world {

/// Carries the player's view onto the bed and back. It has a camera of its own for that; the eyes stay in their place.
class LerpSleepModule : public player::CharacterBehaviour {
public:
    void DoSleepEffects(engine::Vec3 position, engine::Quat rotation, float duration);
    void DoWakeUpEffects(float duration);

protected:
    void WhenDisabled() override { m_Camera->Object().SetActive(false); }

private:
    engine::Routine Glide(engine::Vec3 position, engine::Quat rotation, float duration, bool wakesUp);

    engine::Ref<engine::VirtualCamera> m_Camera;  // switched off while the player is up
    core::Easings::Function m_EasingFunction = core::Easings::Function::QuadraticEaseInOut;
    engine::RoutineRef gliding;

    BOOST_DESCRIBE_CLASS(LerpSleepModule, (player::CharacterBehaviour), (), (), (m_Camera, m_EasingFunction))
};

}  // namespace world
