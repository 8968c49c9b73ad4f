#include "office/building/SignText.h"

#include "engine/data/describe.h"
#include "engine/text/Font.h"
#include "engine/ui/Brush.h"
#include "engine/ui/Stage.h"

namespace office {

using namespace engine;

REGISTER_COMPONENT(SignText)

void SignText::SetText(Phrase value) {
    text = std::move(value);
    Stage::Touch();
}
void SignText::SetFontSize(float value) {
    fontSize = value;
    Stage::Touch();
}
void SignText::SetSpacing(float value) {
    spacing = value;
    Stage::Touch();
}

void SignText::Paint(Brush& brush, Vec2 size) const {
    const std::string words = text.Now();
    TextLine line = Fonts::Shape(words, fontSize);
    // Letters that join stay together.
    const auto gapBefore = [&](std::size_t i) { return i > 0 && !Fonts::IsJoined(line.glyphs[i].font) ? spacing : 0; };
    float width = line.width;
    for (std::size_t i = 0; i < line.glyphs.size(); ++i) width += gapBefore(i);
    const float share = std::min(1.0f, size.x / std::max(width, 1.0f));
    float moved = 0;
    const Vec2 start((size.x - width * share) / 2, (size.y - Fonts::capHeight * fontSize * share) / 2);
    for (std::size_t i = 0; i < line.glyphs.size(); ++i) {
        PlacedGlyph& glyph = line.glyphs[i];
        moved += gapBefore(i);
        glyph.position = Vec2(glyph.position.x + moved, glyph.position.y) * share;
        glyph.size *= share;
        if (glyph.font >= 0) brush.Letter(glyph, start, GetColor());
    }
}

}  // namespace office
