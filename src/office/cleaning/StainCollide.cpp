#include "office/cleaning/StainCollide.h"

#include "engine/data/describe.h"
#include "engine/graphics/Model.h"
#include "engine/object/object.h"
#include "engine/sound/Sound.h"
#include "engine/time/Time.h"
#include "engine/time/Tween.h"

namespace office {

using namespace engine;

REGISTER_COMPONENT(StainCollide)

void StainCollide::Scrub() {
    if (cleaned) return;
    constexpr float nothing = 0.3f;
    auto& model = Need<Model>();
    const float alpha = model.GetColor().a - fadeSpeed * Time::delta;
    model.SetColor(model.GetColor().WithAlpha(alpha));
    if (alpha < nothing) ClearStain();
}

void StainCollide::ClearStain() {
    if (std::exchange(cleaned, true)) return;
    Tween::Fade(Need<Model>(), 0, 0.35f);
    if (sparkle) sparkle->Play();
    Sound::PlayAt("ui/confirm", GetTransform().Position());
    Destroy(&Object(), 1.5f);
}

}  // namespace office
