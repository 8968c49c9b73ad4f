#pragma once

#include "engine/ui/Graphic.h"

namespace engine {

class TextBlock;

/// What a control or label says: the text itself, or an entry of a string table, and then always in the player's
/// language. In data "@MainMenu/continue" is the entry `continue` of the table `MainMenu`; anything else is the text.
struct Words {
    std::string text;
    bool isEntry = false;  // `text` is "table/key"

    Words() = default;
    Words(std::string text) : text(std::move(text)) {}
    Words(const char* text) : text(text) {}
    static Words Entry(std::string tableAndKey);
    std::string Now() const;
};
void ReadData(const Json& value, Words& out, DataReader& reader);

/// Text on a canvas. What doesn't fit wraps, then shrinks a little, then ends with an ellipsis.
///
///     "Label": { "text": "@MainMenu/continue", "style": "heading", "color": "inkSoft", "align": "left" }
///
/// Tags: <color=red>, <color=sun>, <color=#D26C00>, <size=24>, <size=70%>, <b>, <sprite=star>, <bounce>, each closed by
/// </color> and so on, or valid to the end. What is no such tag is shown as it is written.
class Label : public Graphic {
public:
    Label();
    ~Label() override;

    const std::string& GetText() const;  // as it was set or stands in the table, tags included
    void SetText(std::string text);
    void SetEntry(std::string tableAndKey);
    std::string PlainText() const;  // what the player reads

    Color GetColor() const { return color; }
    void SetColor(Color value) { color = value; }
    void SetStyle(std::string name);
    float FontSize() const;
    void SetFontSize(float size);  // 0: the style's
    void SetAlign(Anchor value) { align = value; }

    float PreferredWidth() const { return PreferredSize(-1).x; }  // without wrapping
    float PreferredHeight(float width) const { return PreferredSize(width).y; }
    Vec2 PreferredSize(float width) const override;
    void Paint(Brush& brush, Vec2 size) const override;

private:
    Words text;
    std::string style = "body";  // of the theme's `type`
    float fontSize = 0;          // 0: the style's
    ThemeColor color = "ink";
    Anchor align{{0, 0.5f}, {0, 0.5f}};  // "left" is where the language begins to read
    int lines = 0;                       // at most; 0: as many as there is room for
    bool capitals = false;               // by the language's own rules
    bool smallCents = false;             // $12.50 with smaller cents, for sums that stand alone
    mutable std::unique_ptr<TextBlock> block;

    BOOST_DESCRIBE_CLASS(Label, (Graphic), (SetText, SetEntry, SetColor, SetStyle, SetFontSize), (),
                         (text, style, fontSize, color, align, lines, capitals, smallCents))
};

}  // namespace engine
