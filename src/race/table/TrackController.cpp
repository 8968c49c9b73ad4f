#include "race/table/TrackController.h"

#include "engine/data/describe.h"
#include "engine/graphics/Camera.h"

namespace race {

REGISTER_COMPONENT(TrackController)

void TrackController::EachFrame() {
    constexpr float reach = 4;  // metres
    const engine::Camera* eye = engine::Camera::Main();
    if (!life || !eye) return;
    const bool isNear = glm::distance(eye->GetTransform().Position(), GetTransform().Position()) < reach;
    if (life->IsActive() != isNear) life->SetActive(isNear);
}

}  // namespace race
