// Pictures as a newspaper prints them: "newsprint:" before the name of any other, as in "newsprint:prints:menu/kites".
// Words on them stay in the language in which they were first printed.

#include "engine/graphics/Image.h"
#include "engine/ui/Theme.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace world {
namespace {

using namespace engine;

constexpr int dot = 8;  // pixels from one dot to the next, along both slanted rows

/// How late ink comes to each place between the dots: 0 in the middle of one and 1 farthest from all.
std::array<float, 4 * dot * dot> DotGrid() {
    std::array<float, 4 * dot * dot> grid{};
    for (int y = 0; y < 2 * dot; ++y)
        for (int x = 0; x < 2 * dot; ++x)
            grid[std::size_t(y * 2 * dot + x)] =
                0.5f - 0.25f * (std::cos(float(x + y) * pi / dot) + std::cos(float(x - y) * pi / dot));
    return grid;
}

/// Dots of one ink, larger where the picture is darker. Between them is whatever it is printed on.
Picture PrintInDots(std::string_view name) {
    constexpr float shorterSide = 420, contrast = 1.3f, sharp = 4;
    static const auto grid = DotGrid();
    const auto original = Image::Get(name);
    const Vec2 size(original->Width(), original->Height());
    const Int2 pixels(size * (shorterSide / std::min(size.x, size.y)));
    Picture print = original->picture.Resized(pixels.x, pixels.y);
    const Color color = Theme::GetColor("ink");
    const std::array ink{ToByte(color.r), ToByte(color.g), ToByte(color.b)};
    for (int y = 0; y < print.height; ++y)
        for (int x = 0; x < print.width; ++x) {
            std::uint8_t* pixel = print.At(x, y);
            const float light = (0.3f * pixel[0] + 0.59f * pixel[1] + 0.11f * pixel[2]) / 255;
            const float dark = contrast * (1 - light) * float(pixel[3]) / 255;
            const float late = grid[std::size_t(y % (2 * dot) * 2 * dot + x % (2 * dot))];
            std::ranges::copy(ink, pixel);
            pixel[3] = ToByte((dark - late) * sharp);
        }
    return print;
}

[[maybe_unused]] const bool added = [] {
    Image::AddSource("newsprint:", PrintInDots, {.repeats = false});
    return true;
}();

}  // namespace
}  // namespace world
