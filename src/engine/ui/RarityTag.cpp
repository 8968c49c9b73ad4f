#include "engine/ui/RarityTag.h"

#include "engine/data/describe.h"
#include "engine/ui/Brush.h"
#include "engine/ui/Stage.h"

namespace engine {

REGISTER_COMPONENT(RarityTag, -900)

namespace {
constexpr float height = 28, side = 12, tagGap = 8;  // units
constexpr float dot = 5, pitch = 7, star = 18;
}  // namespace

void RarityTag::SetRarity(std::string name) {
    rarity = std::move(name);
    Stage::Touch();
}
void RarityTag::SetText(Phrase value) {
    text = std::move(value);
    Stage::Touch();
}

const TextBlock& RarityTag::Block() const {
    const Theme::Type& type = Theme::GetType("small");
    block.Set(text.Now(), {.size = type.size, .line = type.line, .lines = 1});
    return block;
}

/// Up to three dots side by side, more of them in two lines.
float RarityTag::PipsWidth() const {
    const std::string path = "rarity." + rarity + ".pips";
    if (!Theme::Word(path).empty()) return star;
    const int pips = static_cast<int>(Theme::Number(path)), across = pips > 3 ? (pips + 1) / 2 : pips;
    return static_cast<float>(across) * pitch - (pitch - dot);
}

Vec2 RarityTag::PreferredSize(float) const {
    const float words = Block().Fit(-1).size.x;
    return {2 * side + PipsWidth() + (words > 0 ? tagGap + words : 0), height};
}

void RarityTag::Paint(Brush& brush, Vec2 size) const {
    const std::string path = "rarity." + rarity;
    const Color ink = Theme::GetColor(path + ".text"), ground = Theme::GetColor(path + ".face");
    const float alpha = GetColor().a, pips = PipsWidth();
    brush.Box({0, 0, size.x, size.y}, size.y / 2, ground.WithAlpha(alpha));
    const float from = brush.IsMirrored() ? size.x - side - pips : side, middle = size.y / 2;
    if (!Theme::Word(path + ".pips").empty()) {
        brush.Icon("star", {from, middle - star / 2, star, star}, ink.WithAlpha(alpha));
    } else {
        const int count = static_cast<int>(Theme::Number(path + ".pips")), upper = count > 3 ? (count + 1) / 2 : count;
        for (int i = 0; i < count; ++i) {
            const bool isUpper = i < upper;
            const int across = isUpper ? upper : count - upper;
            const float x = from + (pips - static_cast<float>(across - 1) * pitch - dot) / 2 +
                            static_cast<float>(isUpper ? i : i - upper) * pitch;
            const float y = middle - dot / 2 + (count <= 3 ? 0 : isUpper ? pitch / 2 : -pitch / 2);
            brush.Box({x, y, dot, dot}, dot / 2, ink.WithAlpha(alpha));
        }
    }
    const float words = brush.IsMirrored() ? side : from + pips + tagGap;
    Block().Paint(brush, {words, 0, size.x - 2 * side - pips - tagGap + 1, size.y}, {{0, 0.5f}, {0, 0.5f}},
                  ink.WithAlpha(alpha));
}

}  // namespace engine
