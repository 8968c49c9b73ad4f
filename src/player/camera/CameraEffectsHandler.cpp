#include "player/camera/CameraEffectsHandler.h"

#include "engine/data/describe.h"
#include "engine/time/Time.h"

namespace player {

using namespace engine;

REGISTER_COMPONENT(CameraEffectsHandler)

void CameraEffectsHandler::OnInitialized() {
    if (auto* pause = GetModule<PlayerPauseHandler>())
        pause->onParamsChanged.Add(this, [this](const PlayerPauseParams& params) { wishes = params; });
}

void CameraEffectsHandler::DoAnimationEffect(CameraEffectSettings newEffect) {
    effect = std::move(newEffect);
    effectStart = Time::now;
}

void CameraEffectsHandler::EachFrame() {
    if (!m_Effects) return;
    // Also while the game stands still.
    const auto follow = [](float& share, bool on) { share = MoveTowards(share, on ? 1 : 0, Time::realDelta / 0.2f); };
    const bool blurs = wishes.BlurBackground || wishes.BlurForeground;
    follow(blurShare, blurs);
    follow(colorShare, blurs && wishes.EnableColorTweaks);

    float time = effectStart < 0 ? 0 : static_cast<float>(Time::now - effectStart) / effect.Duration;
    if (time > 1) {
        effectStart = -1;
        time = 0;
    }
    m_Effects->exposure = effect.ExposureEffect.At(time);
    m_Effects->saturation = effect.SaturationEffect.At(time) + colorShare * m_PauseSaturation;
    m_Effects->vignette = effect.VignetteEffect.At(time);
    m_Effects->colorFringe = effect.ChromaticAberationEffect.At(time);
    m_Effects->blur = blurShare * m_PauseBlur;
}

}  // namespace player
