#include "race/skills/RoadSkillController.h"

#include "engine/data/describe.h"
#include "engine/graphics/Light.h"
#include "engine/physics/Collider.h"
#include "engine/sound/Sound.h"
#include "race/table/RaceController.h"

namespace race {

using namespace engine;

void RoadSkillController::Init() {
    const SplineFollower &own = *user->currentSplineFollower, &rival = *Rival().currentSplineFollower;
    const bool drives = pace > 0;
    splineFollower = &Need<SplineFollower>();
    splineFollower->track = own.track;
    splineFollower->offset = drives || IsMeantFor(*user) ? own.offset : rival.offset;
    splineFollower->SetPlace(own.Place() + ahead);
    PlayParticles();
    if (drives) {
        splineFollower->speed = Rival().OriginalFollowerSpeed() * pace;
        splineFollower->following = true;
        Tween::Of(*splineFollower, &SplineFollower::offset, rival.offset, 0.5f).InSteps();
    }
    Tween::Scale(GetTransform(), 1, growing).SetFrom(0.01f).SetEase(Ease::OutBack);
    if (Data().SkillLifeTimeDuration != -1) StartRoutine(WaitForLifeTime());
}

Routine RoadSkillController::WaitForLifeTime() {
    co_await Seconds(Data().SkillLifeTimeDuration);
    if (!effectUsed) Leave();
}

void RoadSkillController::WhenTriggerEntered(Collider& other) {
    const auto* touched = other.GetComponent<CarCollider>();
    if (touched && user && IsMeantFor(*touched->CarController)) InvulnerableChecker(*touched->CarController);
}

void RoadSkillController::SkillEffect(CarController& car) {
    BaseSkillEffectController::SkillEffect(car);
    car.SetStunned(true);
    Disarm();
}

void RoadSkillController::Explode(const Transform& place, float size) {
    SceneObject& explosion =
        Instantiate(*explosionParticle, place.Position(), place.Rotation(), GetTransform().Parent());
    explosion.GetTransform().SetLocalScale(Vec3(size));
    if (auto* light = explosion.GetComponentInChildren<MovingLight>())
        Tween::Of(*light, &MovingLight::Strength, &MovingLight::SetStrength, 0.0f, 0.5f);
    Sound::PlayAt("skill/bomb", place.Position());
    Destroy(&explosion, 2);
    model->SetActive(false);
}

}  // namespace race
