#pragma once

#include "core/catalogue/productEnums.h"
#include "engine/ui/Phrase.h"

namespace shopfloor {

/// What can be ordered to put goods of this size on, the first in the catalogue first: "Deep Shelf, Track Rack".
engine::Phrase FurnitureFor(core::ProductPlacePointType size);

}  // namespace shopfloor
