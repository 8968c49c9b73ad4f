#pragma once

#include "engine/ui/Graphic.h"
#include "engine/ui/Phrase.h"
#include "engine/ui/TextBlock.h"

namespace engine {

/// Text on a canvas. What doesn't fit wraps, then shrinks a little, then ends with an ellipsis.
///
///     "Label": { "text": "@MainMenu/continue", "style": "heading", "color": "inkSoft", "align": "left" }
///
/// Tags: <color=red>, <color=sun>, <color=#D26C00>, <size=24>, <size=70%>, <b>, <sprite=star>, <bounce>, each closed by
/// </color> and so on, or valid to the end. What is no such tag is shown as it is written.
class Label : public Graphic {
public:
    std::string GetText() const { return text.Now(); }  // tags included
    void SetText(Phrase value);
    void SetEntry(std::string tableAndKey);
    std::string ShownText() const override;

    float FontSize() const;
    void SetFontSize(float size);  // 0: the style's

    float PreferredWidth() const { return PreferredSize(-1).x; }  // without wrapping
    Vec2 PreferredSize(float width) const override;
    void Paint(Brush& brush, Vec2 size) const override;

protected:
    Color OwnColor() const override;

private:
    const TextBlock& Block() const;  // with the words of this moment

    Phrase text;
    std::string style = "body";          // of the theme's `type`
    float fontSize = 0;                  // 0: the style's
    Anchor align{{0, 0.5f}, {0, 0.5f}};  // "left" is where the language begins to read
    int lines = 0;                       // at most; 0: as many as there is room for
    bool capitals = false;               // by the language's own rules
    bool smallCents = false;             // "$12.50" with smaller cents, for sums that stand alone
    bool evenDigits = false;             // all of one width: for numbers that run, or stand in columns
    mutable TextBlock block;

    BOOST_DESCRIBE_CLASS(Label, (Graphic), (SetText, SetEntry, SetFontSize), (),
                         (text, style, fontSize, align, lines, capitals, smallCents, evenDigits))
};

}  // namespace engine
