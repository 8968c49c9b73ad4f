#pragma once
// What cards and boxes of a series have in common.

#include "cars/ToyCars.h"
#include "engine/graphics/Painter.h"

namespace cars {

constexpr engine::Color white{1, 1, 1, 1}, printCream{1, 0.965f, 0.89f, 1}, printInk{0.17f, 0.16f, 0.2f, 1},
    printGold{1, 0.78f, 0.29f, 1};

engine::Color Darker(engine::Color color, float share);

/// The colour of a series with its pattern; `middle` is where something will be shown.
void PaintGround(engine::Painter& painter, const Series& series, engine::Rect area, Vec2 middle);
/// Pale light behind what is shown.
void PaintGlow(engine::Painter& painter, Vec2 middle, float radius);
/// A name in slanted letters with an edge, on the base line at `at`, made smaller where it needs more than `room`.
void PaintTitle(engine::Painter& painter, const std::string& text, Vec2 at, float size, float room, engine::Color edge);

}  // namespace cars
