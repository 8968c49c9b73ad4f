#pragma once
// Letters: from a line of text to placed glyphs, their outlines and their pictures. Needs no window.

#include "engine/base/math.h"

#include <cstdint>
#include <span>
#include <string_view>
#include <vector>

namespace engine {

enum class TextDirection { FromText, LeftToRight, RightToLeft };  // FromText: as its first letter with a direction has

/// How a part of a text is written, up to a byte of it.
struct TextSpan {
    int to = 0;      // the first byte behind it
    float size = 0;  // of the em square
    bool bold = false;
    float width = -1;         // 0 or more: no text but something of this width, written as U+FFFC
    bool evenDigits = false;  // all as wide as the widest, for numbers that run
};

/// A letter, or several joined into one, at its place in a line.
struct PlacedGlyph {
    int font = 0;             // which file of Fonts; -1 for a span with a width of its own
    std::uint32_t glyph = 0;  // its number in that file
    float size = 0;           // what its outline is to be multiplied with; Arabic letters are drawn at 92 %
    Vec2 position{0};         // of its origin on the base line, from the line's left end; y up
    float advance = 0;        // room it takes along the line
    int from = 0;             // the byte in the text where its letters begin
};

/// A shaped line in the order in which it is seen, left to right.
struct TextLine {
    std::vector<PlacedGlyph> glyphs;
    float width = 0;
    bool rightToLeft = false;  // its main direction: such a line is aligned at the right edge
};

/// The fonts of data/fonts as one: each letter comes from the file that has its script, and digits, $ and % always from
/// the Latin one. This is the one place that orders and joins right-to-left text: hand over plain logical text, as it
/// is typed and stored.
///
///     const TextLine line = Fonts::Shape("Set price: $12.50", 24);
///     for (const PlacedGlyph& g : line.glyphs)
///         for (const auto& contour : Fonts::Outline(g.font, g.glyph)) Fill(contour, g.position, g.size);
class Fonts {
public:
    /// Sizes, places and widths are in the unit of `size`, the height of the text's em square. Line breaks count as
    /// spaces.
    static TextLine Shape(std::string_view text, float size, TextDirection direction = TextDirection::FromText);
    /// With parts of different size. `spans` lie one behind the other; the last one goes to the end of the text.
    static TextLine Shape(std::string_view text, std::span<const TextSpan> spans,
                          TextDirection direction = TextDirection::FromText);
    static float Width(std::string_view text, float size) { return Shape(text, size).width; }

    using Contours = std::vector<std::vector<Vec2>>;
    /// Closed outlines for a size of 1, y up, with 0 on the base line, thickened as the whole game shows them. They may
    /// overlap: fill by the non-zero rule.
    static const Contours& Outline(int font, std::uint32_t glyph);

    /// How much of each pixel a glyph covers, 0..255, rows from the top.
    struct Picture {
        int width = 0, height = 0;
        int left = 0, top = 0;  // from the origin to the left edge, and up to the top edge
        std::vector<std::uint8_t> coverage;
    };
    /// `size` in pixels; `shift` moves the glyph right by a part of a pixel.
    static Picture Draw(int font, std::uint32_t glyph, float size, float shift = 0);

    /// Whether its letters join, with marks above and below: they need higher lines.
    static bool IsJoined(int font);

    static constexpr float capHeight = 0.7f;  // of Latin capitals, for a size of 1
};

}  // namespace engine
