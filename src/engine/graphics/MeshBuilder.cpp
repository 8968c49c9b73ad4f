#include "engine/graphics/MeshBuilder.h"

#include <algorithm>
#include <cmath>

namespace engine {
namespace {

constexpr float smoothBelow = 0.643f;  // cosine of 50 degrees: flatter edges look round, sharper ones stay edges

/// A point of an outline's rim with the direction that the side there faces.
struct RimPoint {
    Vec2 place, normal;
    bool joined = true;  // a side runs from here to the next point
};

/// The rim of an outline that runs with its inside on the left. Sharp corners are cut off by `round`.
std::vector<RimPoint> MakeRim(const std::vector<Vec2>& outline, bool closed, float round) {
    const std::size_t count = outline.size(), sides = closed ? count : count - 1;
    std::vector<RimPoint> rim;
    const auto side = [&](std::size_t i) { return outline[(i + 1) % count] - outline[i % count]; };
    const auto facing = [](Vec2 way) { return Vec2(way.y, -way.x) / std::max(glm::length(way), 1e-9f); };
    for (std::size_t i = 0; i < count; ++i) {
        if (!closed && (i == 0 || i == count - 1)) {
            rim.push_back({outline[i], facing(side(i == 0 ? 0 : sides - 1))});
            continue;
        }
        const Vec2 before = side(i + count - 1), after = side(i);
        const Vec2 a = facing(before), b = facing(after);
        if (glm::dot(a, b) > smoothBelow) {
            rim.push_back({outline[i], facing(before + after)});
            continue;
        }
        const float cut = std::min(round, 0.45f * std::min(glm::length(before), glm::length(after)));
        rim.push_back({outline[i] - Vec2(-a.y, a.x) * cut, a, cut > 0});
        rim.push_back({outline[i] + Vec2(-b.y, b.x) * cut, b});
    }
    if (!closed) rim.back().joined = false;
    return rim;
}

float SignedArea(const std::vector<Vec2>& outline) {
    float area = 0;
    for (std::size_t i = 0; i < outline.size(); ++i) area += Cross(outline[i], outline[(i + 1) % outline.size()]);
    return area / 2;
}

/// Cuts a simple outline into triangles, ear by ear.
std::vector<std::array<std::uint32_t, 3>> Triangulate(const std::vector<Vec2>& outline) {
    std::vector<std::array<std::uint32_t, 3>> triangles;
    std::vector<std::uint32_t> left(outline.size());
    for (std::uint32_t i = 0; i < left.size(); ++i) left[i] = i;
    const auto isEar = [&](std::size_t i) {
        const std::size_t n = left.size();
        const Vec2 a = outline[left[(i + n - 1) % n]], b = outline[left[i]], c = outline[left[(i + 1) % n]];
        if (Cross(b - a, c - b) <= 1e-10f) return false;
        for (std::size_t k = 0; k < n; ++k) {
            const Vec2 p = outline[left[k]];
            if (p == a || p == b || p == c) continue;
            if (Cross(b - a, p - a) >= 0 && Cross(c - b, p - b) >= 0 && Cross(a - c, p - c) >= 0) return false;
        }
        return true;
    };
    const auto isRepeated = [&](std::size_t i) { return outline[left[i]] == outline[left[(i + 1) % left.size()]]; };
    for (std::size_t i = left.size(); i-- > 0;)
        if (isRepeated(i)) left.erase(left.begin() + static_cast<std::ptrdiff_t>(i));
    while (left.size() > 2) {
        std::size_t ear = 0;
        while (ear < left.size() && !isEar(ear)) ++ear;
        if (ear == left.size()) ear = 0;  // flat or crossing itself: take any, so that it ends
        const std::size_t n = left.size();
        triangles.push_back({left[(ear + n - 1) % n], left[ear], left[(ear + 1) % n]});
        left.erase(left.begin() + static_cast<std::ptrdiff_t>(ear));
    }
    return triangles;
}

/// Cut places from `from` to `to`, through all of `fixed`, at most `grid` apart.
std::vector<float> Cuts(float from, float to, std::vector<float> fixed, float grid) {
    fixed.insert(fixed.end(), {from, to});
    std::erase_if(fixed, [&](float f) { return f < from || f > to; });
    std::sort(fixed.begin(), fixed.end());
    fixed.erase(std::unique(fixed.begin(), fixed.end(), [](float a, float b) { return b - a < 1e-4f; }), fixed.end());
    std::vector<float> cuts{fixed.front()};
    for (std::size_t i = 1; i < fixed.size(); ++i) {
        const float length = fixed[i] - fixed[i - 1];
        const int steps = grid > 0 ? std::max(1, static_cast<int>(std::ceil(length / grid - 0.01f))) : 1;
        for (int k = 1; k <= steps; ++k) cuts.push_back(fixed[i - 1] + length * static_cast<float>(k) / steps);
    }
    return cuts;
}

}  // namespace

void MeshBuilder::UseSlot(const std::string& name) {
    slot = static_cast<std::size_t>(std::find(slots.begin(), slots.end(), name) - slots.begin());
    if (slot < slots.size()) return;
    slots.push_back(name);
    indices.emplace_back();
}

std::uint32_t MeshBuilder::Corner(Vec3 position, Vec3 normal, Vec2 uv, const BuiltSurface& look) {
    Vertex v;
    v.position = position;
    v.normal = normal;
    v.uv = uv;
    v.color = look.color;
    v.finish = look.finish;
    mesh.vertices.push_back(v);
    return static_cast<std::uint32_t>(mesh.vertices.size() - 1);
}

void MeshBuilder::Triangle(std::uint32_t a, std::uint32_t b, std::uint32_t c) {
    const Vertex &va = mesh.vertices[a], &vb = mesh.vertices[b], &vc = mesh.vertices[c];
    const Vec3 area = glm::cross(vb.position - va.position, vc.position - va.position);
    if (glm::dot(area, area) < 1e-14f) return;
    if (glm::dot(area, va.normal + vb.normal + vc.normal) < 0) std::swap(b, c);
    indices[slot].insert(indices[slot].end(), {a, b, c});
}

void MeshBuilder::Quad(std::uint32_t a, std::uint32_t b, std::uint32_t c, std::uint32_t d) {
    Triangle(a, b, c);
    Triangle(a, c, d);
}

Vec2 MeshBuilder::Uv(const BuiltSurface& look, Vec2 metres, Vec2 share) {
    if (look.every.x > 0) return (metres + look.start) / look.every;
    return Vec2(look.print.x, look.print.y) + share * Vec2(look.print.width, look.print.height);
}

int MeshBuilder::Sides(int wanted, float radius) const {
    if (wanted <= 0) wanted = radius < 0.03f ? 6 : radius < 0.12f ? 10 : radius < 0.5f ? 16 : 24;
    return detail == Detail::Far ? std::max(4, static_cast<int>(std::lround(0.7 * wanted))) : wanted;
}

void MeshBuilder::Box(Vec3 size, const BoxOptions& options) {
    const Vec3 half = size * 0.5f;
    const float smallest = std::min({size.x, size.y, size.z});
    const float round = detail == Detail::Far ? 0 : std::min(options.round, 0.45f * smallest);
    const auto faceOf = [](int axis, int side) { return static_cast<std::size_t>(axis * 2 + (side > 0 ? 0 : 1)); };
    const auto inset = [&](int axis, int side) {
        const std::size_t face = faceOf(axis, side);
        return options.open[face] || (face == Bottom && options.onGround) ? 0.0f : round;
    };
    int steps[3];
    for (int a = 0; a < 3; ++a)
        steps[a] = options.grid > 0 ? std::max(1, static_cast<int>(std::ceil(size[a] / options.grid - 0.01f))) : 1;

    // A narrower or wider upper end: everything is built as a plain box and then drawn in.
    const bool tapered = options.top.x >= 0;
    const auto shaped = [&](Vec3 p) {
        p.y += half.y;
        if (!tapered) return p;
        const float share = p.y / std::max(size.y, 1e-6f);
        p.x *= Lerp(1, options.top.x / std::max(size.x, 1e-6f), share);
        p.z *= Lerp(1, options.top.y / std::max(size.z, 1e-6f), share);
        return p;
    };

    struct FaceGrid {
        std::uint32_t first = 0;
        int u = 0, v = 0, columns = 0;  // axes across the face; corners along u
        std::uint32_t At(int i, int k) const { return first + static_cast<std::uint32_t>(k * columns + i); }
    };
    FaceGrid grids[6];
    for (int axis = 0; axis < 3; ++axis)
        for (const int side : {1, -1}) {
            const std::size_t face = faceOf(axis, side);
            if (options.open[face]) continue;
            FaceGrid& grid = grids[face];
            grid.u = axis == 0 ? 2 : 0;
            grid.v = axis == 1 ? 2 : 1;
            grid.columns = steps[grid.u] + 1;
            const auto corner = [&](int i, int k) {
                Vec3 p{0};
                p[axis] = half[axis] * static_cast<float>(side);
                p[grid.u] = Lerp(-half[grid.u] + inset(grid.u, -1), half[grid.u] - inset(grid.u, 1),
                                 static_cast<float>(i) / steps[grid.u]);
                p[grid.v] = Lerp(-half[grid.v] + inset(grid.v, -1), half[grid.v] - inset(grid.v, 1),
                                 static_cast<float>(k) / steps[grid.v]);
                return p;
            };
            Vec3 normal{0};
            normal[axis] = static_cast<float>(side);
            if (tapered && axis != 1) {
                const Vec3 across = shaped(corner(steps[grid.u], 0)) - shaped(corner(0, 0));
                const Vec3 upwards = shaped(corner(0, steps[grid.v])) + shaped(corner(steps[grid.u], steps[grid.v])) -
                                     shaped(corner(0, 0)) - shaped(corner(steps[grid.u], 0));
                const Vec3 slanted = Normalized(glm::cross(across, upwards));
                if (slanted != Vec3(0)) normal = slanted * (glm::dot(slanted, normal) < 0 ? -1.0f : 1.0f);
            }
            const auto build = [&](const BuiltSurface& look) {
                UseSlot(look.slot);
                grid.first = static_cast<std::uint32_t>(mesh.vertices.size());
                for (int k = 0; k <= steps[grid.v]; ++k)
                    for (int i = 0; i <= steps[grid.u]; ++i) {
                        const Vec3 p = corner(i, k);
                        // Seen from outside: to the right and downwards.
                        const float toRight = (axis == 0 ? side : -side) * p[grid.u];
                        const float down = axis == 1 ? p.z : -p.y;
                        const Vec2 share{0.5f + toRight / std::max(size[grid.u], 1e-6f),
                                         0.5f + down / std::max(size[axis == 1 ? 2 : 1], 1e-6f)};
                        Corner(shaped(p), normal, Uv(look, {toRight, down}, share), look);
                    }
            };
            const auto fill = [&] {
                for (int k = 0; k < steps[grid.v]; ++k)
                    for (int i = 0; i < steps[grid.u]; ++i)
                        Quad(grid.At(i, k), grid.At(i + 1, k), grid.At(i + 1, k + 1), grid.At(i, k + 1));
            };
            const BuiltSurface* own = options.surfaces[face];
            build(own ? *own : surface);
            fill();
            // The rounded edges beside a printed face look like the rest of the box.
            if (round > 0 && own && own->slot != surface.slot) build(surface);
        }
    if (round <= 0) return;

    UseSlot(surface.slot);
    // The corner number `step` along the edge between two faces, as the first one has it.
    const auto edgeCorner = [&](int axis, int side, int towards, int end, int step) {
        const FaceGrid& grid = grids[faceOf(axis, side)];
        const int last = end > 0 ? steps[towards] : 0;
        return grid.u == towards ? grid.At(last, step) : grid.At(step, last);
    };
    for (int a = 0; a < 3; ++a) {
        const int b = (a + 1) % 3, along = (a + 2) % 3;
        for (const int sa : {1, -1})
            for (const int sb : {1, -1}) {
                if (options.open[faceOf(a, sa)] || options.open[faceOf(b, sb)]) continue;
                for (int k = 0; k < steps[along]; ++k)
                    Quad(edgeCorner(a, sa, b, sb, k), edgeCorner(a, sa, b, sb, k + 1), edgeCorner(b, sb, a, sa, k + 1),
                         edgeCorner(b, sb, a, sa, k));
            }
    }
    for (const int sx : {1, -1})
        for (const int sy : {1, -1})
            for (const int sz : {1, -1}) {
                if (options.open[faceOf(0, sx)] || options.open[faceOf(1, sy)] || options.open[faceOf(2, sz)]) continue;
                Triangle(edgeCorner(0, sx, 1, sy, sz > 0 ? steps[2] : 0),
                         edgeCorner(1, sy, 0, sx, sz > 0 ? steps[2] : 0),
                         edgeCorner(2, sz, 0, sx, sy > 0 ? steps[1] : 0));
            }
}

void MeshBuilder::Wall(Vec3 size, const std::vector<Opening>& openings, float grid, const BuiltSurface* back,
                       const BuiltSurface* reveal) {
    std::vector<float> xs, ys;
    for (const Opening& o : openings) {
        xs.insert(xs.end(), {o.x - o.width / 2, o.x + o.width / 2});
        ys.insert(ys.end(), {o.y, o.y + o.height});
    }
    xs = Cuts(-size.x / 2, size.x / 2, xs, grid);
    ys = Cuts(0, size.y, ys, grid);
    const auto isOpen = [&](float x, float y) {
        return std::any_of(openings.begin(), openings.end(), [&](const Opening& o) {
            return std::abs(x - o.x) < o.width / 2 && y > o.y && y < o.y + o.height;
        });
    };
    const auto middle = [](const std::vector<float>& cuts, std::size_t i) { return (cuts[i] + cuts[i + 1]) / 2; };

    for (const float side : {1.0f, -1.0f}) {
        const BuiltSurface& look = side < 0 && back ? *back : surface;
        UseSlot(look.slot);
        std::map<std::pair<std::size_t, std::size_t>, std::uint32_t> known;
        const auto corner = [&](std::size_t i, std::size_t k) {
            const auto [at, isNew] = known.try_emplace({i, k});
            if (isNew) {
                const float toRight = -side * xs[i];
                at->second = Corner({xs[i], ys[k], side * size.z / 2}, {0, 0, side},
                                    Uv(look, {toRight, -ys[k]}, {0.5f + toRight / size.x, 1 - ys[k] / size.y}), look);
            }
            return at->second;
        };
        for (std::size_t i = 0; i + 1 < xs.size(); ++i)
            for (std::size_t k = 0; k + 1 < ys.size(); ++k)
                if (!isOpen(middle(xs, i), middle(ys, k)))
                    Quad(corner(i, k), corner(i + 1, k), corner(i + 1, k + 1), corner(i, k + 1));
    }

    // Through the wall: the ends, the top, and the sides of each opening.
    const BuiltSurface& look = reveal ? *reveal : surface;
    UseSlot(look.slot);
    const auto through = [&](Vec2 from, Vec2 to, Vec3 normal) {
        const float deep = size.z / 2, length = glm::length(to - from);
        std::uint32_t c[4];
        int n = 0;
        for (const auto& [p, z] : {std::pair(from, deep), {to, deep}, {to, -deep}, {from, -deep}})
            c[n++] = Corner({p.x, p.y, z}, normal, Uv(look, {p == from ? 0 : length, z}, {p == from, z > 0}), look);
        Quad(c[0], c[1], c[2], c[3]);
    };
    for (std::size_t i = 0; i <= xs.size() - 1; ++i)
        for (std::size_t k = 0; k + 1 < ys.size(); ++k) {
            const bool left = i > 0 && !isOpen(middle(xs, i - 1), middle(ys, k));
            const bool right = i + 1 < xs.size() && !isOpen(middle(xs, i), middle(ys, k));
            if (left != right) through({xs[i], ys[k]}, {xs[i], ys[k + 1]}, {left ? 1 : -1, 0, 0});
        }
    for (std::size_t i = 0; i + 1 < xs.size(); ++i)
        for (std::size_t k = 1; k < ys.size(); ++k) {  // the foot stays open
            const bool below = !isOpen(middle(xs, i), middle(ys, k - 1));
            const bool above = k + 1 < ys.size() && !isOpen(middle(xs, i), middle(ys, k));
            if (below != above) through({xs[i], ys[k]}, {xs[i + 1], ys[k]}, {0, below ? 1 : -1, 0});
        }
}

std::vector<Bounds> MeshBuilder::WallPieces(Vec3 size, const std::vector<Opening>& openings) {
    std::vector<float> xs;
    for (const Opening& o : openings) xs.insert(xs.end(), {o.x - o.width / 2, o.x + o.width / 2});
    xs = Cuts(-size.x / 2, size.x / 2, xs, 0);
    std::vector<Bounds> pieces;
    for (std::size_t i = 0; i + 1 < xs.size(); ++i) {
        const float x = (xs[i] + xs[i + 1]) / 2;
        std::vector<Vec2> holes;  // from and to, from below
        for (const Opening& o : openings)
            if (std::abs(x - o.x) < o.width / 2) holes.push_back({o.y, o.y + o.height});
        std::sort(holes.begin(), holes.end(), [](Vec2 a, Vec2 b) { return a.x < b.x; });
        holes.push_back({size.y, size.y});
        float from = 0;
        for (const Vec2 hole : holes) {
            if (hole.x - from > 1e-3f) pieces.push_back({{xs[i], from, -size.z / 2}, {xs[i + 1], hole.x, size.z / 2}});
            from = std::max(from, hole.y);
        }
    }
    return pieces;
}

void MeshBuilder::Turned(const std::vector<Vec2>& outline, int sides, float round) {
    if (outline.size() < 2) return;
    float widest = 0;
    for (const Vec2 p : outline) widest = std::max(widest, p.x);
    sides = Sides(sides, widest);
    const std::vector<RimPoint> rim = MakeRim(outline, false, detail == Detail::Far ? 0 : round);
    UseSlot(surface.slot);
    const auto first = static_cast<std::uint32_t>(mesh.vertices.size());
    float along = 0;
    for (std::size_t i = 0; i < rim.size(); ++i) {
        if (i > 0) along += glm::distance(rim[i].place, rim[i - 1].place);
        for (int k = 0; k <= sides; ++k) {
            const float share = static_cast<float>(k) / sides, angle = 2 * pi * share;
            const Vec3 out{std::sin(angle), 0, std::cos(angle)};
            const Vec2 p = rim[i].place;
            Corner(out * p.x + up * p.y, out * rim[i].normal.x + up * rim[i].normal.y,
                   Uv(surface, {-2 * pi * widest * share, -along},
                      {1 - share, 1 - static_cast<float>(i) / (rim.size() - 1)}),
                   surface);
        }
    }
    const auto at = [&](std::size_t i, int k) { return first + static_cast<std::uint32_t>(i * (sides + 1) + k); };
    for (std::size_t i = 0; i + 1 < rim.size(); ++i)
        if (rim[i].joined)
            for (int k = 0; k < sides; ++k) Quad(at(i, k), at(i, k + 1), at(i + 1, k + 1), at(i + 1, k));
}

std::vector<Vec2> MeshBuilder::Rounded(const std::vector<Vec2>& outline, float radius, Detail detail) {
    if (radius <= 0) return outline;
    const int steps = detail == Detail::Far ? 1 : 4;
    std::vector<Vec2> round;
    for (std::size_t i = 0; i < outline.size(); ++i) {
        const Vec2 corner = outline[i];
        const Vec2 before = outline[(i + outline.size() - 1) % outline.size()],
                   after = outline[(i + 1) % outline.size()];
        const float cut =
            std::min(radius, 0.5f * std::min(glm::distance(before, corner), glm::distance(after, corner)));
        const Vec2 from = corner + glm::normalize(before - corner) * cut,
                   to = corner + glm::normalize(after - corner) * cut;
        for (int k = 0; k <= steps; ++k) {
            const float t = static_cast<float>(k) / static_cast<float>(steps);
            round.push_back(from * ((1 - t) * (1 - t)) + corner * (2 * t * (1 - t)) + to * (t * t));
        }
    }
    return round;
}

void MeshBuilder::Refine(std::size_t first, float grid) {
    if (grid <= 0) return;
    std::vector<std::uint32_t>& all = indices[slot];
    for (bool isDone = false; !isDone;) {
        isDone = true;
        const std::vector<std::uint32_t> before(all.begin() + static_cast<std::ptrdiff_t>(first), all.end());
        all.resize(first);
        std::map<std::pair<std::uint32_t, std::uint32_t>, std::uint32_t> middles;  // shared by neighbours
        const auto middle = [&](std::uint32_t a, std::uint32_t b) -> std::uint32_t {
            const Vertex va = mesh.vertices[a], vb = mesh.vertices[b];
            if (glm::distance(va.position, vb.position) <= 1.5f * grid) return UINT32_MAX;
            const auto [found, isNew] = middles.try_emplace(std::minmax(a, b));
            if (isNew) {
                Vertex v = va;
                v.position = (va.position + vb.position) * 0.5f;
                v.normal = Normalized(va.normal + vb.normal);
                v.uv = (va.uv + vb.uv) * 0.5f;
                found->second = static_cast<std::uint32_t>(mesh.vertices.size());
                mesh.vertices.push_back(v);
            }
            return found->second;
        };
        for (std::size_t i = 0; i < before.size(); i += 3) {
            std::uint32_t c[3] = {before[i], before[i + 1], before[i + 2]};
            std::uint32_t m[3] = {middle(c[0], c[1]), middle(c[1], c[2]), middle(c[2], c[0])};
            const auto cuts = 3 - std::count(m, m + 3, UINT32_MAX);
            if (cuts > 0) isDone = false;
            // Turned so that, with one cut, it is in the first edge, and with two the last edge is whole.
            while ((cuts == 1 && m[0] == UINT32_MAX) || (cuts == 2 && m[2] != UINT32_MAX)) {
                std::rotate(c, c + 1, c + 3);
                std::rotate(m, m + 1, m + 3);
            }
            if (cuts == 0) {
                Triangle(c[0], c[1], c[2]);
            } else if (cuts == 1) {
                Triangle(c[0], m[0], c[2]);
                Triangle(m[0], c[1], c[2]);
            } else if (cuts == 2) {
                Triangle(m[0], c[1], m[1]);
                Quad(c[0], m[0], m[1], c[2]);
            } else {
                Triangle(c[0], m[0], m[2]);
                Triangle(m[0], c[1], m[1]);
                Triangle(m[2], m[1], c[2]);
                Triangle(m[0], m[1], m[2]);
            }
        }
    }
}

void MeshBuilder::Extruded(std::vector<Vec2> outline, float depth, float round, float grid) {
    if (outline.size() < 3) return;
    if (SignedArea(outline) < 0) std::reverse(outline.begin(), outline.end());
    round = detail == Detail::Far ? 0 : std::min(round, 0.45f * depth);
    Vec2 low{1e9f}, high{-1e9f};
    for (const Vec2 p : outline) low = glm::min(low, p), high = glm::max(high, p);
    UseSlot(surface.slot);
    const std::size_t firstIndex = indices[slot].size();

    const std::vector<RimPoint> rim = MakeRim(outline, true, round);
    std::vector<Vec2> cap;
    for (const RimPoint& p : rim) cap.push_back(p.place - p.normal * round);
    const auto triangles = Triangulate(cap);
    for (const float side : {1.0f, -1.0f}) {
        const auto first = static_cast<std::uint32_t>(mesh.vertices.size());
        for (const Vec2 p : cap) {
            const float toRight = -side * p.x, from = side < 0 ? low.x : -high.x;
            Corner(
                {p, side * depth / 2}, {0, 0, side},
                Uv(surface, {toRight, -p.y}, {(toRight - from) / (high.x - low.x), (high.y - p.y) / (high.y - low.y)}),
                surface);
        }
        for (const auto& t : triangles) Triangle(first + t[0], first + t[1], first + t[2]);
        if (round <= 0) continue;
        const auto edge = static_cast<std::uint32_t>(mesh.vertices.size());
        for (const RimPoint& p : rim)
            Corner({p.place, side * (depth / 2 - round)}, {p.normal, 0}, mesh.vertices[first].uv, surface);
        for (std::uint32_t i = 0; i < rim.size(); ++i) {
            const std::uint32_t next = (i + 1) % static_cast<std::uint32_t>(rim.size());
            Quad(first + i, first + next, edge + next, edge + i);
        }
    }
    if (depth <= 0) return Refine(firstIndex, grid);

    const auto first = static_cast<std::uint32_t>(mesh.vertices.size());
    float along = 0;
    for (std::size_t i = 0; i <= rim.size(); ++i) {
        const RimPoint& p = rim[i % rim.size()];
        if (i > 0) along += glm::distance(p.place, rim[i - 1].place);
        for (const float side : {1.0f, -1.0f})
            Corner({p.place, side * (depth / 2 - round)}, {p.normal, 0},
                   Uv(surface, {along, side * depth / 2}, {0.5f, 0.5f}), surface);
    }
    for (std::uint32_t i = 0; i < rim.size(); ++i)
        if (rim[i].joined) {
            const std::uint32_t a = first + 2 * i;
            Quad(a, a + 1, a + 3, a + 2);
        }
    Refine(firstIndex, grid);
}

void MeshBuilder::Ball(Vec3 size, int sides, float rough) {
    sides = Sides(sides, std::max({size.x, size.y, size.z}) / 2);
    const int rings = std::max(3, (sides + 1) / 2);
    const Vec3 half = size * 0.5f;
    UseSlot(surface.slot);
    // Low waves over the surface, the same for all corners in one place.
    const auto radius = [&](Vec3 d) {
        return 1 +
               rough * (0.6f * std::sin(5.1f * d.x + 2.3f * d.y + 1) + 0.4f * std::sin(7.3f * d.z - 4.1f * d.y + 2));
    };
    const auto at = [&](float ring, float turn) {
        const float tilt = pi * ring / static_cast<float>(rings), angle = 2 * pi * turn / static_cast<float>(sides);
        const Vec3 d{std::sin(tilt) * std::sin(angle), -std::cos(tilt), std::sin(tilt) * std::cos(angle)};
        return half * d * radius(d);
    };
    const auto first = static_cast<std::uint32_t>(mesh.vertices.size());
    for (int r = 0; r <= rings; ++r)
        for (int k = 0; k <= sides; ++k) {
            const Vec3 p = at(static_cast<float>(r), static_cast<float>(k));
            Vec3 normal = p / (half * half);
            if (rough > 0 && r > 0 && r < rings) {
                const float fr = static_cast<float>(r), fk = static_cast<float>(k);
                normal = glm::cross(at(fr + 0.1f, fk) - p, at(fr, fk + 0.1f) - p);
                if (glm::dot(normal, p) < 0) normal = -normal;
            }
            const Vec2 share{1 - static_cast<float>(k) / sides, 1 - static_cast<float>(r) / rings};
            Corner(p + up * half.y, Normalized(normal), Uv(surface, share * Vec2(pi * size.x, pi * half.y), share),
                   surface);
        }
    const auto index = [&](int r, int k) { return first + static_cast<std::uint32_t>(r * (sides + 1) + k); };
    for (int r = 0; r < rings; ++r)
        for (int k = 0; k < sides; ++k) Quad(index(r, k), index(r, k + 1), index(r + 1, k + 1), index(r + 1, k));
}

void MeshBuilder::Cable(const std::vector<Vec3>& points, float thickness, int sides) {
    if (points.size() < 2) return;
    if (sides <= 0) sides = thickness < 0.02f ? 3 : thickness < 0.08f ? 6 : 10;
    UseSlot(surface.slot);
    const auto first = static_cast<std::uint32_t>(mesh.vertices.size());
    for (std::size_t i = 0; i < points.size(); ++i) {
        const Vec3 way = Normalized(points[std::min(i + 1, points.size() - 1)] - points[i > 0 ? i - 1 : 0]);
        const Vec3 across = Normalized(glm::cross(std::abs(way.y) > 0.9f ? forward : up, way));
        const Vec3 above = glm::cross(way, across);
        for (int k = 0; k <= sides; ++k) {
            const float angle = 2 * pi * (static_cast<float>(k) + 0.5f) / static_cast<float>(sides);
            const Vec3 out = across * std::sin(angle) + above * std::cos(angle);
            Corner(points[i] + out * (thickness / 2), out, Uv(surface, {0, 0}, {0.5f, 0.5f}), surface);
        }
    }
    const auto at = [&](std::size_t i, int k) { return first + static_cast<std::uint32_t>(i * (sides + 1) + k); };
    for (std::size_t i = 0; i + 1 < points.size(); ++i)
        for (int k = 0; k < sides; ++k) Quad(at(i, k), at(i, k + 1), at(i + 1, k + 1), at(i + 1, k));
    for (const std::size_t end : {std::size_t(0), points.size() - 1}) {
        const Vec3 way = Normalized(end == 0 ? points[0] - points[1] : points[end] - points[end - 1]);
        const auto cap = static_cast<std::uint32_t>(mesh.vertices.size());
        for (int k = 0; k < sides; ++k) {
            const Vec3 p = mesh.vertices[at(end, k)].position;
            Corner(p, way, Uv(surface, {0, 0}, {0.5f, 0.5f}), surface);
        }
        for (int k = 1; k + 1 < sides; ++k) Triangle(cap, cap + k, cap + k + 1);
    }
}

void MeshBuilder::Ground(Rect area, float square, const std::function<float(Vec2)>& height) {
    const auto count = [&](float length) { return std::max(1, static_cast<int>(std::lround(length / square))); };
    const int columns = count(area.width), rows = count(area.height);
    UseSlot(surface.slot);
    const auto first = static_cast<std::uint32_t>(mesh.vertices.size());
    for (int k = 0; k <= rows; ++k)
        for (int i = 0; i <= columns; ++i) {
            const Vec2 p{area.x + area.width * static_cast<float>(i) / static_cast<float>(columns),
                         area.y + area.height * static_cast<float>(k) / static_cast<float>(rows)};
            const float reach = square / 2;
            const Vec3 normal{height(p - Vec2(reach, 0)) - height(p + Vec2(reach, 0)), 2 * reach,
                              height(p - Vec2(0, reach)) - height(p + Vec2(0, reach))};
            Corner({p.x, height(p), p.y}, Normalized(normal), Uv(surface, {p.x, -p.y}, {0.5f, 0.5f}), surface);
        }
    const auto at = [&](int i, int k) { return first + static_cast<std::uint32_t>(k * (columns + 1) + i); };
    for (int k = 0; k < rows; ++k)
        for (int i = 0; i < columns; ++i) {
            const std::uint32_t corners[4] = {at(i, k), at(i + 1, k), at(i + 1, k + 1), at(i, k + 1)};
            if (std::any_of(corners, corners + 4, [&](std::uint32_t c) { return mesh.vertices[c].position.y > 0; }))
                Quad(corners[0], corners[1], corners[2], corners[3]);
        }
}

void MeshBuilder::Add(const Mesh& other, const Mat4& placed) {
    Mesh moved;
    moved.Append(other, placed);
    const auto base = static_cast<std::uint32_t>(mesh.vertices.size());
    mesh.vertices.insert(mesh.vertices.end(), moved.vertices.begin(), moved.vertices.end());
    for (const MeshPart& part : moved.parts) {
        UseSlot(part.material);
        for (std::uint32_t i = 0; i < part.count; ++i) indices[slot].push_back(base + moved.indices[part.first + i]);
    }
}

Mesh MeshBuilder::Take() {
    // Corners that no triangle uses are left behind.
    std::vector<std::uint32_t> number(mesh.vertices.size(), UINT32_MAX);
    Mesh out;
    for (std::size_t s = 0; s < slots.size(); ++s) {
        if (indices[s].empty()) continue;
        out.parts.push_back(
            {slots[s], static_cast<std::uint32_t>(out.indices.size()), static_cast<std::uint32_t>(indices[s].size())});
        for (const std::uint32_t i : indices[s]) {
            if (number[i] == UINT32_MAX) {
                number[i] = static_cast<std::uint32_t>(out.vertices.size());
                out.vertices.push_back(mesh.vertices[i]);
            }
            out.indices.push_back(number[i]);
        }
    }
    mesh = {};
    indices.clear();
    slots.clear();
    return out;
}

}  // namespace engine
