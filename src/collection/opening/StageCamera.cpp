#include "collection/opening/StageCamera.h"

#include "engine/data/describe.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Image.h"
#include "engine/graphics/Renderer.h"
#include "engine/object/Transform.h"

#include <cmath>

namespace collection {

using namespace engine;

REGISTER_COMPONENT(StageCamera)

namespace {

/// Each pixel becomes the mean of its row, or column, up to `reach` pixels away.
void Smear(Picture& picture, Int2 way, int reach) {
    const Picture from = picture;
    for (int y = 0; y < from.height; ++y)
        for (int x = 0; x < from.width; ++x)
            for (int channel = 0; channel < 3; ++channel) {
                int sum = 0;
                for (int i = -reach; i <= reach; ++i)
                    sum += from.At(std::clamp(x + i * way.x, 0, from.width - 1),
                                   std::clamp(y + i * way.y, 0, from.height - 1))[channel];
                picture.At(x, y)[channel] = std::uint8_t(sum / (2 * reach + 1));
            }
}

/// Soft, more colourful, and violet towards the corners.
Picture Dimmed(Picture picture) {
    for (int i = 0; i < 2; ++i)
        for (const Int2 way : {Int2(1, 0), Int2(0, 1)}) Smear(picture, way, 2);
    const Color middle = Color::Hex(0x8A66A0), corner = Color::Hex(0x503A68);
    for (int y = 0; y < picture.height; ++y)
        for (int x = 0; x < picture.width; ++x) {
            std::uint8_t* pixel = picture.At(x, y);
            const Vec2 out = Vec2(x, y) / Vec2(picture.width, picture.height) * 2.0f - 1.0f;
            const Color tint = Lerp(middle, corner, glm::dot(out, out) / 2);
            Vec3 color(pixel[0], pixel[1], pixel[2]);
            const float grey = glm::dot(color, Vec3(0.3f, 0.59f, 0.11f));
            color = (Vec3(grey) + (color - grey) * 1.2f) * Vec3(tint.r, tint.g, tint.b);
            for (int channel = 0; channel < 3; ++channel)
                pixel[channel] = std::uint8_t(std::clamp(color[channel], 0.0f, 255.0f));
        }
    return picture;
}

}  // namespace

void StageCamera::Prepare() {
    if (worldCamera) return;
    isPrepared = true;
    // Where nothing was seen of the world since the last time, its picture still hangs there.
    if (Renderer::LastCamera() == Object().GetComponent<Camera>()) return;
    constexpr Int2 size(160, 90);
    Picture seen = Renderer::LastPicture(*Camera::Main(), size);
    if (seen.Empty()) seen = Camera::Main()->TakePicture(size.x, size.y);
    backdrop->OwnMaterial(0).SetImage(Image::Make(Dimmed(std::move(seen)), false));
}

void StageCamera::Show() {
    if (worldCamera) return;
    if (!std::exchange(isPrepared, false)) Prepare();
    isPrepared = false;
    worldCamera = Camera::Main();
    worldCamera->SetEnabled(false);
    const Camera& own = Object().Need<Camera>();  // sees more above and below on a narrow screen
    const auto halfHeight = [](float fieldOfView) { return std::tan(glm::radians(fieldOfView) / 2); };
    Transform& behind = backdrop->GetTransform();
    const float size = behind.LocalScale().z;  // as wide and high as the picture was made for
    const Int2 pixels = own.GetView().size;
    const float wider = std::max(1.0f, float(pixels.x) * 9 / (float(pixels.y) * 16));
    behind.SetLocalScale(
        {size * wider, size * halfHeight(own.GetView().fieldOfView) / halfHeight(own.fieldOfView), size});
    Object().SetActive(true);
    onLook.Raise(true);
}

void StageCamera::Hide() {
    if (!worldCamera) return;
    Object().SetActive(false);
    std::exchange(worldCamera, nullptr)->SetEnabled(true);
    onLook.Raise(false);
}

}  // namespace collection
