#include "world/home/Dvd_Controller.h"

#include "engine/data/Template.h"
#include "engine/data/describe.h"
#include "engine/time/Time.h"
#include "engine/time/Tween.h"
#include "player/OutlinableFerrow.h"
#include "world/home/TV_Controller.h"

namespace world {

using namespace engine;

REGISTER_COMPONENT(Dvd_Controller)

namespace {

constexpr float flightTime = 0.3f;  // seconds
constexpr Vec3 outOfSight{0, -5, 0};

}  // namespace

void Dvd_Controller::WhenCreated() {
    tvController = GetComponentInParent<TV_Controller>();
    startPosition = GetTransform().Position();
    startRotation = GetTransform().Rotation();
}

// Choosing

void Dvd_Controller::RayEnter() {
    if (!dvdSelectionActive) return;
    hoverActive = true;
    outlinable->ActiveOutline();
}

void Dvd_Controller::RayExit() {
    hoverActive = false;
    outlinable->DisableOutline();
}

void Dvd_Controller::SelectDVD() {
    if (!dvdSelectionActive || !videoClip) return;
    m_WatchingThisDVD = true;
    outlinable->DisableOutline();
    tvController->SelectedDVD(*videoClip);
}

void Dvd_Controller::Reset() {
    m_WatchingThisDVD = false;
    RayExit();
}

void Dvd_Controller::EachFrame() {
    if (!dvdSelectionActive) return;
    const float share = std::min(3 * Time::delta, 1.0f);
    Transform& place = GetTransform();
    place.SetLocalPosition(glm::mix(place.LocalPosition(), Vec3(0, 0, hoverActive ? -0.1f : 0), share));
    place.SetLocalScale(glm::mix(place.LocalScale(), Vec3(hoverActive ? 1.1f : 1), share));
}

// Ways

void Dvd_Controller::ComeToSelection(Transform& place, float delay) {
    Reset();
    Fly(place, place.Position(), place.Rotation(), delay);
    dvdSelectionActive = true;
}

void Dvd_Controller::LeaveSelection(float delay) {
    dvdSelectionActive = false;
    if (m_WatchingThisDVD) Fly(tvController->GetTransform(), outOfSight, startRotation, delay);
    else Fly(tvController->GetTransform(), startPosition, startRotation, delay);
}

void Dvd_Controller::ReturnAtOnce() {
    dvdSelectionActive = false;
    Reset();
    Tweens::Stop(Object());
    GetTransform().SetParent(&tvController->GetTransform());
    GetTransform().SetPositionAndRotation(startPosition, startRotation);
    GetTransform().SetLocalScale(Vec3(1));
}

void Dvd_Controller::Fly(Transform& parent, Vec3 position, Quat rotation, float delay) {
    Tweens::Stop(Object());
    GetTransform().SetParent(&parent);
    Tween::Move(GetTransform(), position, flightTime).SetDelay(delay).InSteps();
    Tween::Turn(GetTransform(), rotation, flightTime).SetDelay(delay).InSteps();
    Tween::Scale(GetTransform(), 1, flightTime).SetDelay(delay).InSteps();
}

}  // namespace world
