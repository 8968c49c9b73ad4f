#include "customers/staff/WorkerName.h"

#include "engine/data/describe.h"
#include "engine/graphics/Camera.h"
#include "engine/object/Transform.h"

#include <algorithm>

namespace customers {

REGISTER_COMPONENT(WorkerName)

void WorkerName::LateFrame() {
    const engine::Camera* camera = engine::Camera::Main();
    if (!camera) return;
    const engine::Transform& eye = camera->GetTransform();
    GetTransform().SetRotation(eye.Rotation());
    // Equally large within the shop, so that it can be read.
    GetTransform().SetLocalScale(
        engine::Vec3(std::min(2.0f, glm::distance(eye.Position(), GetTransform().Position()) / 3)));
}

}  // namespace customers
