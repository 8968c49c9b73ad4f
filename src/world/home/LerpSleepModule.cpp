#include "world/home/LerpSleepModule.h"

#include "engine/data/describe.h"
#include "engine/time/Time.h"

namespace world {

using namespace engine;

REGISTER_COMPONENT(LerpSleepModule)

void LerpSleepModule::DoSleepEffects(Vec3 position, Quat rotation, float duration) {
    const Transform& eyes = *GetCharacter()->ViewTransform();
    m_Camera->GetTransform().SetPositionAndRotation(eyes.Position(), eyes.Rotation());
    m_Camera->Object().SetActive(true);
    gliding.Stop();
    gliding = StartRoutine(Glide(position, rotation, duration, false));
}

void LerpSleepModule::DoWakeUpEffects(float duration) {
    const Transform& eyes = *GetCharacter()->ViewTransform();
    gliding.Stop();
    gliding = StartRoutine(Glide(eyes.Position(), eyes.Rotation(), duration, true));
}

Routine LerpSleepModule::Glide(Vec3 position, Quat rotation, float duration, bool wakesUp) {
    Transform& view = m_Camera->GetTransform();
    const Vec3 from = view.Position();
    const Quat turnedFrom = view.Rotation();
    for (float time = 0; time < duration;) {
        co_await NextFrame{};
        time += Time::delta;
        const float share = core::Easings::Interpolate(Clamp01(time / duration), m_EasingFunction);
        view.SetPositionAndRotation(glm::mix(from, position, share), glm::slerp(turnedFrom, rotation, share));
    }
    if (wakesUp) m_Camera->Object().SetActive(false);
}

}  // namespace world
