/*
 * Relates a canvas's units to the screen's pixels and to metres in the world, for each of the
 * three places it can have. Size() is the base: PixelsPerUnit() and ToWorld() divide by its
 * height, and FromScreen() and ToScreen() build on those two. An enabled canvas is listed with the
 * Stage until it is disabled.
 */
#include "engine/ui/Canvas.h"

#include "engine/data/describe.h"
#include "engine/graphics/Renderer.h"
#include "engine/object/Transform.h"
#include "engine/ui/Group.h"
#include "engine/ui/InterfaceRenderer.h"
#include "engine/ui/Stage.h"

#include <algorithm>
#include <cmath>

namespace engine {

REGISTER_COMPONENT(Canvas, -1100)
REGISTER_COMPONENT(Group, -900)
REGISTER_COMPONENT(Mask, -900)

namespace {
constexpr Vec2 reference{1280, 720};
}

void Canvas::WhenEnabled() {
    InterfaceRenderer::Start();
    Stage::AddCanvas(*this);
}
void Canvas::WhenDisabled() { Stage::RemoveCanvas(*this); }

Camera* Canvas::Eye() const { return camera ? camera.Get() : Camera::Main(); }

Vec2 Canvas::Size() const {
    if (place == CanvasPlace::World) return size;
    const Vec2 pixels = Renderer::ScreenSize();
    // The smaller ratio decides, so neither side falls below the reference: 2560x1080 divides by
    // 1.5 and gives about 1707x720, while 1920x1200 gives 1280x800.
    return pixels / std::min(pixels.x / reference.x, pixels.y / reference.y);
}

Mat4 Canvas::ToWorld() const {
    Mat4 toWorld = GetTransform().ToWorld();
    float metres = unit;
    if (place == CanvasPlace::Camera)
        if (const Camera* eye = Eye()) {
            const View view = eye->GetView();
            toWorld = Compose(view.eye + view.turn * forward * distance, view.turn, Vec3(1));
            // The height seen at this distance, shared among the units, so that the canvas just
            // fills the picture from top to bottom.
            metres = 2 * distance * std::tan(glm::radians(view.fieldOfView) / 2) / Size().y;
        }
    // Shifts by half the size before anything else, so that unit (0, 0) is the lower left corner
    // though the object stands at the middle.
    return toWorld * Compose(Vec3(Size() * -0.5f * metres, 0), noTurn, Vec3(metres));
}

float Canvas::PixelsPerUnit() const {
    if (place != CanvasPlace::World) return static_cast<float>(Renderer::ScreenSize().y) / Size().y;
    const Camera* eye = Eye();
    if (!eye) return 1;
    const View view = eye->GetView();
    // Kept from reaching zero, as it is divided by below.
    const float away = std::max(glm::length(GetTransform().Position() - view.eye), 0.1f);
    const float metre = static_cast<float>(view.size.y) / (2 * away * std::tan(glm::radians(view.fieldOfView) / 2));
    return metre * unit * GetTransform().WorldScale().y;
}

bool Canvas::FromScreen(Vec2 pixel, Vec2& point) const {
    if (place == CanvasPlace::Screen) {
        point = pixel / PixelsPerUnit();
        return true;
    }
    const Camera* eye = Eye();
    if (!eye) return false;
    const Ray ray = eye->ScreenRay(pixel);
    const Mat4 toCanvas = glm::inverse(ToWorld());
    const Vec3 from = TransformPoint(toCanvas, ray.origin), way = TransformPoint(toCanvas, ray.At(1)) - from;
    if (way.z <= 0 || from.z >= 0) return false;  // seen from behind, or behind the eye
    // Follows the ray to z = 0: with from.z -2 and way.z 0.5 it goes four steps of `way`.
    point = Vec2(from - way * (from.z / way.z));
    return true;
}

Vec2 Canvas::ToScreen(Vec2 point) const {
    if (place == CanvasPlace::Screen) return point * PixelsPerUnit();
    const Camera* eye = Eye();
    return eye ? Vec2(eye->WorldToScreen(TransformPoint(ToWorld(), Vec3(point, 0)))) : Vec2(0);
}

}  // namespace engine
