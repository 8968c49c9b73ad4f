#pragma once

#include "engine/object/object.h"

namespace core {

/// The box round everything that is seen of a thing, in its own space.
engine::Bounds FormOf(const engine::SceneObject& thing);

}  // namespace core
