/*
 * Paints the backgrounds of the interface: a box with fill, border, round corners, shadow and lip,
 * or else the stripes of an awning or a single rule. LookOf gives the names by which the theme
 * knows these for a kind; Paint prefers what is set on the surface itself. It works from back to
 * front, and y grows upwards, so 0 is the lower edge.
 */
#include "engine/ui/Surface.h"

#include "engine/data/describe.h"
#include "engine/ui/Brush.h"

#include <algorithm>
#include <cmath>

namespace engine {

REGISTER_COMPONENT(Surface, -900)

namespace {

/// What each kind looks like, by names of the theme.
struct Look {
    const char *fill, *borderColor, *border, *radius, *shadow, *lip, *lipHeight;
};
// The rows follow the order of SurfaceKind, whose value is the index: a new kind needs its row at
// the same place.
const Look& LookOf(SurfaceKind kind) {
    static const Look looks[] = {
        {"white", "line", "", "", "", "", ""},                                            // Plain
        {"paper", "white", "panel.border", "panel.radius", "panel", "", ""},              // Paper
        {"card", "line", "card.border", "card.radius", "", "", ""},                       // Card
        {"well", "line", "", "well.radius", "", "", ""},                                  // Well
        {"night", "nightLine", "", "hud.message.radius", "hud", "", ""},                  // Night
        {"night", "nightLine", "dropdown.borderOpen", "panel.radius", "panel", "", ""},   // Board
        {"scrim", "", "", "", "", "", ""},                                                // Scrim
        {"paper", "white", "", "radius.well", "popup", "milk.lip", "button.normal.lip"},  // Sign
        {"tomato", "", "", "", "", "", ""},                                               // Awning
        {"cream", "", "", "hud.key.radius", "", "keyLip", "hud.key.lip"},                 // Key
        {"line", "", "", "", "", "", ""},                                                 // Ruled
    };
    return looks[static_cast<std::size_t>(kind)];
}

float NumberOrNone(const char* path) { return *path ? Theme::Number(path) : 0; }

/// Stripes with round ends, under a thin shade along the wall.
void PaintAwning(Brush& brush, Vec2 size) {
    const float wanted = Theme::Number("awning.stripe");
    // A whole number of stripes, stretched to fill the width: if 40 is wanted in 330, there are 8
    // of 41.25. At least one, so that the width isn't divided by 0.
    const int stripes = std::max(1, static_cast<int>(std::lround(size.x / wanted)));
    const float width = size.x / static_cast<float>(stripes);
    for (int i = 0; i < stripes; ++i) {
        const Color color = Theme::GetColor(Theme::Word(i % 2 ? "awning.colours.1" : "awning.colours.0"));
        const float x = static_cast<float>(i) * width;
        // A full circle at the lower edge; the box after it covers the upper half, which leaves
        // the round end.
        brush.Box({x, 0, width, width}, width / 2, color);
        brush.Box({x, width / 2, width, size.y - width / 2}, 0, color);
    }
    brush.Box({0, size.y - 8, size.x, 8}, 0, Theme::GetColor("scrim 12%"));
}

}  // namespace

Color Surface::OwnColor() const {
    const Color fill = Theme::GetColor(LookOf(kind).fill);
    if (kind == SurfaceKind::Night) return fill.WithAlpha(Theme::Number("alpha.night"));
    if (kind == SurfaceKind::Ruled) return fill.WithAlpha(0.5f);
    if (kind == SurfaceKind::Scrim) return fill.WithAlpha(Theme::Number("alpha.scrim"));
    return fill;
}

// A new kind catches the pointer unless it is excepted here.
bool Surface::CatchesByItself() const {
    return kind != SurfaceKind::Plain && kind != SurfaceKind::Key && kind != SurfaceKind::Ruled;
}

bool Surface::IsSolid() const { return kind == SurfaceKind::Plain && GetColor().a >= 1 && (!radius || *radius <= 0); }

void Surface::Paint(Brush& brush, Vec2 size) const {
    const Look& look = LookOf(kind);
    const Rect area{0, 0, size.x, size.y};
    const float round = radius ? float(*radius) : NumberOrNone(look.radius);
    // Where the look has no border, a colour set alone would show nothing, so it brings a width of
    // 2.
    const float edge = border ? float(*border) : borderColor && !*look.border ? 2 : NumberOrNone(look.border);
    const float lip = NumberOrNone(look.lipHeight);
    const std::string shadowName = shadow.value_or(look.shadow);
    const Color fill = GetColor();
    if (!shadowName.empty()) {
        Theme::Shadow soft = Theme::GetShadow(shadowName);
        // The shadow fades with the surface: 0.4 under a fill of 0.5 becomes 0.2.
        soft.color.a *= fill.a;
        brush.Shadow(area, round, soft);
    }
    // These two kinds end here, after the shadow, and get neither lip nor border box.
    if (kind == SurfaceKind::Awning) return PaintAwning(brush, size);
    if (kind == SurfaceKind::Ruled) return brush.Box({0, 0, size.x, edge > 0 ? edge : 2}, 0, fill);
    // The same box, lower by `lip`; the next one lies over all but a strip, which sticks out below
    // the area.
    if (lip > 0) brush.Box({0, -lip, size.x, size.y}, round, Theme::GetColor(look.lip));
    brush.Box(area, round, fill, edge,
              edge > 0 ? Color(borderColor.value_or(Theme::GetColor(look.borderColor))) : Color());
}

}  // namespace engine
