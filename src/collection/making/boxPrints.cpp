#include "cars/CarBuilder.h"
#include "cars/printParts.h"
#include "collection/making/packPrints.h"
#include "engine/base/parallel.h"
#include "engine/graphics/MeshPicture.h"
#include "engine/text/Texts.h"

#include <algorithm>
#include <cmath>

namespace collection {

using namespace cars;
using namespace engine;

namespace {

/// The sides of a box, unfolded into one picture: the front, beside it the side, and the top below.
struct Unfolded {
    Vec3 size;

    Vec2 Whole() const { return {size.x + size.z, size.y + size.z}; }
    Rect Place(BoxSide side) const {
        switch (side) {
            case BoxSide::Front:
                return {0, 0, size.x, size.y};
            case BoxSide::Side:
                return {size.x, 0, size.z, size.y};
            case BoxSide::Top:
                return {0, size.y, size.x, size.z};
        }
        return {};
    }
    /// In shares of the picture, a little inside of what is painted.
    Rect Share(BoxSide side) const {
        const Rect r = Place(side);
        constexpr float air = 0.4f;
        return {(r.x + air) / Whole().x, (r.y + air) / Whole().y, (r.width - 2 * air) / Whole().x,
                (r.height - 2 * air) / Whole().y};
    }
    /// Paints each side with its own origin and nothing beyond its edges.
    template <class Paint>
    void Each(Painter& p, const Paint& paint) const {
        for (const BoxSide side : {BoxSide::Front, BoxSide::Side, BoxSide::Top}) {
            const Rect place = Place(side);
            p.Push();
            p.Clip(Path().Add(place));
            p.Move({place.x, place.y});
            paint(side, Vec2(place.width, place.height));
            // Light and shade on the edges, instead of bevels that nobody would see from afar.
            const float right = place.width, low = place.height;
            p.Stroke(Path().Move({0, low}).Line({0, 0}).Line({right, 0}), 2.4f, white.WithAlpha(0.28f));
            p.Stroke(Path().Move({0, low}).Line({right, low}).Line({right, 0}), 2.4f, Color{0, 0, 0, 0.14f});
            p.Pop();
        }
    }
};

constexpr Unfolded carBox{carBoxSize}, megaBox{megaBoxSize}, carton{cartonSize};
constexpr int boxColumns = 3;

int BoxRows() { return (int(ToyCars::AllSeries().size()) + boxColumns - 1) / boxColumns; }

void PaintQuestion(Painter& p, Vec2 at, float size, Color edge) {
    p.Text("?", at,
           {.size = size,
            .color = printGold,
            .align = TextAlign::Center,
            .outline = size * 0.09f,
            .outlineColor = edge,
            .slant = 0.12f});
}

/// The rarest car of the series as a shadow.
Picture Shadow(const ToyCar& car, Color color, Int2 size) {
    Mesh mesh = BuildCar(car.plan, Detail::Near);
    for (Vertex& v : mesh.vertices) {
        v.color = color;
        v.finish.effect = Effect::Lit;
    }
    return DrawMesh(mesh, size, {{0, 0, -1}, mesh.GetBounds().Center(), 0.15f});
}

void PaintCarBox(Painter& p, int index, float scale) {
    const Series& series = ToyCars::AllSeries()[index];
    const Color edge = Darker(series.dark, 0.35f);
    carBox.Each(p, [&](BoxSide side, Vec2 size) {
        const float middle = size.x / 2;
        const auto line = [&](float y) { p.RoundedRect({0, y, size.x, 2.2f}, 0, printGold); };
        if (side == BoxSide::Top) {
            p.RoundedRect({0, 0, size.x, size.y}, 0, Lerp(series.dark, white, 0.06f));
            line(30);
            line(size.y - 32);
            return PaintTitle(p, series.name, {middle, size.y / 2 + 11}, 32, 150, edge);
        }
        constexpr float header = 50;
        const float foot = size.y - 26;
        const Vec2 stage(middle, (header + foot) / 2);
        PaintGround(p, series, {0, header, size.x, foot - header}, stage);
        p.RoundedRect({0, 0, size.x, header}, 0,
                      Ink::Linear({0, 0}, {0, header}, Lerp(series.dark, white, 0.08f), series.dark));
        p.RoundedRect({0, foot, size.x, size.y - foot}, 0, series.dark);
        line(header - 1);
        line(foot - 1);
        PaintGlow(p, stage, 66);
        PaintTitle(p, series.name, {middle, 37}, 37, size.x - 22, edge);
        const ToyCar* car = ToyCars::Find(index, int(ToyCars::Rarities().size()) - 1);
        if (side == BoxSide::Front && car) {
            constexpr float wide = 150, high = 80;
            p.Draw(Shadow(*car, Darker(series.dark, 0.55f), {int(wide * scale), int(high * scale)}),
                   {middle - wide / 2, stage.y - high / 2, wide, high});
        }
        PaintQuestion(p, stage + Vec2(0, 22), 62, series.dark);
        p.TextWithin(Texts::Get("Cars", series.id), {middle, size.y - 9}, size.x - 16,
                     {.size = 11, .color = printCream, .align = TextAlign::Center});
    });
}

void PaintMegaBox(Painter& p) {
    constexpr Color edge{0.2f, 0.16f, 0.25f, 1};
    const std::vector<Series>& all = ToyCars::AllSeries();
    megaBox.Each(p, [&](BoxSide side, Vec2 size) {
        const Vec2 middle = size / 2.0f;
        constexpr int rays = 32;
        const auto tip = [&](float ray) {
            const float turn = ray / rays * 2 * pi;
            return middle + Vec2(std::cos(turn), std::sin(turn)) * 400.0f;
        };
        for (int i = 0; i < rays && !all.empty(); i++) {
            const Color color = all[i % all.size()].color;
            // Each ray reaches under the next one, or a thin line would show between them.
            p.Polygon({middle, tip(float(i)), tip(float(i) + 1.3f)},
                      Ink::Radial(middle, 260, Lerp(color, white, 0.2f), color));
        }
        const float radius = side == BoxSide::Top ? 112.0f : 140.0f;
        const Path star = Path().AddStar(middle, radius, 18, 0.84f);
        p.Stroke(star, 13, edge);
        p.Fill(star, printGold);
        p.Disc(middle, radius * 0.74f, printCream);
        if (side == BoxSide::Top) return PaintQuestion(p, middle + Vec2(0, 40), 110, edge);
        p.Text("MEGA", middle + Vec2(-4, 14),
               {.size = 76,
                .color = Color::Hex(0xF0562F),
                .align = TextAlign::Center,
                .outline = 7,
                .outlineColor = edge,
                .slant = 0.14f});
        p.Text("BOXES FULL OF CARS", middle + Vec2(0, 44), {.size = 15.5f, .color = edge, .align = TextAlign::Center});
        for (std::size_t i = 0; i < all.size(); i++)
            p.Disc(middle + Vec2(16 * (float(i) - float(all.size() - 1) / 2), 63), 6, all[i].color);
    });
}

void PaintCarton(Painter& p) {
    const Color brown = Color::Hex(0x5A3A22), tape = Color::Hex(0xE7CB98);
    const auto arrows = [&](Vec2 at) {
        for (float x : {-28.0f, 28.0f})
            p.Polygon({at + Vec2(x, -66), at + Vec2(x + 22, -40), at + Vec2(x + 8, -40), at + Vec2(x + 8, -10),
                       at + Vec2(x - 8, -10), at + Vec2(x - 8, -40), at + Vec2(x - 22, -40)},
                      brown, 1);
        p.RoundedRect({at.x - 58, at.y - 3, 116, 5}, 1, brown);
    };
    carton.Each(p, [&](BoxSide side, Vec2 size) {
        const bool top = side == BoxSide::Top;
        p.RoundedRect({0, 0, size.x, size.y}, 0,
                      top ? Ink(Color::Hex(0xE0B684))
                          : Ink::Linear({0, 0}, {0, size.y}, Color::Hex(0xD8AE7C), Color::Hex(0xC99B66)));
        for (float y = 4; y < size.y; y += 5) p.RoundedRect({0, y, size.x, 1.2f}, 0, brown.WithAlpha(0.04f));
        if (top) {
            p.RoundedRect({0, size.y / 2 - 1, size.x, 2}, 0, brown.WithAlpha(0.4f));
            return p.RoundedRect({0, size.y / 2 - 26, size.x, 52}, 0, tape.WithAlpha(0.85f));
        }
        p.RoundedRect({size.x / 2 - 26, 0, 52, side == BoxSide::Side ? 55.0f : 0.0f}, 0, tape.WithAlpha(0.85f));
        if (side == BoxSide::Side) return arrows({size.x / 2, 240});

        const Vec2 wheel(150, 196);
        p.Fill(Path().AddDisc(wheel, 92).Reverse().AddDisc(wheel, 75), brown);
        p.Disc(wheel, 65, brown);
        const Color paper = Color::Hex(0xD2A673);
        for (int i = 0; i < 8; i++) {
            p.Push();
            p.Move(wheel);
            p.Turn(45 * float(i));
            p.Polygon({{16, -5}, {59, -15}, {59, 15}, {16, 5}}, paper, 1);
            p.Pop();
        }
        p.Disc(wheel, 17, paper);
        p.Disc(wheel, 9, brown);

        const Rect label{272, 178, 200, 126};
        p.RoundedRect(label, 8, Color::Hex(0xFBEAD2));
        const float middle = label.x + label.width / 2;
        p.Text("SCALE STREET", {middle, 216}, {.size = 20, .color = brown, .align = TextAlign::Center});
        p.Text("Toy cars  \u00b7  open with joy", {middle, 233},
               {.size = 11, .color = brown, .align = TextAlign::Center});
        float x = label.x + 20;
        for (int i = 0; x < label.x + label.width - 20; i++) {
            const float thick = 1 + float(i * 7 % 5 % 3);
            p.RoundedRect({x, 241, thick, 42}, 0, brown);
            x += thick + 2.5f + float(i * 5 % 7);
        }
        arrows({372, 150});
    });
}

}  // namespace

Rect CarBoxPrint(int series, BoxSide side) {
    const Rect own = carBox.Share(side);
    const float columns = boxColumns, rows = float(BoxRows());
    return {(float(series % boxColumns) + own.x) / columns, (float(series / boxColumns) + own.y) / rows,
            own.width / columns, own.height / rows};
}
Rect MegaBoxPrint(BoxSide side) { return megaBox.Share(side); }
Rect CartonPrint(BoxSide side) { return carton.Share(side); }

Picture PaintCarBoxes() {
    constexpr float scale = 1.6f;  // pixels for each mm
    const Int2 each(int(carBox.Whole().x * scale), int(carBox.Whole().y * scale));
    Picture all(each.x * boxColumns, each.y * BoxRows());
    InParallel(ToyCars::AllSeries().size(), [&](std::size_t n) {
        const int series = int(n), left = series % boxColumns * each.x, top = series / boxColumns * each.y;
        Picture box(each.x, each.y);
        Painter p(box);
        p.Scale(scale);
        PaintCarBox(p, series, scale);
        for (int y = 0; y < each.y; y++) std::copy_n(box.At(0, y), each.x * 4, all.At(left, top + y));
    });
    return all;
}

Picture PaintMegaBoxes() {
    Picture picture(int(megaBox.Whole().x), int(megaBox.Whole().y));
    Painter p(picture);
    PaintMegaBox(p);
    return picture;
}

Picture PaintCartons() {
    Picture picture(int(carton.Whole().x), int(carton.Whole().y));
    Painter p(picture);
    PaintCarton(p);
    return picture;
}

}  // namespace collection
