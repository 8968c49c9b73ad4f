#include "race/skills/obstacleSkills.h"

#include "engine/data/describe.h"
#include "engine/graphics/Camera.h"
#include "engine/physics/Collider.h"
#include "engine/time/Random.h"
#include "race/table/SkillManager.h"

namespace race {

using namespace engine;

REGISTER_COMPONENT(BombController)
REGISTER_COMPONENT(IceController)
REGISTER_COMPONENT(RockController)
REGISTER_COMPONENT(SharkyController)
REGISTER_COMPONENT(SharkyCollider)

namespace {

constexpr float flight = 0.5f;  // seconds up, and as many down

/// Throws a car up by `rise` metres while it does `spin`. It drives on where it lands, if there still is a race.
void AnimateCarOnHit(CarController& car, float rise, const Tween& spin) {
    SplineFollower& follower = *car.currentSplineFollower;
    follower.following = false;
    follower.SetPlace(follower.Place());  // it may be in the air already
    Transform& place = car.GetTransform();
    const float ground = place.LocalPosition().y;
    Sequence()
        .Append(Tween::MoveLocal(place, Axis::Y, ground + rise, flight).SetEase(Ease::OutQuad))
        .Join(spin)
        .Append(Tween::MoveLocal(place, Axis::Y, ground, flight).SetEase(Ease::InQuad))
        .Join(Tween::Turn(place, place.Rotation(), flight))
        .WhenDone(&car, [&car, &follower] {
            follower.SetPlace(follower.Place());
            follower.following = car.IsRacing();
        });
}

}  // namespace

// Bomb

void BombController::SkillEffect(CarController& car) {
    RoadSkillController::SkillEffect(car);
    Explode(GetTransform(), 1);
    const auto angle = [] { return Random::Float(180, 360); };
    AnimateCarOnHit(car, 0.25f, Tween::TurnFully(car.GetTransform(), {angle(), angle(), angle()}, flight));
}

void BombController::InvulnerableEffect(CarController& car) {
    Disarm();
    Explode(GetTransform(), 1);
    RemoveSkillWithDuration(car);
}

// Ice

void IceController::SkillEffect(CarController& car) {
    RoadSkillController::SkillEffect(car);
    car.UpdateCarSpeed(car.currentSplineFollower->speed * Data().SpeedMultiplier);
    Tween::ShakePosition(*car.carModelTransform, {0.0003f, 0.002f, 0}, Data().SkillDuration,
                         {.vibrato = 7, .randomness = 10, .fadeOut = false});
}

// Rock

void RockController::SkillEffect(CarController& car) {
    RoadSkillController::SkillEffect(car);
    car.UpdateCarSpeed(0);
    Tween::MoveLocal(*car.carModelTransform, Axis::Z, -0.03f, 0.5f).SetEase(Ease::OutQuart).InSteps();
    RockEffect();
}

void RockController::InvulnerableEffect(CarController& car) {
    Disarm();
    RockEffect();
    RemoveSkillWithDuration(car);
}

void RockController::RockEffect() {
    Transform& rock = GetTransform();
    Sequence()
        .Wait(Data().SkillDuration * 0.5f)
        .Append(Tween::ShakePosition(rock, Vec3(0.001f), 0.5f, {.fadeOut = false}))
        .Append(Tween::MoveLocal(rock, Axis::Y, -0.15f, 0.5f).SetRelative().SetEase(Ease::OutQuart));
}

void RockController::Restore(CarController& car, bool atOnce) {
    RoadSkillController::Restore(car, atOnce);
    if (!atOnce) Tween::MoveLocal(*car.carModelTransform, Axis::Z, 0, 1).SetEase(Ease::Linear).InSteps();
}

// Sharky

void SharkyCollider::WhenTriggerEntered(Collider& other) {
    const auto* touched = other.GetComponent<CarCollider>();
    SkillManager* manager = touched ? SkillManager::Instance() : nullptr;
    if (!manager) return;
    CarController& car = *touched->CarController;
    const SplineFollower& follower = *car.currentSplineFollower;
    if (follower.following && follower.speed != 0) manager->ApplySkill(core::SkillType::Sharky, 1, car);
}

void SharkyController::Init() {
    const Vec3 place = user->GetTransform().Position();
    const Camera* watcher = Camera::Main();  // gets to see its teeth
    const Vec3 look = watcher ? ProjectOnPlane(watcher->GetTransform().Position() - place, up) : forward;
    GetTransform().SetPositionAndRotation(place, LookRotation(look));
    PlayParticles();
    InvulnerableChecker(*user);
}

void SharkyController::SkillEffect(CarController& car) {
    BaseSkillEffectController::SkillEffect(car);
    car.SetStunned(true);
    car.UpdateCarSpeed(0);
    AnimateCarOnHit(car, 0.15f, Tween::TurnBy(car.GetTransform(), {0, 0, 359}, flight));
}

}  // namespace race
