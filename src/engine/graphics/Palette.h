#pragma once

#include "engine/base/math.h"

#include <string_view>

namespace engine {

/// The colours that the whole world shares, by name, from data/palette.json: "coral", "shop wall".
class Palette {
public:
    /// A name, or hex digits as in Color::Parse. False when it is neither.
    static bool Find(std::string_view name, Color& out);
    static void Clear();
};

}  // namespace engine
