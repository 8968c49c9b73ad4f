#pragma once

#include "engine/data/Type.h"
#include "engine/graphics/Picture.h"

#include <string_view>

namespace engine {

/// What is printed on things: posters, signs, price tags, floors. Each is painted from data/prints/NAME.json; docs/
/// shapes.md lists the words. Prints of shapes share one texture, worn by the material "prints". Where a print repeats
/// over a floor or a wall, a material of its own has the texture "prints:NAME".
class Prints {
public:
    static constexpr const char* slot = "prints";

    /// Where a print lies in the shared texture. It is painted when the texture is first drawn.
    static Rect Place(std::string_view name);
    /// The same for a line of text in the middle of a sheet; `size` and the `height` of capitals in metres.
    static Rect PlaceText(std::string_view text, Vec2 size, float height, Color ink, Color ground);

    /// The print by itself. One that doesn't exist gives a line in the log and a plain grey picture.
    static Picture Paint(std::string_view name);

    static void Clear();
};

}  // namespace engine
