#pragma once

#include "engine/data/Type.h"
#include "engine/graphics/Picture.h"

#include <string>
#include <string_view>

namespace engine {

/// What is printed on things: posters, signs, price tags, floors. Each is painted from data/prints/NAME.json; docs/
/// shapes.md lists the words. Prints of shapes share a few large textures. Where a print repeats over a floor or a
/// wall, a material of its own has the texture "prints:NAME".
class Prints {
public:
    /// The material that wears a shared texture, and where in it the print lies.
    struct Placed {
        std::string slot;
        Rect part;
    };
    /// It is painted when the texture is first drawn.
    static Placed Place(std::string_view name);
    /// The same for a line of text in the middle of a sheet, of which so much width is seen; `size` and the `height` of
    /// capitals in metres.
    static Placed PlaceText(std::string_view text, Vec2 size, float width, float height, Color ink, Color ground);

    /// The print by itself. One that doesn't exist gives a line in the log and a plain grey picture.
    static Picture Paint(std::string_view name);

    static void Clear();
};

}  // namespace engine
