#pragma once

#include "engine/base/math.h"

#include <algorithm>
#include <cmath>

namespace engine {

/// A rectangle of pixels; right and bottom lie outside.
struct Texels {
    int left = 1 << 30, top = 1 << 30, right = 0, bottom = 0;

    bool Empty() const { return left >= right || top >= bottom; }
    int Width() const { return right - left; }
    int Height() const { return bottom - top; }
    void Include(int x, int y) {
        left = std::min(left, x);
        top = std::min(top, y);
        right = std::max(right, x + 1);
        bottom = std::max(bottom, y + 1);
    }
    Texels Shared(const Texels& o) const {
        return {std::max(left, o.left), std::max(top, o.top), std::min(right, o.right), std::min(bottom, o.bottom)};
    }
};

/// How far round a triangle its paint goes on, in pixels: the card mixes neighbours when it draws.
constexpr float texelMargin = 2;

/// Calls `use(x, y, shares, inside)` for the pixels of a triangle and of the margin round it. `shares` says how much of
/// each corner is in the pixel's middle; in the margin some are below 0.
template <class Use>
void ForEachTexel(const Vec2 (&corners)[3], const Texels& within, Use use) {
    const Vec2 a = corners[0], b = corners[1], c = corners[2];
    const float area = (b.x - a.x) * (c.y - a.y) - (b.y - a.y) * (c.x - a.x);
    if (std::abs(area) < 1e-6f) return;
    const Vec2 low = glm::min(a, glm::min(b, c)) - texelMargin, high = glm::max(a, glm::max(b, c)) + texelMargin;
    const Texels box = within.Shared({static_cast<int>(std::floor(low.x)), static_cast<int>(std::floor(low.y)),
                                      static_cast<int>(std::ceil(high.x)), static_cast<int>(std::ceil(high.y))});
    // A share falls from 1 at its corner to 0 at the opposite edge, so this much of it is one pixel.
    const Vec3 onePixel = Vec3(glm::distance(b, c), glm::distance(c, a), glm::distance(a, b)) / std::abs(area);
    for (int y = box.top; y < box.bottom; ++y)
        for (int x = box.left; x < box.right; ++x) {
            const Vec2 p(static_cast<float>(x) + 0.5f, static_cast<float>(y) + 0.5f);
            const float inB = ((p.x - a.x) * (c.y - a.y) - (p.y - a.y) * (c.x - a.x)) / area;
            const float inC = ((b.x - a.x) * (p.y - a.y) - (b.y - a.y) * (p.x - a.x)) / area;
            const Vec3 shares(1 - inB - inC, inB, inC);
            if (glm::any(glm::lessThan(shares, -texelMargin * onePixel))) continue;
            use(x, y, shares, glm::all(glm::greaterThanEqual(shares, Vec3(0))));
        }
}

}  // namespace engine
