/*
 * Shows a phrase as text on a canvas: measuring, painting and reading it all go through Block,
 * which brings the text block up to date first, while the setters only store a value and touch the
 * stage.
 */
#include "engine/ui/Label.h"

#include "engine/data/describe.h"
#include "engine/text/text.h"
#include "engine/ui/Brush.h"
#include "engine/ui/Stage.h"

namespace engine {

REGISTER_COMPONENT(Label, -900)

void Label::SetText(Phrase value) {
    text = std::move(value);
    Stage::Touch();
}
void Label::SetEntry(std::string tableAndKey) {
    text = Phrase::Entry(std::move(tableAndKey));
    Stage::Touch();
}
void Label::SetFontSize(float size) {
    fontSize = size;
    Stage::Touch();
}

float Label::FontSize() const { return fontSize > 0 ? fontSize : Theme::GetType(style).size; }
Color Label::OwnColor() const { return Theme::GetColor("ink"); }

const TextBlock& Label::Block() const {
    const Theme::Type& type = Theme::GetType(style);
    const float size = FontSize();
    block.Set(capitals ? ToUpper(text.Now()) : text.Now(), {.size = size,
                                                            .line = type.line * size / type.size,
                                                            .lines = lines,
                                                            .smallCents = smallCents,
                                                            .evenDigits = evenDigits});
    return block;
}

std::string Label::ShownText() const { return Block().Content().Plain(); }
Vec2 Label::PreferredSize(float width) const { return Block().Fit(width).size; }

void Label::Paint(Brush& brush, Vec2 size) const { Block().Paint(brush, {0, 0, size.x, size.y}, align, GetColor()); }

}  // namespace engine
