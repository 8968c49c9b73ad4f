#pragma once

#include "engine/object/Component.h"

namespace office {

/// Whether the player walks through all colliders of a thing, which can be aimed at all the same.
void LetPlayerThrough(const engine::Component& thing, bool on);

}  // namespace office
