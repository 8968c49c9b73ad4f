#pragma once

#include "engine/text/Font.h"
#include "engine/ui/Element.h"

#include <list>
#include <string>

namespace engine {

class Brush;

/// What a text with tags says and how: the letters alone, and what holds for which of them. See Label.h for the tags.
struct RichText {
    struct Part {
        int to = 0;       // the first byte behind it
        float size = 0;   // of the letters; 0: as the block
        float share = 1;  // of that size
        bool bold = false, bounces = false;
        std::optional<Color> color;
        std::string sprite;  // a picture instead of text
    };
    std::string text;  // a sprite stands as U+FFFC
    std::vector<Part> parts;

    static RichText Parse(std::string_view tagged);
    /// What the player reads: sprites left out.
    std::string Plain() const;
};

/// Wraps a text and fits it into the room it has; keeps the result until something changes. For Label and for controls.
class TextBlock {
public:
    struct Style {
        float size = 20;  // of the letters
        float line = 25;  // height of a line
        int lines = 0;    // at most; 0: as many as there is room for
        bool smallCents = false;
        bool evenDigits = false;
        bool plain = false;  // the text has no tags: what the player types

        bool operator==(const Style&) const = default;
    };

    void Set(const std::string& text, const Style& style);

    struct Line {
        TextLine letters;
        int from = 0;  // its first byte in the plain text
        float height = 0;
    };
    struct Laid {
        float width = -1, height = -1;  // the room it was fitted into; below 0: open
        float share = 1;                // of the size that was asked for
        bool isCut = false;
        std::vector<Line> lines;
        Vec2 size{0};
    };
    const Laid& Fit(float width, float height = -1) const;

    const RichText& Content() const { return rich; }
    /// Within `area`, with the words at the place that `align` names.
    void Paint(Brush& brush, Rect area, Anchor align, Color color) const;

private:
    Laid Fit(float width, float height, float share, bool close = false) const;
    void EndWithEllipsis(Laid& laid) const;
    std::vector<TextSpan> Spans(int from, int to, float share) const;
    /// False when a word is too long for a line. `close`: lines of joined letters stand no further apart than others.
    bool Wrap(Laid& laid, float share, bool close) const;

    std::string tagged;
    Style style;
    RichText rich;
    TextDirection direction = TextDirection::FromText;
    bool mirrored = false;  // the interface, when the text was set
    bool set = false;
    mutable std::list<Laid> kept;  // the latest first
};

}  // namespace engine
