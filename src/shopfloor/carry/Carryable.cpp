#include "shopfloor/carry/Carryable.h"

#include "core/form.h"
#include "engine/data/describe.h"
#include "engine/navigation/navigation.h"
#include "engine/physics/physics.h"
#include "engine/sound/Sound.h"
#include "engine/time/Tween.h"
#include "player/ComesBack.h"
#include "player/motion/CharacterControllerMotor.h"
#include "shopfloor/carry/CarryController.h"
#include "shopfloor/carry/Openable.h"
#include "shopfloor/furniture/CardboardBoxInteract.h"
#include "shopfloor/placing/Placeable.h"

namespace shopfloor {

using namespace engine;

REGISTER_COMPONENT(Carryable)

void Carryable::WhenCreated() {
    if (std::exchange(awake, true)) return;
    startScale = GetTransform().LocalScale();
    rigidBody = GetComponent<Rigidbody>();
    for (Collider* collider : GetComponentsInChildren<Collider>())
        if (collider->IsEnabled()) colliders.emplace_back(collider);
    placeable = GetComponent<Placeable>();
    openable = GetComponent<Openable>();
    CardBoardInteract = GetComponent<CardboardBoxInteract>();
    CanPlaceable = placeable;
    CanOpenable = openable;
    CanSell = CardBoardInteract;
}

void Carryable::SetSolid(bool solid) {
    for (const Ref<Collider>& collider : colliders)
        if (collider) collider->SetEnabled(solid);
    if (rigidBody) rigidBody->SetKinematic(!solid);
}

// Into the hands

void Carryable::Carry(CarryControllerBase& holder) {
    if (isCurrentlyMoving || holder.currentCarryable) return;
    isInStorageShelf = false;
    isCurrentlyMoving = true;
    OnCarryStarting.Raise();
    holder.CarryObject(*this);
    SetSolid(false);

    Transform& transform = GetTransform();
    transform.SetParent(holder.carryPoint);
    Tweens::Stop(transform);
    Tween::MoveLocal(transform, carryLocalPositionOffset, moveCarryPointDuration).SetEase(Ease::Linear);
    Tween::TurnLocal(transform, carryMoveLocalEuler, moveCarryPointDuration).SetEase(Ease::Linear);
    Tween::Scale(transform, startScale, moveCarryPointDuration).SetEase(Ease::Linear);
    if (!carrySound.Empty()) Sound::Play(carrySound);

    if (auto* input = core::InputManager::Instance(); input && dynamic_cast<CarryController*>(&holder))
        input->StopInput(playerActionType, true);
    OnCarryStarted.Raise();
    OnCarryStartedEvent_OnlyForStorageShelf.Raise(this);
}

void Carryable::ScaleForCarrying() {
    if (scaleInCarry && carryScaleModel) Tween::Scale(*carryScaleModel, carryScale, 0.2f);
}

void Carryable::ScaleBack() {
    if (scaleInCarry && carryScaleModel) Tween::Scale(*carryScaleModel, startScale, 0.2f);
}

// Out of them

namespace {

/// Arms may hold things smaller and nearer than they look, so that these don't reach into shelves and walls. This is
/// where one sees it.
Vec3 SeenPlace(const Transform& thing) {
    const Transform* arms = thing.Parent();
    return arms ? arms->Position() + arms->DirectionToWorld(thing.LocalPosition()) : thing.Position();
}

/// Where a thing that is held can be let go: before the body that holds it, or as near to that as walls and furniture
/// allow, if need be behind it or overhead.
Vec3 FreePlace(const Transform& thing, const Transform& body) {
    const Bounds form = core::FormOf(thing.Object());
    if (form.Empty()) return thing.Position();
    const Vec3 half = form.Size() * 0.49f;
    const Vec3 middle = thing.DirectionToWorld(form.Center());
    const LayerMask obstacles =
        LayerMask{Layers::CollisionMask(thing.Object().Layer())}.Without(LayerMask::Of({"Customer", "Worker"}));
    constexpr float bodyRadius = 0.35f;

    const Vec3 held = body.PointToLocal(SeenPlace(thing) + middle);
    const float height = std::clamp(held.y, 0.5f, 1.5f);
    const float depth = glm::dot(glm::abs(thing.DirectionToLocal(body.Forward())), half);  // hands tilt it
    const Vec3 goal{held.x, height, std::max(held.z, bodyRadius + depth)};
    for (const float over : {0.0f, 0.5f, 1.0f}) {
        const Vec3 start = body.PointToWorld({0, height + over, 0});
        for (float way = 1; way >= -1; way -= 0.125f) {
            const Vec3 place = body.PointToWorld({goal.x * way, height + over, goal.z * way});
            const Vec3 apart = place - start;
            const float distance = glm::length(apart);
            const bool reached = distance < 0.01f ||
                                 !Physics::Raycast({start, apart / distance}, distance, obstacles, Triggers::Without);
            if (!reached || !Physics::OverlapBox(place, half, thing.Rotation(), obstacles, Triggers::Without).empty())
                continue;
            return place - middle;
        }
    }
    return body.PointToWorld({0, height, 0}) - middle;
}

}  // namespace

/// On the ground below the place where it could be let go, or else as near to its holder as there is room. Let go in
/// the air, it might fall onto something, and over.
Vec3 StandingPlace(const Transform& thing, const Transform& body) {
    const Vec3 letGo = FreePlace(thing, body);
    const Bounds form = core::FormOf(thing.Object());
    if (form.Empty()) return letGo;
    constexpr float step = 0.2f, furthest = 4, knee = 0.6f, above = 0.03f;  // metres; no way leads over a counter
    const Vec3 half = form.Size() * 0.49f, middle = thing.DirectionToWorld(form.Center());
    const Quat upright = AngleAxis(thing.EulerAngles().y, up);
    const LayerMask obstacles{Layers::CollisionMask(thing.Object().Layer())};
    const Vec3 feet = body.Position(), start = feet + up * knee, ahead = (letGo + middle - feet) * Vec3(1, 0, 1);
    const auto isFree = [&](Vec3 place) {
        const Vec3 way = place - start;
        return !Physics::Raycast({start, Normalized(way)}, glm::length(way), obstacles, Triggers::Without) &&
               Physics::OverlapBox(place, half, upright, obstacles, Triggers::Without).empty();
    };
    const Vec3 ground = feet + up * (half.y + above);
    if (isFree(ground + ahead)) return ground + ahead - middle;
    for (float away = step; away < furthest; away += step)
        for (float turn = 0; turn < 360; turn += 15) {  // as lanes between furniture lie, not as the body is turned
            const Vec3 place = ground + AngleAxis(turn, up) * forward * away;
            if (isFree(place) && Navigation::CanReach(feet, place)) return place - middle;
        }
    return letGo;
}

namespace {

/// The body of the player or worker who holds it; null when nobody does.
const Transform* HolderOf(const Carryable& thing) {
    if (!thing.isCurrentlyMoving) return nullptr;
    if (const auto* character = thing.GetComponentInParent<player::Character>(true)) return &character->GetTransform();
    const auto* arms = thing.GetComponentInParent<CarryControllerBase>(true);
    return arms ? &arms->GetTransform() : nullptr;
}

}  // namespace

void Carryable::CarryStop() {
    const Transform* holder = HolderOf(*this);
    isCurrentlyMoving = false;
    Transform& transform = GetTransform();
    Tweens::Stop(transform);
    const Vec3 place = holder ? FreePlace(transform, *holder) : transform.Position();
    transform.SetParent(nullptr);
    transform.SetPosition(place);
    transform.SetLocalScale(startScale);
    SetSolid(true);
    if (auto* motor = holder ? holder->GetComponent<player::CharacterControllerMotor>() : nullptr; motor && rigidBody)
        rigidBody->SetVelocity(motor->Velocity());
    OnCarryEnd.Raise();
}

void Carryable::Throw() {
    const Transform* hands = GetTransform().Parent();
    const Vec3 front = GetTransform().Forward();  // some things are held with their front to the holder
    const float away = hands && glm::dot(front, hands->Forward()) < 0 ? -1.0f : 1.0f;
    const auto* thrower = GetComponentInParent<player::Character>();
    if (thrower) player::ComesBack::LetGo(Object(), thrower->GetTransform().Position());
    CarryStop();
    if (rigidBody) rigidBody->AddForce(front * away * 400.0f);
    if (!throwSound.Empty()) Sound::Play(throwSound);
    OnCarryThrow.Raise();
}

void Carryable::ResetCarry() {
    isCurrentlyMoving = false;
    if (rigidBody) rigidBody->SetKinematic(false);
}

// Saved games

/// Hands tilt what they hold, and it would fall over. Its middle is where there was room for it.
void Carryable::StandUpright(Vec3 place) {
    Transform& transform = GetTransform();
    const Vec3 middle = core::FormOf(Object()).Center();
    const Vec3 tilted = transform.DirectionToWorld(middle);
    transform.SetEulerAngles({0, transform.EulerAngles().y, 0});
    transform.SetPosition(place + tilted - transform.DirectionToWorld(middle));
}

Carryable::SaveList Carryable::SaveMembers() {
    if (rigidBody) isKinematic_Save = rigidBody->IsKinematic();
    const Transform* holder = HolderOf(*this);
    const Vec3 place = holder ? StandingPlace(GetTransform(), *holder) : GetTransform().Position();
    return {isCurrentlyMoving, isKinematic_Save, isInStorageShelf, place};
}

void Carryable::LoadMembers(const SaveList& members) {
    bool wasCarried = false;
    Vec3 place;
    members.Read(wasCarried, isKinematic_Save, isInStorageShelf, place);
    if (wasCarried) StandUpright(place);  // nobody holds anything after a load
    OnGameLoad();
}

void Carryable::OnGameLoad() {
    isKinematic_Save = isKinematic_Save && isInStorageShelf;
    if (rigidBody) rigidBody->SetKinematic(isKinematic_Save);
}

}  // namespace shopfloor
