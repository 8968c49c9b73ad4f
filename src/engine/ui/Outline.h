#pragma once

#include "engine/base/math.h"

#include <vector>

namespace engine {

/// A convex shape on a plane, its corners counter-clockwise (y up).
using Outline = std::vector<Vec2>;

/// How far a point lies on the inner side of the edge that begins at corner `i`; only the sign and ratios count.
inline float InsideOf(const Outline& outline, std::size_t i, Vec2 point) {
    const Vec2 from = outline[i], along = outline[(i + 1) % outline.size()] - from;
    return along.x * (point.y - from.y) - along.y * (point.x - from.x);
}

inline bool Contains(const Outline& outline, Vec2 point) {
    for (std::size_t i = 0; i < outline.size(); ++i)
        if (InsideOf(outline, i, point) < 0) return false;
    return !outline.empty();
}

/// Leaves what of a convex shape lies within `outline`. `place` tells where one of its corners is, `between` makes a
/// new corner at a share of the way from one to the next.
template <class Corner, class Place, class Between>
void Cut(std::vector<Corner>& shape, const Outline& outline, Place place, Between between) {
    if (outline.empty()) shape.clear();  // what is cut off itself shows nothing
    std::vector<Corner> kept;
    for (std::size_t i = 0; i < outline.size() && !shape.empty(); ++i) {
        kept.clear();
        for (std::size_t k = 0; k < shape.size(); ++k) {
            const Corner &a = shape[k], &b = shape[(k + 1) % shape.size()];
            const float ia = InsideOf(outline, i, place(a)), ib = InsideOf(outline, i, place(b));
            if (ia >= 0) kept.push_back(a);
            if ((ia >= 0) != (ib >= 0)) kept.push_back(between(a, b, ia / (ia - ib)));
        }
        shape.swap(kept);
    }
}

inline void CutOutline(Outline& shape, const Outline& outline) {
    Cut(
        shape, outline, [](Vec2 p) { return p; }, [](Vec2 a, Vec2 b, float share) { return a + (b - a) * share; });
}

}  // namespace engine
