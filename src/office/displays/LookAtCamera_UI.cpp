/*
 * Each frame turns its object about the upright axis to face the set camera, or the main one when
 * none is set.
 */
#include "office/displays/LookAtCamera_UI.h"

#include "engine/data/describe.h"
#include "engine/object/object.h"

namespace office {

using namespace engine;

REGISTER_COMPONENT(LookAtCamera_UI)

void LookAtCamera_UI::EachFrame() {
    const Camera* camera = targetCamera ? targetCamera.Get() : Camera::Main();
    if (!camera) return;
    const Vec3 way = (camera->GetTransform().Position() - GetTransform().Position()) * Vec3(1, 0, 1);
    // Straight above or below, the flattened way has almost no length and gives no direction, so
    // the last rotation stays.
    if (glm::length(way) > 0.001f) GetTransform().SetRotation(LookRotation(way));
}

}  // namespace office
