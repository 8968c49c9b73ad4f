/*
 * Moves its camera to the wanted place, sets a clear colour with no opacity and hands back one
 * picture of the given size.
 */
#include "core/developer/ModelScreenshot.h"

#include "engine/base/log.h"
#include "engine/data/describe.h"
#include "engine/object/Transform.h"

namespace core {

REGISTER_COMPONENT(ModelScreenshot)

engine::Picture ModelScreenshot::Capture(engine::Vec3 position, engine::Vec3 eulerAngles, int width, int height) {
    if (!screenshotCamera) {
        engine::LogWarning("Kamera veya RenderTexture eksik!");
        return {};
    }
    screenshotCamera->GetTransform().SetPositionAndRotation(position, engine::FromEuler(eulerAngles));
    // Set before each picture, so that other clear settings left on the camera don't count.
    screenshotCamera->clear = engine::ClearMode::Color;
    screenshotCamera->background = {0, 0, 0, 0};
    return screenshotCamera->TakePicture(width, height);
}

}  // namespace core
