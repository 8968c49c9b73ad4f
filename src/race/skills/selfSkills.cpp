#include "race/skills/selfSkills.h"

#include "engine/data/describe.h"
#include "race/table/WheelController.h"

namespace race {

using namespace engine;

REGISTER_COMPONENT(BoostSmokeController)
REGISTER_COMPONENT(GhostController)
REGISTER_COMPONENT(ShieldController)
REGISTER_COMPONENT(TeleportController)

void SelfSkillController::Init() {
    HangOn(*user);
    SkillEffect(*user);
}

// Boost

void BoostSmokeController::SkillEffect(CarController& car) {
    BaseSkillEffectController::SkillEffect(car);
    car.SetPace(Data().SpeedMultiplier);

    Transform &root = car.GetTransform(), &pivot = *car.carModelPivotTransform, &model = *car.carModelTransform;
    Sequence().Append(Tween::Scale(root, 1.2f, 0.1f)).Append(Tween::Scale(root, 1, 0.1f));
    // It leaps ahead on its rear wheels.
    Sequence()
        .Append(Tween::MoveLocal(pivot, Axis::Z, 0.025f, 0.2f).SetEase(Ease::Linear))
        .Append(Tween::TurnLocal(model, Vec3(-15, 0, 0), 0.5f).SetEase(Ease::OutBack))
        .Append(Tween::TurnLocal(model, noTurn, 0.5f).SetEase(Ease::OutBounce))
        .Append(Tween::MoveLocal(pivot, Axis::Z, 0, 0.2f).SetEase(Ease::Linear));
}

// Ghost

void GhostController::SkillEffect(CarController& car) {
    BaseSkillEffectController::SkillEffect(car);
    car.SetPace(Data().SpeedMultiplier);
    car.carBodyMeshRenderer->CoverWith(GhostMaterial);
    car.wheelController->SetGhostMaterial(*GhostMaterial);
    car.invulnerability = true;
}

void GhostController::Restore(CarController& car, bool atOnce) {
    BaseSkillEffectController::Restore(car, atOnce);
    car.carBodyMeshRenderer->CoverWith(nullptr);
    car.wheelController->SetDefaultMaterial();
    car.invulnerability = false;
}

// Shield

void ShieldController::SkillEffect(CarController& car) {
    BaseSkillEffectController::SkillEffect(car);
    car.invulnerability = true;  // after an earlier shield has taken its own away
}

// Teleport

void TeleportController::SkillEffect(CarController& car) {
    TakeOver(car);
    Disarm();
    RemoveSkillWithDuration(car);
    StartRoutine(CarTeleportEffect());
}

Routine TeleportController::CarTeleportEffect() {
    constexpr float distances[] = {0.6f, 0.3f, 0.4f, 0.5f};  // of the track, by level
    const float tenth = Data().SkillDuration / 10;
    Transform& model = *user->carModelTransform;
    SplineFollower& follower = *user->currentSplineFollower;

    isAway = true;
    Tween::Scale(model, user->modelSize * 0.4f, tenth).SetEase(Ease::InOutCubic);
    co_await Seconds(tenth);
    model.Object().SetActive(false);
    follower.following = false;
    co_await Seconds(tenth);

    const int level = Data().SkillLevel;
    const float place = follower.Place() + (level >= 0 && level < 4 ? distances[level] : 0);
    follower.SetPlace(place);
    exit = &Instantiate(*Data().SkillParticleTransform, GetTransform().Parent());
    auto& exitPlace = exit->Need<SplineFollower>();
    exitPlace.track = follower.track;
    exitPlace.offset = follower.offset;
    exitPlace.SetPlace(place);
    Tween::Scale(exit->GetTransform(), 1, 0.5f).SetFrom(0.01f).SetEase(Ease::InOutCubic);
    if (place >= 1) user->UpdateLapCount(true);  // which may have been the last
    co_await Seconds(tenth);

    Tween::Scale(GetTransform(), 0.01f, 0.5f).SetEase(Ease::InOutCubic);
    co_await Seconds(tenth * 4);
    Appear();
}

void TeleportController::Appear() {
    if (!std::exchange(isAway, false)) return;
    Transform& model = *user->carModelTransform;
    model.Object().SetActive(true);
    Tween::Scale(model, user->modelSize, 0.2f).SetEase(Ease::InOutCubic);
    user->currentSplineFollower->following = user->IsRacing();
}

void TeleportController::Restore(CarController&, bool) {
    Appear();
    if (exit) Destroy(exit.Get());
}

}  // namespace race
