#include "customers/staff/WorkerController.h"

#include "engine/data/describe.h"
#include "engine/graphics/Camera.h"

namespace customers {

REGISTER_COMPONENT(WorkerController)

void WorkerController::WhenCreated() {
    AIController::WhenCreated();
    carryController = &Need<WorkerCarryController>();
}

void WorkerController::SetName(const std::string& name) { nameText->SetText(name); }

void WorkerController::LateFrame() {
    if (const engine::Camera* camera = engine::Camera::Main())
        nameplate->SetRotation(camera->GetTransform().Rotation());
}

}  // namespace customers
