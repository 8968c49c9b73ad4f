#include "race/table/CarController.h"

#include "collection/CarLook.h"
#include "core/catalogue/CarDataSO.h"
#include "core/utility.h"
#include "engine/base/log.h"
#include "engine/data/describe.h"
#include "engine/sound/AudioSource.h"
#include "player/OutlinableFerrow.h"
#include "race/table/RaceController.h"
#include "race/table/SkillManager.h"
#include "race/table/WheelController.h"

namespace race {

using namespace engine;

REGISTER_COMPONENT(CarController)
REGISTER_COMPONENT(CarCollider)

void CarController::Init() {
    currentSplineFollower = &Need<SplineFollower>();
    currentSplineFollower->following = false;
    currentSplineFollower->loop = true;
    currentSplineFollower->speed = OriginalFollowerSpeed();
    carParticleController = GetComponent<CarParticleController>();
    wheelController = GetComponent<WheelController>();
    modelSize = carModelTransform->LocalScale();

    Model& body = *carBodyMeshRenderer;
    body.SetShape(collection::CarLook::Racing(carDataSO->specialId));
    wheelController->MountWheels(carDataSO->specialId, body.GetTransform());
}

void CarController::StartRace() {
    for (SplineMarker& marker : currentSplineFollower->track->markers)
        marker.onCrossed.Add(this, [this, name = marker.name](Ref<SplineFollower> who, bool forward) {
            if (who == currentSplineFollower) Crossed(name, forward);
        });
    splineFollowerOffsetX = currentSplineFollower->offset.x;
    racing = currentSplineFollower->following = true;
    motor = GetComponent<AudioSource>();
    if (motor) motor->Play();
}

void CarController::WhenDestroyed() {
    if (!currentSplineFollower) return;
    if (racing) Halt();
    if (currentSplineFollower->track)
        for (SplineMarker& marker : currentSplineFollower->track->markers) marker.onCrossed.RemoveAll(this);
}

void CarController::LateFrame() {
    if (!currentSplineFollower) return;
    trackDistance = currentSplineFollower->Place() + static_cast<float>(lapCount);
    if (motor) motor->pitch = 0.6f + 0.5f * std::abs(currentSplineFollower->speed);
}

void CarController::Crossed(const std::string& marker, bool forward) {
    if (marker == "Finish") return UpdateLapCount(forward);
    if (!forward || !racing || isStunned) return;  // a stunned car keeps the speed that the trick gave it
    if (marker == "Curve") ChangeSpeed(CurveSpeed() * pace);
    if (marker == "Curve end") ChangeSpeed(OriginalFollowerSpeed() * pace);
    if (marker == "Bend") Swerve();
}

// Speed

float CarController::OriginalFollowerSpeed() const { return carDataSO->OriginalFollowerSpeed(); }

float CarController::CurveSpeed() const {
    const float grip = std::sqrt(Clamp01((carDataSO->handlingValue - 3) / 97));
    return OriginalFollowerSpeed() * (0.5f + 0.5f * grip);
}

void CarController::UpdateCarSpeed(float speed) {
    speedChange.Stop();
    currentSplineFollower->speed = speed;
}

void CarController::SetPace(float share) {
    pace = share;
    UpdateCarSpeed(OriginalFollowerSpeed() * pace);
}

void CarController::StayBehind() {
    const CarController& other = *opponentCarController;
    const float even =
        std::min(other.OriginalFollowerSpeed() / OriginalFollowerSpeed(), other.CurveSpeed() / CurveSpeed());
    SetPace(std::min(1.0f, 0.97f * even));
}

void CarController::ChangeSpeed(float speed) {
    speedChange.Stop();
    speedChange = Tween::Of(*currentSplineFollower, &SplineFollower::speed, speed, 0.2f)
                      .SetEase(raceController ? raceController->carAginingMode : Ease::Linear);
}

void CarController::Swerve() {
    constexpr float width = 0.8f;  // lanes
    swerve.Stop();
    const auto lane = [](SplineFollower& f) { return f.offset.x; };
    const auto setLane = [](SplineFollower& f, float x) { f.offset.x = x; };
    swerve = Tween::Of(*currentSplineFollower, lane, setLane, splineFollowerOffsetX + width, 0.5f)
                 .SetEase(Ease::Linear)
                 .InSteps()
                 .WhenDone(this, &CarController::SwerveBack);
}

void CarController::SwerveBack() {
    const auto lane = [](SplineFollower& f) { return f.offset.x; };
    const auto setLane = [](SplineFollower& f, float x) { f.offset.x = x; };
    swerve =
        Tween::Of(*currentSplineFollower, lane, setLane, splineFollowerOffsetX, 0.5f).SetEase(Ease::Linear).InSteps();
}

// Laps

void CarController::UpdateLapCount(bool forward) {
    lapCount += forward ? 1 : -1;
    if (!raceController) return;
    raceController->ShowLaps(*this);
    if (racing && lapCount >= raceController->totalLapCount) StopCar();
}

void CarController::StopCar() {
    const Ref<CarController> self = this;
    for (const Ref<CarController>& car : raceController->carControllerList) car->Halt();
    if (self) raceController->RaceFinish(*self);
}

void CarController::Halt() {
    racing = currentSplineFollower->following = false;
    speedChange.Stop();
    if (motor) motor->Stop();
    if (SkillManager* tricks = SkillManager::Instance()) tricks->DestroySkillObject();
}

// Tricks

void CarController::SetActiveSkill(BaseSkillController& controller, int id) {
    baseSkillController = &controller;
    ActiveSkillID = id;
}

void CarController::ClearActiveSkill() {
    baseSkillController = nullptr;
    ActiveSkillID = -1;
}

void CarController::SetStunned(bool stunned) {
    if (std::exchange(isStunned, stunned) != stunned) OnStunStateChanged.Raise();
}

// Whose it is

void CarController::OpenTag() {
    if (me_PlayerTag) me_PlayerTag->SetActive(true);
}

void CarController::CloseTag() {
    if (me_PlayerTag) me_PlayerTag->SetActive(false);
    if (auto* line = GetComponent<player::OutlinableFerrow>()) line->DisableOutline();
}

void CarController::SetupOutlinableFerrow(bool isPlayer) {
    auto& line = core::GetOrAddComponent<player::OutlinableFerrow>(Object());
    line.SetColorOutline(SideColor(isPlayer));
    line.DisableOutline();
}

}  // namespace race
