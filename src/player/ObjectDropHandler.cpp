#include "player/ObjectDropHandler.h"

#include "engine/data/describe.h"
#include "engine/sound/Sound.h"
#include "engine/time/Random.h"
#include "player/CharacterControllerMotor.h"
#include "player/PlayerMotionController.h"

namespace player {

using namespace engine;

REGISTER_COMPONENT(ObjectDropHandler)

float ObjectDropHandler::DropHeight() const {
    const auto* motion = GetModule<PlayerMotionController>();
    return motion && motion->ActiveStateType() == MotionStateType::Crouch ? 0.5f : 1.0f;
}

SceneObject& ObjectDropHandler::DropObject(const ObjectDropSettings& settings, const SceneObject& objectToDrop,
                                           float dropHeightMod) {
    const Transform& from = *m_DropTransform;
    const Quat anyTurn = AngleAxis(Random::Float(0, 360), Random::OnSphere());
    const Quat turn =
        glm::slerp(from.Rotation() * FromEuler(settings.RotationOffset), anyTurn, Clamp01(settings.RotationRandomness));

    const Vec3 offset = settings.PositionOffset * Vec3(1, dropHeightMod, 1);
    const Ray way{from.Position(), from.Forward()};
    const bool blocked = Physics::Raycast(way, offset.z * 1.1f, m_DropObstacleMask, Triggers::Without).has_value();
    const Vec3 place =
        from.Position() + (blocked ? GetCharacter()->GetTransform().DirectionToWorld({0, offset.y, -0.2f})
                                   : from.DirectionToWorld(offset));
    SceneObject& dropped = Instantiate(objectToDrop, place, turn);

    if (auto* body = dropped.GetComponent<Rigidbody>(); body && !blocked) {
        const auto* motor = GetModule<CharacterControllerMotor>();
        Vec3 own = motor ? motor->Velocity() * settings.CharacterVelocityFactor : Vec3(0);
        own.y = std::abs(own.y);
        body->SetKinematic(false);
        body->AddForce(own + from.Forward() * settings.DropSpeed, m_DropForceMode);
        body->AddTorque(ToEuler(turn) * settings.DropAngularFactor, m_DropForceMode);
    }
    if (!settings.DropAudio.Empty()) Sound::PlayAt(settings.DropAudio, place);
    return dropped;
}

}  // namespace player
