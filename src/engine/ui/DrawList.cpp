/*
 * Gathers the shapes of an interface as triangles in runs of one kind and image, so that few runs
 * are needed. Each shape is cut to its clip, moved into the world if StandAt() was called, and
 * then joined to a recent run or given a new one. The areas kept with each run decide whether
 * joining would change what covers what. Clear() starts over, in pixels again.
 */
#include "engine/ui/DrawList.h"

#include <algorithm>

namespace engine {
namespace {

constexpr std::size_t runsLookedAt = 12;  // how far back a shape may join another run

bool Overlap(const Rect& a, const Rect& b) {
    // Areas that only touch at an edge don't overlap, so neighbours side by side can still share a
    // run.
    return a.x < b.x + b.width && b.x < a.x + a.width && a.y < b.y + b.height && b.y < a.y + a.height;
}

Rect Around(const Rect& a, const Rect& b) {
    const float x = std::min(a.x, b.x), y = std::min(a.y, b.y);
    return {x, y, std::max(a.x + a.width, b.x + b.width) - x, std::max(a.y + a.height, b.y + b.height) - y};
}

DrawList::Corner Between(const DrawList::Corner& a, const DrawList::Corner& b, float share) {
    // The shape's values and the border colour are taken over from `a`; only place, local, uv and
    // fill are blended.
    DrawList::Corner c = a;
    c.place += (b.place - a.place) * share;
    c.local += (b.local - a.local) * share;
    c.uv += (b.uv - a.uv) * share;
    for (std::size_t i = 0; i < 4; ++i)
        c.fill[i] = static_cast<std::uint8_t>(static_cast<float>(a.fill[i]) +
                                              static_cast<float>(b.fill[i] - a.fill[i]) * share);
    return c;
}

}  // namespace

void DrawList::Clear() {
    corners.clear();
    runs.clear();
    shapes = 0;
    inWorld = false;
}

void DrawList::StandAt(const Mat4& newToWorld, const Mat4& newToCard) {
    inWorld = true;
    toWorld = newToWorld;
    // Leads from pixels straight to the picture, because AreaOf() is given corners that have not
    // been moved.
    toCard = newToCard * newToWorld;
}

/// Where it is seen, in any unit: it only tells what covers what.
Rect DrawList::AreaOf(const Corner (&quad)[4]) const {
    Vec2 low(1e9f), high(-1e9f);
    for (const Corner& c : quad) {
        Vec2 at(c.place);
        if (inWorld) {
            const Vec4 seen = toCard * Vec4(c.place, 1);
            // Dividing by such a w would give nonsense, so the shape counts as covering a huge
            // area, and later shapes of another kind don't slip beneath it.
            if (seen.w <= 0.01f) return {-1e6f, -1e6f, 2e6f, 2e6f};  // reaches behind the eye
            at = Vec2(seen) / seen.w;
        }
        low = glm::min(low, at);
        high = glm::max(high, at);
    }
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

DrawList::Run& DrawList::RunFor(ShapeKind kind, const std::shared_ptr<Image>& image, const Rect& area) {
    std::size_t looked = 0;
    for (auto run = runs.rbegin(); run != runs.rend() && looked < runsLookedAt; ++run, ++looked) {
        // Asked before the overlap: within a run the order of adding is kept, so a shape may lie
        // over others of its own run. With a box, then a letter, a second box joins the first only
        // if it doesn't touch the letter.
        if (run->kind == kind && run->image == image) return *run;
        // The area round the whole run is a quick first test; only when it is met are the single
        // shapes looked at.
        if (Overlap(run->area, area) &&
            std::any_of(run->areas.begin(), run->areas.end(), [&](const Rect& r) { return Overlap(r, area); }))
            break;
    }
    return runs.emplace_back(Run{kind, image, {}, {}, area});
}

void DrawList::Add(ShapeKind kind, const std::shared_ptr<Image>& image, const Corner (&quad)[4], const Outline* clip) {
    const auto first = static_cast<std::uint32_t>(corners.size());
    std::uint32_t count = 4;
    if (clip) {
        static std::vector<Corner> shape;
        shape.assign(std::begin(quad), std::end(quad));
        Cut(
            shape, *clip, [](const Corner& c) { return Vec2(c.place); }, Between);
        // Nothing has been stored yet, so a shape that is cut away leaves no trace.
        if (shape.size() < 3) return;
        count = static_cast<std::uint32_t>(shape.size());
        corners.insert(corners.end(), shape.begin(), shape.end());
    } else corners.insert(corners.end(), std::begin(quad), std::end(quad));

    // Only after the cut, as the clip is in pixels.
    if (inWorld)
        for (std::size_t i = first; i < corners.size(); ++i)
            corners[i].place = TransformPoint(toWorld, corners[i].place);

    const Rect area = AreaOf(quad);
    Run& run = RunFor(kind, image, area);
    // A fan round the first corner: five corners give 0 1 2, 0 2 3 and 0 3 4. This needs a shape
    // without dents.
    for (std::uint32_t i = 2; i < count; ++i) run.indices.insert(run.indices.end(), {first, first + i - 1, first + i});
    run.areas.push_back(area);
    run.area = Around(run.area, area);
    ++shapes;
}

}  // namespace engine
