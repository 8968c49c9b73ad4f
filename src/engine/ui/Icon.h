#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

namespace engine {

/// The icons of the theme: flat shapes on a grid of 24 x 24.
class Icons {
public:
    static bool Has(std::string_view name);
    /// How much of each pixel it covers, rows from the top. `accent`: only the part that keeps a colour of its own,
    /// such as the pressed button of a mouse; otherwise all but that. Empty when there is none.
    static std::vector<std::uint8_t> Draw(std::string_view name, int pixels, bool accent = false);
    /// Whether it points somewhere, and is turned round where people read from the right.
    static bool IsMirrored(std::string_view name);
};

}  // namespace engine
