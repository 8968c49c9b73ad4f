#include "shopfloor/furniture/unpack.h"

#include "core/form.h"
#include "engine/time/Tween.h"
#include "player/Player.h"
#include "shopfloor/carry/Openable.h"
#include "shopfloor/placing/Placeable.h"
#include "world/sound/AudioManager.h"

#include <cmath>

namespace shopfloor {

using namespace engine;

SceneObject& Unpack(const Template& furniture, int specialId) {
    SceneObject& made = Instantiate(furniture);
    if (auto* openable = made.GetComponent<Openable>()) {
        openable->furnitureSpecialId = specialId;
        openable->isOpened = true;
    }
    // So far away that nobody stands in it.
    const Transform& body = player::Player::LocalPlayer()->GetTransform();
    const Vec3 size = core::FormOf(made).Size();
    constexpr float room = 0.7f;
    Transform& transform = made.GetTransform();
    transform.SetPosition(body.Position() + body.Forward() * (room + std::max(size.x, size.z) / 2));
    constexpr float quarter = 90;  // along the walls, with its front to the player
    transform.SetEulerAngles({0, quarter * std::round(body.EulerAngles().y / quarter) + 180, 0});
    const Vec3 scale = transform.LocalScale();
    Sequence()
        .Append(Tween::Scale(transform, scale * 1.1f, 0.3f).SetEase(Ease::OutSine))
        .Append(Tween::Scale(transform, scale, 0.1f).SetEase(Ease::OutSine));
    made.Need<Placeable>().StartMove(true);
    world::AudioManager::PlayEffect2D(0);
    return made;
}

}  // namespace shopfloor
