#include "engine/graphics/GraphicsSettings.h"

#include "engine/graphics/Image.h"

#include <algorithm>

namespace engine {
namespace {

GraphicsSettings current;

}  // namespace

const GraphicsSettings& GraphicsSettings::Current() { return current; }

void GraphicsSettings::Apply(const GraphicsSettings& settings) {
    const GraphicsSettings before = current;
    current = settings;
    current.resolution = glm::clamp(settings.resolution, Int2(16), Int2(16384));
    current.frameCap = std::clamp(settings.frameCap, 0, 1000);
    current.renderScale = std::clamp(settings.renderScale, 0.25f, 2.0f);
    current.shadowSize = std::clamp(settings.shadowSize, 256, 8192);
    current.shadowDistance = std::clamp(settings.shadowDistance, 5.0f, 100.0f);
    current.textureReduction = std::clamp(settings.textureReduction, 0, 3);
    current.brightness = std::clamp(settings.brightness, -3.0f, 3.0f);
    if (current.textureReduction != before.textureReduction) Image::Renew();
    Window* window = Window::Get();
    if (!window) return;
    if (current.windowMode != window->Mode() || current.resolution != before.resolution ||
        current.refreshRate != before.refreshRate)
        window->SetMode(current.windowMode, current.resolution, current.refreshRate);
    if (current.verticalSync != before.verticalSync) window->SetVerticalSync(current.verticalSync);
    window->SetFrameCap(current.frameCap);
}

}  // namespace engine
