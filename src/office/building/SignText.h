#pragma once

#include "engine/ui/Graphic.h"
#include "engine/ui/Phrase.h"

namespace office {

/// A line of large letters with as much room between them as one likes. What is too long for its element becomes
/// smaller.
class SignText : public engine::Graphic {
public:
    void SetText(engine::Phrase value);
    void SetFontSize(float value);
    void SetSpacing(float value);
    float FontSize() const { return fontSize; }

    void Paint(engine::Brush& brush, engine::Vec2 size) const override;
    std::string ShownText() const override { return text.Now(); }

private:
    engine::Phrase text;
    float fontSize = 64, spacing = 0;  // canvas units; the room between two letters

    BOOST_DESCRIBE_CLASS(SignText, (engine::Graphic), (SetFontSize, SetSpacing), (), (text, fontSize, spacing))
};

}  // namespace office
