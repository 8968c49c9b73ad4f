#pragma once

#include "engine/graphics/Camera.h"
#include "engine/graphics/Picture.h"

namespace core {

/// Photographs a model for an icon, on a transparent ground. The camera that it uses sees only the models' layer; its
/// object is switched off.
class ModelScreenshot : public engine::Component {
public:
    /// Empty, with a warning, when there is no camera.
    engine::Picture Capture(engine::Vec3 position, engine::Vec3 eulerAngles, int width, int height);

private:
    engine::Ref<engine::Camera> screenshotCamera;

    BOOST_DESCRIBE_CLASS(ModelScreenshot, (engine::Component), (), (), (screenshotCamera))
};

}  // namespace core
