#include "race/table/WaterSplashAnim.h"

#include "engine/data/describe.h"
#include "engine/object/Transform.h"
#include "engine/time/Tween.h"

namespace race {

using namespace engine;

REGISTER_COMPONENT(WaterSplashAnim)

void WaterSplashAnim::PlayWaterSplash() {
    if (waterSplashParticle) waterSplashParticle->Play();
}

void WaterSplashAnim::LateFrame() {
    const float at = GetTransform().LocalPosition().x, moved = at - std::exchange(last, at);
    if (moved == 0) return;
    const float before = std::exchange(way, moved);
    if (before * moved >= 0) return;
    PlayWaterSplash();
    Tween::TurnLocal(GetTransform(), Vec3(0, moved > 0 ? 0 : 180, 0), 0.3f);
}

}  // namespace race
