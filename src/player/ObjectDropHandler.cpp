#include "player/ObjectDropHandler.h"

#include "engine/data/describe.h"
#include "engine/sound/Sound.h"
#include "engine/time/Random.h"
#include "player/ComesBack.h"
#include "player/motion/CharacterControllerMotor.h"
#include "player/motion/PlayerMotionController.h"

namespace player {

using namespace engine;

REGISTER_COMPONENT(ObjectDropHandler)

float ObjectDropHandler::DropHeight() const {
    const auto* motion = GetModule<PlayerMotionController>();
    return motion && motion->ActiveStateType() == MotionStateType::Crouch ? 0.5f : 1.0f;
}

/// Whether it reaches into a wall or a piece of furniture, which wouldn't give it back.
bool ObjectDropHandler::Sticks(const SceneObject& thing) const {
    const auto* collider = thing.GetComponent<Collider>();
    if (!collider) return false;
    const Bounds bounds = collider->GetBounds();
    const std::vector<Collider*> touched =
        Physics::OverlapBox(bounds.Center(), bounds.Size() / 2.0f, noTurn, m_DropObstacleMask, Triggers::Without);
    return std::any_of(touched.begin(), touched.end(), [&](const Collider* other) { return other != collider; });
}

/// Whoever drops a thing would hurl it away by being in its way, so the two don't touch before they are apart.
Routine ObjectDropHandler::LetThrough(Ref<Collider> thing, Ref<Collider> character) {
    Physics::IgnoreCollision(*thing, *character);
    do co_await Seconds{0.5f};
    while (thing && character && thing->GetBounds().Touches(character->GetBounds()));
    if (thing && character) Physics::IgnoreCollision(*thing, *character, false);
}

SceneObject& ObjectDropHandler::DropObject(const ObjectDropSettings& settings, const SceneObject& objectToDrop,
                                           float dropHeightMod) {
    const Transform& from = *m_DropTransform;
    const Quat anyTurn = AngleAxis(Random::Float(0, 360), Random::OnSphere());
    const Quat turn =
        glm::slerp(from.Rotation() * FromEuler(settings.RotationOffset), anyTurn, Clamp01(settings.RotationRandomness));

    const Vec3 offset = settings.PositionOffset * Vec3(1, dropHeightMod, 1);
    const Ray way{from.Position(), from.Forward()};
    SceneObject& dropped = Instantiate(objectToDrop, from.Position() + from.DirectionToWorld(offset), turn);
    ComesBack::LetGo(dropped, GetCharacter()->GetTransform().Position());
    if (auto* form = dropped.GetComponent<Collider>(), *own = GetCharacter()->GetComponent<Collider>(); form && own)
        form->StartRoutine(LetThrough(form, own));
    const bool blocked =
        Physics::Raycast(way, offset.z * 1.1f, m_DropObstacleMask, Triggers::Without) || Sticks(dropped);
    if (blocked)
        dropped.GetTransform().SetPosition(from.Position() +
                                           GetCharacter()->GetTransform().DirectionToWorld({0, offset.y, -0.2f}));

    if (auto* body = dropped.GetComponent<Rigidbody>(); body && !blocked) {
        const auto* motor = GetModule<CharacterControllerMotor>();
        Vec3 own = motor ? motor->Velocity() * settings.CharacterVelocityFactor : Vec3(0);
        own.y = std::abs(own.y);
        body->SetKinematic(false);
        body->AddForce(own + from.Forward() * settings.DropSpeed, m_DropForceMode);
        body->AddTorque(ToEuler(turn) * settings.DropAngularFactor, m_DropForceMode);
    }
    if (!settings.DropAudio.Empty()) Sound::PlayAt(settings.DropAudio, dropped.GetTransform().Position());
    return dropped;
}

}  // namespace player
