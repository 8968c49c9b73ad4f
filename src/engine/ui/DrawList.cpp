#include "engine/ui/DrawList.h"

#include <algorithm>

namespace engine {
namespace {

constexpr std::size_t runsLookedAt = 12;  // how far back a shape may join another run

bool Overlap(const Rect& a, const Rect& b) {
    return a.x < b.x + b.width && b.x < a.x + a.width && a.y < b.y + b.height && b.y < a.y + a.height;
}

Rect Around(const Rect& a, const Rect& b) {
    const float x = std::min(a.x, b.x), y = std::min(a.y, b.y);
    return {x, y, std::max(a.x + a.width, b.x + b.width) - x, std::max(a.y + a.height, b.y + b.height) - y};
}

DrawList::Corner Between(const DrawList::Corner& a, const DrawList::Corner& b, float share) {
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
}

DrawList::Run& DrawList::RunFor(ShapeKind kind, const std::shared_ptr<Image>& image, const Rect& area) {
    std::size_t looked = 0;
    for (auto run = runs.rbegin(); run != runs.rend() && looked < runsLookedAt; ++run, ++looked) {
        if (run->kind == kind && run->image == image) return *run;
        if (Overlap(run->area, area) &&
            std::any_of(run->areas.begin(), run->areas.end(), [&](const Rect& r) { return Overlap(r, area); }))
            break;
    }
    return runs.emplace_back(Run{kind, image, {}, {}, area});
}

void DrawList::Add(ShapeKind kind, const std::shared_ptr<Image>& image, const Corner (&quad)[4], const Outline* clip) {
    Vec2 low(quad[0].place), high(low);
    for (const Corner& c : quad) {
        low = glm::min(low, Vec2(c.place));
        high = glm::max(high, Vec2(c.place));
    }
    const auto first = static_cast<std::uint32_t>(corners.size());
    std::uint32_t count = 4;
    if (clip) {
        static std::vector<Corner> shape;
        shape.assign(std::begin(quad), std::end(quad));
        Cut(
            shape, *clip, [](const Corner& c) { return Vec2(c.place); }, Between);
        if (shape.size() < 3) return;
        count = static_cast<std::uint32_t>(shape.size());
        corners.insert(corners.end(), shape.begin(), shape.end());
    } else corners.insert(corners.end(), std::begin(quad), std::end(quad));

    const Rect area{low.x, low.y, high.x - low.x, high.y - low.y};
    Run& run = RunFor(kind, image, area);
    for (std::uint32_t i = 2; i < count; ++i) run.indices.insert(run.indices.end(), {first, first + i - 1, first + i});
    run.areas.push_back(area);
    run.area = Around(run.area, area);
    ++shapes;
}

}  // namespace engine
