#pragma once

namespace core {

struct ProductData;

/// Whether the player can order it for the shop now: its maker belongs to the player, and the level is reached.
bool CanBeOrdered(const ProductData& product);

}  // namespace core
