#include "customers/staff/WorkerController.h"

#include "engine/data/describe.h"
#include "engine/graphics/Camera.h"

#include <algorithm>

namespace customers {

REGISTER_COMPONENT(WorkerController)

void WorkerController::WhenCreated() {
    AIController::WhenCreated();
    carryController = &Need<WorkerCarryController>();
}

void WorkerController::SetName(const std::string& name) { nameText->SetText(name); }

void WorkerController::LateFrame() {
    const engine::Camera* camera = engine::Camera::Main();
    if (!camera) return;
    const engine::Transform& eye = camera->GetTransform();
    nameplate->SetRotation(eye.Rotation());
    // Close by it gets no larger.
    nameplate->SetLocalScale(engine::Vec3(std::min(1.0f, glm::distance(eye.Position(), nameplate->Position()) / 3)));
}

}  // namespace customers
