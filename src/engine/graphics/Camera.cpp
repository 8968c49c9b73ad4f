#include "engine/graphics/Camera.h"

#include "engine/data/describe.h"
#include "engine/graphics/Image.h"
#include "engine/graphics/Renderer.h"
#include "engine/object/Transform.h"
#include "engine/time/Time.h"

#include <glm/gtc/matrix_transform.hpp>

#include <algorithm>

namespace engine {

// Cameras look last of all, when everything that carries them has moved.
REGISTER_COMPONENT(VirtualCamera, 900)
REGISTER_COMPONENT(Camera, 1000)

namespace {

std::vector<Camera*>& Cameras() {
    static std::vector<Camera*> active;
    return active;
}
/// In the order in which they were switched on.
std::vector<VirtualCamera*>& VirtualCameras() {
    static std::vector<VirtualCamera*> active;
    return active;
}

VirtualCamera* WantedCamera() {
    VirtualCamera* best = nullptr;
    for (VirtualCamera* one : VirtualCameras())
        if (!best || one->priority >= best->priority) best = one;
    return best;
}

}  // namespace

View::View(Vec3 eye, Quat turn, float fieldOfView, float nearest, float farthest, Int2 size, LayerMask layers)
    : eye(eye), turn(turn), size(size), layers(layers), fieldOfView(fieldOfView), nearest(nearest), farthest(farthest) {
    toCamera = glm::inverse(Compose(eye, turn, Vec3(1)));
    const float aspect = static_cast<float>(size.x) / static_cast<float>(std::max(size.y, 1));
    projection = glm::perspectiveLH_NO(glm::radians(fieldOfView), aspect, nearest, farthest);
    projection[1][1] *= -1;
    const float high = std::tan(glm::radians(fieldOfView) / 2), wide = high * aspect;
    const Vec3 inwards[5] = {{1, 0, wide}, {-1, 0, wide}, {0, 1, high}, {0, -1, high}, {0, 0, 1}};
    for (int i = 0; i < 5; i++) {
        const Vec3 normal = turn * Normalized(inwards[i]);
        planes[i] = Vec4(normal, -glm::dot(normal, eye));
    }
}

bool View::Sees(const Bounds& bounds) const {
    const Vec3 center = bounds.Center(), half = bounds.Size() * 0.5f;
    return std::all_of(std::begin(planes), std::end(planes), [&](const Vec4& plane) {
        return glm::dot(Vec3(plane), center) + plane.w + glm::dot(glm::abs(Vec3(plane)), half) >= 0;
    });
}

Vec3 View::ToScreen(Vec3 point) const {
    const Vec3 seen = TransformPoint(toCamera, point);
    const float high = std::tan(glm::radians(fieldOfView) / 2) * std::max(std::abs(seen.z), 1e-6f);
    const Vec2 half = Vec2(size) * 0.5f;
    return {half.x + seen.x / high * half.y, half.y + seen.y / high * half.y, seen.z};
}

Ray View::ToRay(Vec2 pixel) const {
    const float high = std::tan(glm::radians(fieldOfView) / 2);
    const Vec2 half = Vec2(size) * 0.5f, from = (pixel - half) / half.y * high;
    return {eye, turn * Normalized({from.x, from.y, 1})};
}

Camera* Camera::Main() {
    for (Camera* camera : InOrder())
        if (!camera->target) return camera;
    return nullptr;
}

std::vector<Camera*> Camera::InOrder() {
    std::vector<Camera*> all = Cameras();
    std::stable_sort(all.begin(), all.end(), [](const Camera* a, const Camera* b) { return a->order < b->order; });
    return all;
}

View Camera::GetView() const {
    if (target) return GetView({target->Width(), target->Height()});
    // A screen narrower than this shows as much from left to right, and more above and below.
    constexpr float usual = 16.0f / 9;
    const Int2 screen = Renderer::ScreenSize();
    const float lacking =
        std::max(1.0f, usual * static_cast<float>(screen.y) / static_cast<float>(std::max(screen.x, 1)));
    const float high = std::tan(glm::radians(fieldOfView) / 2) * lacking;
    const Transform& place = GetTransform();
    return {place.Position(), place.Rotation(), glm::degrees(2 * std::atan(high)), nearest, farthest, screen, layers};
}

View Camera::GetView(Int2 size) const {
    return {GetTransform().Position(), GetTransform().Rotation(), fieldOfView, nearest, farthest, size, layers};
}

bool Camera::Sees(Vec3 point) const {
    const View view = GetView();
    const Vec3 at = view.ToScreen(point);
    return at.z >= 0 && at.x >= 0 && at.y >= 0 && at.x <= static_cast<float>(view.size.x) &&
           at.y <= static_cast<float>(view.size.y);
}

Picture Camera::TakePicture(int width, int height) const { return Renderer::TakePicture(*this, {width, height}); }

void Camera::WhenEnabled() { Cameras().push_back(this); }
void Camera::WhenDisabled() { std::erase(Cameras(), this); }

void Camera::LateFrame() {
    if (!followsVirtual) return;
    Transform& place = GetTransform();
    VirtualCamera* wanted = WantedCamera();
    if (wanted != followed.Get()) {
        if (!away) {
            home = {place.LocalPosition(), place.LocalRotation(), fieldOfView};
            away = true;
        }
        // Where it stands now; a camera that left its home goes back there within the time it took to come.
        from = {place.Position(), place.Rotation(), fieldOfView};
        if (wanted) blendTime = wanted->blendTime;
        blended = 0;
        followed = wanted;
    }
    if (!away) return;
    Pose to = home;
    if (wanted) {
        to = {wanted->GetTransform().Position(), wanted->GetTransform().Rotation(), wanted->fieldOfView};
    } else if (const Transform* parent = place.Parent()) {
        to.position = parent->PointToWorld(home.position);
        to.rotation = parent->Rotation() * home.rotation;
    }
    constexpr float furthestFlight = 40;  // metres; what lies beyond is cut to
    const bool flies = blendTime > 0 && glm::distance(from.position, to.position) < furthestFlight;
    blended = flies ? std::min(blended + Time::delta / blendTime, 1.0f) : 1;
    const float share = blended * blended * (3 - 2 * blended);
    place.SetPositionAndRotation(glm::mix(from.position, to.position, share),
                                 glm::slerp(from.rotation, to.rotation, share));
    fieldOfView = Lerp(from.fieldOfView, to.fieldOfView, share);
    if (blended >= 1 && !wanted) away = false;
}

void VirtualCamera::WhenEnabled() { VirtualCameras().push_back(this); }
void VirtualCamera::WhenDisabled() { std::erase(VirtualCameras(), this); }

}  // namespace engine
