#include "engine/graphics/FacesEye.h"

#include "engine/data/describe.h"
#include "engine/graphics/Camera.h"
#include "engine/object/Transform.h"

#include <algorithm>

namespace engine {

REGISTER_COMPONENT(FacesEye)

void FacesEye::LateFrame() {
    const Camera* camera = Camera::Main();
    if (!camera) return;
    const Transform& eye = camera->GetTransform();
    Transform& sign = GetTransform();
    const Vec3 ahead = eye.Forward() * Vec3(1, 0, 1);
    if (!upright) sign.SetRotation(eye.Rotation());
    else if (glm::length(ahead) > 0.01f) sign.SetRotation(LookRotation(ahead));
    if (growsUntil > 0)
        sign.SetLocalScale(Vec3(std::min(1.0f, glm::distance(eye.Position(), sign.Position()) / growsUntil)));
}

}  // namespace engine
