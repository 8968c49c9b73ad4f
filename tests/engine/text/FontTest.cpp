#include "engine/text/Font.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <string>

using namespace engine;

namespace {

/// The bytes where the letters of a shaped line come from, left to right, as the text that one would read on screen.
std::string Seen(std::string_view text) {
    std::string seen;
    for (const PlacedGlyph& glyph : Fonts::Shape(text, 20).glyphs) {
        std::size_t end = static_cast<std::size_t>(glyph.from) + 1;
        while (end < text.size() && (text[end] & 0xC0) == 0x80) ++end;
        seen += text.substr(static_cast<std::size_t>(glyph.from), end - static_cast<std::size_t>(glyph.from));
    }
    return seen;
}

TEST(FontTest, EveryScriptIsSeenInItsOrder) {
    const std::pair<const char*, const char*> cases[] = {
        {"Set price: $12.50", "Set price: $12.50"},
        {"שלום", "םולש"},
        {"אב 12", "12 בא"},
        // Amounts, ranges and sizes are islands: the sign stays on its side, and the first number comes first.
        // Brackets are drawn mirrored, so that they still embrace what stands between them.
        {"אב $12.50 (6 / 50)", ")6 / 50( $12.50 בא"},
        {"אב 1280 x 720", "1280 x 720 בא"},
        {"אב F1, 20x אב", "בא 20x ,F1 בא"},
        {"אב -5%", "-5% בא"},
        {"Sold אב now", "Sold בא now"},
    };
    for (const auto& [text, seen] : cases) EXPECT_EQ(Seen(text), seen) << text;
}

TEST(FontTest, LettersComeFromTheirOwnFonts) {
    const auto fontOf = [](const char* text) { return Fonts::Shape(text, 20).glyphs.front().font; };
    const int latin = fontOf("A"), arabic = fontOf("س");
    EXPECT_NE(latin, arabic);
    EXPECT_NE(latin, fontOf("Ж"));
    for (const PlacedGlyph& glyph : Fonts::Shape("سعر 5%", 20).glyphs)
        EXPECT_EQ(glyph.font, glyph.from > 6 ? latin : arabic) << "digits and signs are always the Latin ones";
    EXPECT_TRUE(Fonts::IsJoined(arabic));

    // Joined letters: each alone is wider than within a word.
    const auto width = [](const char* text) { return Fonts::Width(text, 20); };
    EXPECT_NE(width("سعر"), width("س") + width("ع") + width("ر"));
    EXPECT_FLOAT_EQ(width("Price") * 2, Fonts::Width("Price", 40));
}

TEST(FontTest, RunningNumbersKeepTheirWidth) {
    const auto width = [](const char* text, bool even) {
        const TextSpan whole{.to = 8, .size = 20, .evenDigits = even};
        return Fonts::Shape(text, {&whole, 1}).width;
    };
    EXPECT_NE(width("11:11 am", false), width("04:40 am", false));
    EXPECT_FLOAT_EQ(width("11:11 am", true), width("04:40 am", true));
}

TEST(FontTest, BadTextIsShownAsFarAsItGoes) {
    EXPECT_EQ(Fonts::Shape("", 20).glyphs.size(), 0u);
    EXPECT_EQ(Fonts::Shape("a\xFF\xC3", 20).glyphs.size(), 3u);
    EXPECT_EQ(Fonts::Shape("a\nb\tc", 20).glyphs.size(), 5u);
}

TEST(FontTest, OutlinesAndPicturesAgree) {
    const PlacedGlyph glyph = Fonts::Shape("I", 100).glyphs.front();
    float low = 1, high = 0;
    for (const auto& contour : Fonts::Outline(glyph.font, glyph.glyph))
        for (const Vec2 point : contour) {
            low = std::min(low, point.y);
            high = std::max(high, point.y);
        }
    EXPECT_NEAR(high - low, Fonts::capHeight + 0.034f, 0.01f);
    const Fonts::Picture picture = Fonts::Draw(glyph.font, glyph.glyph, 100);
    EXPECT_NEAR(static_cast<float>(picture.height), (high - low) * 100, 2);
    EXPECT_EQ(*std::max_element(picture.coverage.begin(), picture.coverage.end()), 255);
}

}  // namespace
