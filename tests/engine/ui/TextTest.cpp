#include "engine/ui/TextBlock.h"
#include "support/TestWorld.h"

using namespace engine;

namespace {

class TextBlockTest : public TestWorld {};

TEST_F(TextBlockTest, TagsAreUnderstoodOrStayReadable) {
    const struct {
        const char *tagged, *seen;
        std::size_t parts;
    } cases[] = {
        {"Plain, 2 < 3 and 4 > 1", "Plain, 2 < 3 and 4 > 1", 1},
        {"<color=red>WIN</color> 5", "WIN 5", 2},
        {"<color=#yellow>WIN</color>", "WIN", 1},
        {"$12.<size=24>50", "$12.50", 2},  // never closed
        {"<b>a<color=#D26C00>b</b>c", "abc", 3},
        {"Pick <sprite name=\"star\"> or <sprite=gem>", "Pick  or ", 4},
        {"<bounce>Hurry</bounce>", "Hurry", 1},
        {"<strong>x</strong> <color=nocolour>y</color> </b>", "<strong>x</strong> <color=nocolour>y</color> </b>", 1},
        {"<size=-3>x<size=>y<size=12", "<size=-3>x<size=>y<size=12", 1},
        {"", "", 0},
    };
    for (const auto& one : cases) {
        const RichText rich = RichText::Parse(one.tagged);
        EXPECT_EQ(rich.Plain(), one.seen) << one.tagged;
        EXPECT_EQ(rich.parts.size(), one.parts) << one.tagged;
    }
    const RichText rich = RichText::Parse("a<size=70%><b>b</b>c</size>d");
    ASSERT_EQ(rich.parts.size(), 4u);
    EXPECT_TRUE(rich.parts[1].bold && !rich.parts[2].bold);
    EXPECT_FLOAT_EQ(rich.parts[2].share, 0.7f);
    EXPECT_FLOAT_EQ(rich.parts[3].share, 1);
}

TEST_F(TextBlockTest, WhatDoesNotFitWrapsThenShrinksThenIsCut) {
    TextBlock block;
    block.Set("Customers pay less for cars", {.size = 24, .line = 30});
    const float whole = block.Fit(-1).size.x;
    EXPECT_EQ(block.Fit(whole + 1, 30).lines.size(), 1u);

    const auto& two = block.Fit(whole * 0.6f, 60);
    EXPECT_EQ(two.lines.size(), 2u);
    EXPECT_FLOAT_EQ(two.share, 1);
    EXPECT_LE(two.size.x, whole * 0.6f + 0.5f);

    const auto& smaller = block.Fit(whole * 0.9f, 30);
    EXPECT_EQ(smaller.lines.size(), 1u);
    EXPECT_LT(smaller.share, 1);
    EXPECT_FALSE(smaller.isCut);

    const auto& cut = block.Fit(whole * 0.5f, 30);
    EXPECT_TRUE(cut.isCut);
    EXPECT_EQ(cut.lines.size(), 1u);
    EXPECT_LE(cut.size.x, whole * 0.5f + 1);

    block.Set("Customers", {.size = 18, .line = 23});
    EXPECT_FLOAT_EQ(block.Fit(60, 23).share, 1) << "never below 18";
    EXPECT_EQ(block.Fit(0, 0).lines.size(), 1u);

    block.Set("نقش جديد\nللملابس", {.size = 18, .line = 23, .lines = 2});
    EXPECT_GT(block.Fit(200).size.y, 50);
    EXPECT_FALSE(block.Fit(200, 46).isCut) << "joined letters stand closer before a line is left out";

    const std::string maker = "شيء من Muddle & Hill";
    block.Set(maker, {.size = 20, .line = 25});
    const auto& named = block.Fit(block.Fit(-1).size.x * 0.8f);
    ASSERT_EQ(named.lines.size(), 2u);
    EXPECT_EQ(named.lines[1].from, static_cast<int>(maker.find("Muddle"))) << "the sign doesn't begin a line";

    block.Set("One\nTwo\n\nFour", {.size = 20, .line = 25});
    EXPECT_EQ(block.Fit(-1).lines.size(), 4u);
    EXPECT_FLOAT_EQ(block.Fit(-1).size.y, 100);
}

TEST_F(TextBlockTest, CentsAreSmallerInSumsThatStandAlone) {
    TextBlock block;
    const auto widthOf = [&](const char* text, bool smallCents) {
        block.Set(text, {.size = 20, .line = 25, .smallCents = smallCents});
        return block.Fit(-1).size.x;
    };
    EXPECT_LT(widthOf("$12,480.50", true), widthOf("$12,480.50", false));
    EXPECT_EQ(widthOf("Day 12.", true), widthOf("Day 12.", false));
    EXPECT_EQ(widthOf("1.234.567", true), widthOf("1.234.567", false));
}

}  // namespace
