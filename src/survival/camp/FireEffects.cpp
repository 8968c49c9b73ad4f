#include "survival/camp/FireEffects.h"

#include "engine/data/describe.h"
#include "engine/time/Time.h"
#include "engine/time/Tween.h"

namespace survival {

using namespace engine;

REGISTER_COMPONENT(FireEffects)

void FireEffects::Burn(bool on) {
    if (burns == on) return;
    burns = on;
    sinceOut = 0;
    if (on) Object().SetActive(true);
    Tweens::Stop(*flames);
    if (on) Tween::Scale(*flames, 1, 0.4f).SetFrom(0).SetEase(Ease::OutBack);
    else Tween::Scale(*flames, 0, 0.25f);
    for (Particles* cloud : GetComponentsInChildren<Particles>(true)) on ? cloud->Play() : cloud->Stop();
    for (core::LightEffect* light : GetComponentsInChildren<core::LightEffect>(true))
        on ? light->Play(true) : light->Stop(true);
}

void FireEffects::EachFrame() {
    constexpr float lastSmoke = 4;  // seconds
    auto& sound = Need<AudioSource>();
    sound.volume = Lerp(sound.volume, burns ? volume : 0, Clamp01(Time::delta));
    for (core::LightEffect* light : GetComponentsInChildren<core::LightEffect>())
        light->IntensityMultiplier = intensity;
    if (burns || (sinceOut += Time::delta) < lastSmoke) return;
    sound.volume = 0;
    Object().SetActive(false);
}

}  // namespace survival
