#pragma once

#include "core/catalogue/productEnums.h"
#include "engine/base/math.h"

#include <array>

namespace collection {

/// The colours by which players know a rarity.
struct LocalizationExtension {
    /// On cards, rows and labels.
    static engine::Color GetRarityColor(core::RarityValue rarity) {
        return Of({0x9D9D9D, 0x3E8584, 0x5583C8, 0x9052EB, 0xB04BB0, 0xE25931, 0xF40000}, rarity);
    }
    /// Stronger ones, for the viewer of the collection.
    static engine::Color GetRarityColor2(core::RarityValue rarity) {
        return Of({0x9D9D9D, 0x00FFFF, 0x0067FF, 0x4716D4, 0x6F126F, 0xFF2100, 0xF40000}, rarity);
    }

private:
    static engine::Color Of(const std::array<std::uint32_t, 7>& colors, core::RarityValue rarity) {
        const auto i = std::size_t(rarity);
        return engine::Color::Hex(i < colors.size() ? colors[i] : 0);
    }
};

}  // namespace collection
