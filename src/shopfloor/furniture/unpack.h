#pragma once

#include "engine/data/Template.h"

namespace shopfloor {

/// New furniture rises from the floor and shows the player its front. They have to find a place for it at once.
/// `specialId`: its number in the catalogue; 0 for what isn't in it. Both hands are free by then.
engine::SceneObject& Unpack(const engine::Template& furniture, int specialId);

}  // namespace shopfloor
