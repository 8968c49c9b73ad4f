/*
 * Turns the name to the main camera in each late frame and hides it from 4.5 metres on.
 */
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
    constexpr float readable = 4.5f;  // metres; farther away it is but a dark bar
    const engine::Transform& eye = camera->GetTransform();
    const float distance = glm::distance(eye.Position(), GetTransform().Position());
    nameText->GetTransform().Parent()->Object().SetActive(distance < readable);
    GetTransform().SetRotation(eye.Rotation());
    // The scale grows with the distance to make up for perspective: 1 at 2.2 metres, 2 at 4.4, and
    // no more beyond the readable range.
    GetTransform().SetLocalScale(engine::Vec3(std::min(distance, readable) / 2.2f));  // equally large
}

}  // namespace customers
