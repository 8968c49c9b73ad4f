#include "race/skills/rivalSkills.h"

#include "engine/data/describe.h"
#include "engine/graphics/Line.h"

namespace race {

using namespace engine;

REGISTER_COMPONENT(MissileController)
REGISTER_COMPONENT(WindController)
REGISTER_COMPONENT(SwapController)
REGISTER_COMPONENT(TimeRewindController)

namespace {

constexpr float crawl = 0.1f;  // metres a second, of a car that was caught
constexpr float blast = 0.6f;  // size of a missile's explosion beside a mine's

}  // namespace

// Missile

void MissileController::SkillEffect(CarController& car) {
    RoadSkillController::SkillEffect(car);
    car.UpdateCarSpeed(crawl);
    Explode(car.GetTransform(), blast);

    const float seconds = Data().SkillDuration * 0.8f;
    Transform &pivot = *car.carModelPivotTransform, &model = *car.carModelTransform;
    Sequence()
        .Append(Tween::TurnBy(pivot, {10, 360, 10}, seconds / 2).SetEase(Ease::Linear))
        .Append(Tween::TurnLocal(pivot, noTurn, seconds / 2).SetEase(Ease::Linear))
        .InSteps();
    Sequence()
        .Append(Tween::MoveLocal(model, Axis::Z, 0.05f, seconds * 0.2f).SetEase(Ease::OutQuart))
        .Append(Tween::MoveLocal(model, Axis::Z, 0, seconds * 0.8f).SetEase(Ease::Linear))
        .InSteps();
}

void MissileController::InvulnerableEffect(CarController& car) {
    Explode(car.GetTransform(), blast);
    Leave();
}

// Wind

void WindController::SkillEffect(CarController& car) {
    RoadSkillController::SkillEffect(car);
    car.UpdateCarSpeed(crawl);
    // The funnel comes to stand round it, the shorter way along the track, and goes with it.
    const float place = splineFollower->Place(), way = car.currentSplineFollower->Place() + 0.005f - place;
    splineFollower->speed = crawl;
    Tween::Of(*splineFollower, &SplineFollower::Place, &SplineFollower::SetPlace, place + way - std::round(way), 0.2f);

    Transform& pivot = *car.carModelPivotTransform;
    Tween::MoveLocal(pivot, Axis::Y, 0.12f, 1).SetEase(Ease::InQuad);
    Sequence()
        .Append(Tween::TurnBy(pivot, {10, 720, 30}, Data().SkillDuration).SetEase(Ease::Linear))
        .Append(Tween::TurnLocal(pivot, noTurn, 0.5f).SetEase(Ease::InQuad));
}

void WindController::Restore(CarController& car, bool atOnce) {
    if (atOnce) return RoadSkillController::Restore(car, atOnce);
    car.SetStunned(false);
    Tween::MoveLocal(*car.carModelPivotTransform, Axis::Y, 0, 0.3f).SetEase(Ease::InQuad).WhenDone(&car, [&car] {
        // Unless a curve or the next trick has changed it meanwhile.
        if (!car.IsStunned() && car.currentSplineFollower->speed == crawl) car.SetPace(1);
    });
}

// Swap

void SwapController::Init() {
    HangOn(Rival());
    InvulnerableChecker(Rival());
}

void SwapController::InvulnerableEffect(CarController& rival) {
    rival.ClearActiveSkill();
    Leave();
}

void SwapController::SkillEffect(CarController& rival) {
    BaseSkillEffectController::SkillEffect(rival);
    userRing = &Instantiate(*ring, user->carModelPivotTransform);
    StartRoutine(Exchange());
}

Routine SwapController::Exchange() {
    co_await RealSeconds(0.2f);
    SplineFollower &own = *user->currentSplineFollower, &rival = *Rival().currentSplineFollower;
    const float place = own.Place();
    own.SetPlace(rival.Place());
    rival.SetPlace(place);
    for (const auto& way : ways) Tween::Fade(*way, 0, 0.3f);
}

/// Spans the ways over the road, from car to car.
void SwapController::LateFrame() {
    constexpr int steps = 14;
    float height = 0.034f;  // of an arc's middle over its ends
    Vec3 from = user->GetTransform().Position(), to = Rival().GetTransform().Position();
    for (const auto& way : ways) {
        std::vector<Vec3> points;
        for (int step = 0; step <= steps; ++step) {
            const float share = static_cast<float>(step) / steps;
            points.push_back(glm::mix(from, to, share) + up * (0.012f + height * 4 * share * (1 - share)));
        }
        way->SetPoints(std::move(points));
        std::swap(from, to);
        height += 0.016f;
    }
}

void SwapController::Restore(CarController&, bool) {
    if (userRing) Destroy(userRing.Get());
}

// Time rewind

void TimeRewindController::SkillEffect(CarController& car) {
    BaseSkillEffectController::SkillEffect(car);
    HangOn(car);
    car.SetStunned(true);
    car.currentSplineFollower->turn = {0, 180, 0};
    car.UpdateCarSpeed(-car.OriginalFollowerSpeed());

    // Pictures of the car trail behind it.
    float opacity = 0.4f;
    for (int i = 1; i <= 2; ++i, opacity /= 2) {
        SceneObject& picture = Instantiate(car.carModelTransform->Object(), &GetTransform());
        picture.GetTransform().SetLocalPosition({0, 0, -0.05f * static_cast<float>(i)});
        for (Model* part : picture.GetComponentsInChildren<Model>()) {
            part->SetColor(part->GetColor().WithAlpha(opacity));
            part->SetOutline({}, 0);
        }
    }
}

void TimeRewindController::Restore(CarController& car, bool atOnce) {
    car.currentSplineFollower->turn = Vec3(0);
    BaseSkillEffectController::Restore(car, atOnce);
}

}  // namespace race
