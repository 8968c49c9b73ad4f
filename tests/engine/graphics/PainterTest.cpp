#include "engine/graphics/Painter.h"

#include "engine/base/files.h"

#include <gtest/gtest.h>

#include <algorithm>

namespace engine {
namespace {

constexpr Color red{1, 0, 0, 1}, blue{0, 0, 1, 1};

/// The painted area in pixels.
double Area(const Picture& picture) {
    double sum = 0;
    for (std::size_t i = 3; i < picture.pixels.size(); i += 4) sum += picture.pixels[i] / 255.0;
    return sum;
}

TEST(Painter, CoversTheAreaThatAShapeHas) {
    struct Case {
        const char* name;
        std::function<void(Painter&)> paint;
        double area;
    };
    const Case cases[] = {
        {"box between pixels",
         [](Painter& p) {
             p.RoundedRect({10.25f, 10.5f, 20.5f, 8}, 0, red);
         },
         20.5 * 8},
        {"rounded box",
         [](Painter& p) {
             p.RoundedRect({10, 10, 30, 20}, 5, red);
         },
         600 - (4 - pi) * 25},
        {"disc",
         [](Painter& p) {
             p.Disc({50, 50}, 20, red);
         },
         pi * 400},
        {"ring",
         [](Painter& p) {
             p.Fill(Path().AddDisc({50, 50}, 20).Reverse().AddDisc({50, 50}, 10), red);
         },
         pi * 300},
        {"two that overlap",
         [](Painter& p) {
             p.Fill(Path().Add({10, 10, 20, 20}).Add({20, 10, 20, 20}), red);
         },
         600},
        {"half outside on each side",
         [](Painter& p) {
             p.Polygon({{50, -50}, {150, 50}, {50, 150}, {-50, 50}}, red);
         },
         10000},
        {"corner outside",
         [](Painter& p) {
             p.Disc({0, 100}, 40, red);
         },
         pi * 400},
        {"thick line with round ends",
         [](Painter& p) {
             p.Line({20, 20}, {60, 50}, 6, red);
         },
         300 + pi * 9},
        {"hairline",
         [](Painter& p) {
             p.Line({10, 20.5f}, {90, 20.5f}, 0.5f, red);
         },
         40},
        {"arc",
         [](Painter& p) {
             p.Arc({50, 50}, 20, 0, 90, 4, red);
         },
         pi * 40 + pi * 4},
        {"turned, scaled and moved",
         [](Painter& p) {
             p.Move({50, 50});
             p.Turn(30);
             p.Scale({2, 3});
             p.RoundedRect({-5, -5, 10, 10}, 0, red);
         },
         600},
        {"clipped twice",
         [](Painter& p) {
             p.Clip(Path().Add({0, 0, 50, 100}));
             p.Clip(Path().Add({0, 0, 100, 50}));
             p.Disc({50, 50}, 20, red);
         },
         pi * 100},
    };
    for (const Case& c : cases) {
        Picture picture(100, 100);
        Painter painter(picture);
        c.paint(painter);
        EXPECT_NEAR(Area(picture), c.area, 1 + c.area * 0.005) << c.name;
    }
}

TEST(Painter, BlendsLikePaint) {
    Picture picture(10, 1);
    Painter painter(picture);
    painter.RoundedRect({0, 0, 10, 1}, 0, Ink::Linear({0, 0}, {10, 0}, red, blue));
    EXPECT_NEAR(picture.At(0, 0)[0], 242, 1);
    EXPECT_NEAR(picture.At(9, 0)[2], 242, 1);

    Picture glass(2, 1);
    Painter(glass).RoundedRect({0, 0, 1, 1}, 0, red.WithAlpha(0.5f));
    EXPECT_EQ(glass.At(0, 0)[0], 255);  // a see-through red is no darker red
    EXPECT_EQ(glass.At(0, 0)[3], 128);
    painter.Draw(glass, {0, 0, 10, 1}, {1, 1, 1, 0});
    EXPECT_NEAR(picture.At(9, 0)[2], 242, 1);
}

TEST(Painter, TextStandsWhereItIsPut) {
    for (const auto& [align, from, to] : {std::tuple(TextAlign::Left, 100, 200), std::tuple(TextAlign::Center, 50, 150),
                                          std::tuple(TextAlign::Right, 0, 100)}) {
        Picture picture(200, 60);
        Painter(picture).TextWithin("HHHHHHHH", {100, 50}, 100, {.size = 40, .align = align});
        int left = 200, right = 0, bottom = 0;
        for (int y = 0; y < 60; y++)
            for (int x = 0; x < 200; x++)
                if (picture.At(x, y)[3] > 128) {
                    left = std::min(left, x);
                    right = std::max(right, x + 1);
                    bottom = std::max(bottom, y + 1);
                }
        EXPECT_NEAR(left, from, 3);
        EXPECT_NEAR(right, to, 3);
        EXPECT_NEAR(bottom, 50, 1);
    }
}

TEST(Picture, ClearPixelsTakeTheColoursBesideThem) {
    Picture picture(9, 5);
    std::copy_n(std::initializer_list<std::uint8_t>{200, 100, 50, 255}.begin(), 4, picture.At(1, 1));
    picture.SpreadColors();
    for (const Int2 p : {Int2(0, 0), Int2(2, 1), Int2(8, 4)}) {
        EXPECT_EQ(picture.At(p.x, p.y)[0], 200);
        EXPECT_EQ(picture.At(p.x, p.y)[3], 0);
    }
    Picture empty(3, 3);
    empty.SpreadColors();
    EXPECT_EQ(empty.pixels, Picture(3, 3).pixels);
}

TEST(Picture, ComesBackFromAFile) {
    Picture picture(3, 2, Color::Hex(0x336699, 0.5f));
    picture.At(2, 1)[0] = 9;
    const Picture back = Picture::Decode(picture.EncodePng());
    EXPECT_EQ(back.width, 3);
    EXPECT_EQ(back.pixels, picture.pixels);
    EXPECT_NEAR(Picture::Decode(picture.EncodeJpeg()).At(0, 0)[2], 0x99, 8);

    std::vector<std::uint8_t> broken = picture.EncodePng();
    broken.resize(broken.size() / 2);
    EXPECT_THROW(Picture::Decode(broken), PictureError);
    broken = picture.EncodeJpeg();
    const std::uint8_t tables[] = {0xFF, 0xC4};
    const auto lengths = std::search(broken.begin(), broken.end(), std::begin(tables), std::end(tables)) + 5;
    std::fill_n(lengths, 16, std::uint8_t(255));  // more codes than there are bytes to write
    EXPECT_THROW(Picture::Decode(broken), PictureError);
    EXPECT_THROW(Picture::Decode(std::vector<std::uint8_t>{1, 2, 3}), PictureError);
    EXPECT_THROW(Picture::Load("/nowhere.png"), FileError);
}

TEST(Picture, StandsUprightHoweverThePhoneWasHeld) {
    Picture lying(32, 16, Color::Hex(0x000000));
    for (int y = 0; y < 16; y++) std::fill_n(lying.At(0, y), 4 * 16, std::uint8_t(255));
    std::vector<std::uint8_t> photo = lying.EncodeJpeg();
    const std::uint8_t notes[] = {0xFF, 0xE1, 0, 30, 'E', 'x', 'i', 'f', 0, 0, 'I', 'I', 42, 0, 8, 0,
                                  0,    0,    1, 0,  18,  1,   3,   0,   1, 0, 0,   0,   6,  0, 0, 0};
    photo.insert(photo.begin() + 2, std::begin(notes), std::end(notes));
    const Picture upright = Picture::Decode(photo);
    ASSERT_EQ(upright.height, 32);
    EXPECT_GT(upright.At(15, 0)[0], 200) << "what lay on the left is above";
    EXPECT_LT(upright.At(0, 31)[0], 50);
}

}  // namespace
}  // namespace engine
