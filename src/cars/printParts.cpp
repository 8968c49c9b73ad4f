#include "cars/printParts.h"

#include <algorithm>
#include <cmath>

namespace cars {

using namespace engine;

namespace {

// Patterns lie over the ground of a series, pale and dark by turns, so that they never fight with the car.
struct PatternPlace {
    Rect area;
    Vec2 middle;  // of what is shown on it
    Color pale, dark;
};

void Dots(Painter& p, const PatternPlace& at) {
    for (int row = 0; float(row) * 6 < at.area.height + 6; row++)
        for (float x = row % 2 ? 4.5f : 0; x < at.area.width + 3; x += 9)
            p.Disc({at.area.x + x, at.area.y + float(row) * 6}, 1.5f, at.pale);
}

void Speed(Painter& p, const PatternPlace& at) {
    const float right = at.area.x + at.area.width;
    for (int i = 0; i < 17; i++) {
        const float y = at.area.y + at.area.height * (float(i) + 0.4f * std::sin(float(i) * 5)) / 16;
        const float length = at.area.width * (0.45f + 0.2f * std::sin(float(i) * 2.3f) + 0.2f * float(i % 2));
        const float thick = 2 + 1.6f * float((i * 7) % 3);
        p.Polygon({{right, y - thick}, {right, y + thick}, {right - length, y}}, i % 4 == 3 ? at.dark : at.pale);
    }
}

void Hills(Painter& p, const PatternPlace& at) {
    const float right = at.area.x + at.area.width, foot = at.area.y + at.area.height;
    for (int i = 0; i < 4; i++) {
        Path hill;
        hill.Move({at.area.x, foot});
        for (int x = 0; x <= 24; x++) {
            const float share = float(x) / 24;
            const float wave = std::sin(share * 5.2f + float(i) * 2.1f) + 0.4f * std::sin(share * 11 + float(i));
            hill.Line({at.area.x + at.area.width * share,
                       at.area.y + at.area.height * (0.17f + 0.24f * float(i)) - 9 * wave});
        }
        hill.Line({right, foot}).Close();
        p.Fill(hill, i % 2 ? at.pale : at.dark);
    }
}

void Chevrons(Painter& p, const PatternPlace& at) {
    constexpr float step = 30;
    const float half = at.area.width / 2, left = at.area.x, right = left + at.area.width, x = left + half;
    for (float y = at.area.y - half * 0.5f; y < at.area.y + at.area.height + half; y += step) {
        const float side = y + half * 0.55f, thick = step / 2;
        p.Polygon({{left, side}, {x, y}, {right, side}, {right, side + thick}, {x, y + thick}, {left, side + thick}},
                  at.dark);
    }
}

void Rays(Painter& p, const PatternPlace& at) {
    constexpr int count = 18;
    const float reach = at.area.width + at.area.height;
    const auto tip = [&](float turn) {
        return at.middle + Vec2(std::cos(turn * 2 * pi), std::sin(turn * 2 * pi)) * reach;
    };
    for (int i = 0; i < count; i++)
        p.Polygon({at.middle, tip(float(i) / count), tip((float(i) + 0.5f) / count)}, at.pale);
}

void Checks(Painter& p, const PatternPlace& at) {
    constexpr float size = 11;
    const int rows = int(at.area.height / size) + 1;
    for (int row = 0; row < rows; row++) {
        const float fromEdge = std::min(float(row), float(rows - 1 - row)), strength = 1 - fromEdge / 5;
        if (strength <= 0) continue;
        for (int column = row % 2; float(column) * size < at.area.width; column += 2)
            p.RoundedRect({at.area.x + float(column) * size, at.area.y + float(row) * size, size, size}, 0,
                          at.pale.WithAlpha(at.pale.a * strength * 1.6f));
    }
}

void Diamonds(Painter& p, const PatternPlace& at) {
    constexpr float step = 20, half = 7.5f;
    for (int row = 0; float(row) * step / 2 < at.area.height + half; row++)
        for (float x = row % 2 ? step / 2 : 0; x < at.area.width + half; x += step) {
            const Vec2 c(at.area.x + x, at.area.y + float(row) * step / 2);
            p.Polygon({c - Vec2(half, 0), c - Vec2(0, half), c + Vec2(half, 0), c + Vec2(0, half)},
                      row % 4 < 2 ? at.pale : at.dark, 0.5f);
        }
}

void Stars(Painter& p, const PatternPlace& at) {
    constexpr float step = 26;
    for (int row = 0; float(row) * step < at.area.height + 8; row++)
        for (int column = 0; float(column) * step < at.area.width + 20; column++) {
            const Vec2 c(at.area.x + 8 + float(column) * step + (row % 2 ? -step / 2 : 0),
                         at.area.y + 8 + float(row) * step);
            const bool isFive = (row + column) % 2;
            p.Fill(Path().AddStar(c, isFive ? 5.2f : 4.6f, isFive ? 5 : 4, isFive ? 0.5f : 0.32f, 0.3f),
                   (row * 2 + column) % 3 ? at.pale : at.dark);
        }
}

void Capsules(Painter& p, const PatternPlace& at) {
    constexpr float step = 24, radius = 7;
    for (int row = 0; float(row) * step * 0.8f < at.area.height + radius; row++)
        for (int column = 0; float(column) * step < at.area.width + step; column++) {
            const Vec2 c(at.area.x + float(column) * step + (row % 2 ? step / 2 : 0),
                         at.area.y + float(row) * step * 0.8f);
            const float turn = float((row * 5 + column * 3) % 8) * 45;
            p.Fill(Path().AddArc(c, radius, turn, turn + 180).Close(), at.pale);
            p.Fill(Path().AddArc(c, radius, turn + 180, turn + 360).Close(), at.dark);
        }
}

}  // namespace

Color Darker(Color color, float share) { return Lerp(color, Color::Hex(0x1A1420), share).WithAlpha(color.a); }

void PaintGround(Painter& p, const Series& series, Rect area, Vec2 middle) {
    static constexpr std::pair<std::string_view, void (*)(Painter&, const PatternPlace&)> patterns[] = {
        {"dots", Dots},    {"speed", Speed},      {"hills", Hills}, {"chevron", Chevrons}, {"rays", Rays},
        {"check", Checks}, {"diamond", Diamonds}, {"stars", Stars}, {"capsules", Capsules}};
    p.Push();
    p.Clip(Path().Add(area));
    p.RoundedRect(area, 0,
                  Ink::Linear({0, area.y}, {0, area.y + area.height}, series.color, Lerp(series.color, white, 0.35f)));
    // On dark ground less white is as plain to see.
    const float bright = std::max({series.color.r, series.color.g, series.color.b});
    const PatternPlace place{area, middle, white.WithAlpha(0.03f + 0.14f * bright), series.dark.WithAlpha(0.20f)};
    for (const auto& [name, paint] : patterns)
        if (name == series.pattern) paint(p, place);
    p.Pop();
}

void PaintGlow(Painter& p, Vec2 middle, float radius) {
    for (int i = 0; i < 6; i++) p.Disc(middle, radius * (1 - float(i) * 0.115f), Color::Hex(0xFFF6E0, 0.085f));
}

/// The series' name, as on everything that belongs to it.
void PaintTitle(Painter& p, const std::string& text, Vec2 at, float size, float room, Color edge) {
    TextStyle style{.size = size, .align = TextAlign::Center, .slant = 0.18f};
    const float needed = Painter::TextWidth(text, size);
    if (needed > room) style.size *= room / needed;
    at.x -= style.size * 0.06f;  // half of what the slant adds
    // The letters are thickened by an edge of their own colour.
    const float bold = 0.013f * style.size;
    style.color = edge;
    style.outlineColor = edge;
    style.outline = bold + 0.08f * style.size;
    p.Text(text, at, style);
    style.color = printCream;
    style.outlineColor = printCream;
    style.outline = bold;
    p.Text(text, at, style);
}

}  // namespace cars
