#pragma once

#include "engine/ui/Graphic.h"
#include "engine/ui/Phrase.h"
#include "engine/ui/TextBlock.h"

namespace engine {

/// Says how rare something is: by its colour, by a count of dots, so that nobody has to tell green from red, and by its
/// name. Frames and grounds of such things take the colours "rarity.rare.face" and "rarity.rare.tint".
class RarityTag : public Graphic {
public:
    void SetRarity(std::string name);  // of the theme's `rarity`: "rare"
    const std::string& Rarity() const { return rarity; }
    void SetText(Phrase value);  // "" for dots alone

    std::string ShownText() const override { return Block().Content().Plain(); }
    Vec2 PreferredSize(float width) const override;
    void Paint(Brush& brush, Vec2 size) const override;

private:
    const TextBlock& Block() const;
    float PipsWidth() const;

    std::string rarity = "common";
    Phrase text;
    mutable TextBlock block;

    BOOST_DESCRIBE_CLASS(RarityTag, (Graphic), (SetRarity, SetText), (), (rarity, text))
};

}  // namespace engine
