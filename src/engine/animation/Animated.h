#pragma once

#include "engine/base/math.h"

namespace engine {

/// A component whose colour or opacity a clip can drive: models, images, texts, groups of them.
class ColorAnimated {
public:
    virtual ~ColorAnimated() = default;
    virtual Color AnimatedColor() const = 0;
    virtual void SetAnimatedColor(Color color) = 0;
};

}  // namespace engine
