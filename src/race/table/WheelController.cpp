#include "race/table/WheelController.h"

#include "cars/CarBuilder.h"
#include "collection/CarLook.h"
#include "engine/base/log.h"
#include "engine/data/describe.h"
#include "engine/time/Time.h"

namespace race {

using namespace engine;

REGISTER_COMPONENT(WheelController)
REGISTER_COMPONENT(CarParticleController)

void WheelController::MountWheels(int carId, Transform& body) {
    const cars::ToyCar* car = cars::ToyCars::Find(carId);
    if (!car) return;
    for (const cars::CarWheel& wheel : cars::CarWheels(car->plan)) {
        SceneObject& object = World::Get().CreateInactive("Wheel");
        Transform& place = object.GetTransform();
        place.SetParent(&body, false);
        place.SetLocalPosition(wheel.center);
        if (wheel.left) place.SetLocalEulerAngles({0, 180, 0});
        Model& model = object.AddComponent<Model>();
        model.SetShape(collection::CarLook::Wheel(carId, wheel.axle));
        object.SetActive(true);
        wheelList.emplace_back(&place);
        wheelMeshRenderersList.emplace_back(&model);
    }
}

void WheelController::SetGhostMaterial(Material& material) {
    for (const auto& wheel : wheelMeshRenderersList) wheel->CoverWith(&material);
}
void WheelController::SetDefaultMaterial() {
    for (const auto& wheel : wheelMeshRenderersList) wheel->CoverWith(nullptr);
}

void WheelController::WhenStarted() { splineFollower = GetComponentInParent<SplineFollower>(); }

void WheelController::EachFrame() {
    if (!splineFollower || !splineFollower->following) return;
    const float degrees = splineFollower->speed * 5000 * Time::delta;
    for (const auto& wheel : wheelList) {
        // One that was turned round rolls the other way about its own axis.
        const bool left = wheel->LocalPosition().z > 0;
        wheel->Rotate({0, 0, left ? degrees : -degrees});
    }
}

}  // namespace race
