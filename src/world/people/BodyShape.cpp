#include "world/people/BodyShape.h"

#include <algorithm>
#include <cmath>

using engine::Color;
using engine::Vec2;
using engine::Vec3;

namespace world {
namespace {

constexpr float creaseCosine = 0.454f;  // of 63 degrees: faces that differ by more get an edge

/// Below which height a build's factors hold, from the feet up; between them they blend.
Vec2 TrunkGirth(const Girth& girth, float height) {
    const struct {
        float height;
        Vec2 girth;
    } stations[] = {
        {0.90f, girth.hips}, {1.00f, girth.waist}, {1.14f, girth.chest}, {1.235f, girth.chest}, {1.31f, Vec2(1)}};
    if (height <= stations[0].height) return stations[0].girth;
    for (std::size_t i = 1; i < std::size(stations); ++i)
        if (height < stations[i].height)
            return glm::mix(stations[i - 1].girth, stations[i].girth,
                            engine::InverseLerp(stations[i - 1].height, stations[i].height, height));
    return Vec2(1);
}

/// Where a hanging limb runs at some height.
Vec3 BoneAt(const std::array<Vec3, 3>& limb, float height) {
    const std::size_t i = height < limb[1].y ? 1 : 0;
    return glm::mix(limb[i], limb[i + 1], engine::InverseLerp(limb[i].y, limb[i + 1].y, height));
}

}  // namespace

/// A shape before builds and normals: points that faces share.
struct BodyBuilder::Draft {
    struct Point {
        Vec3 at;
        int joint;
    };
    struct Face {
        std::array<int, 3> points;
        std::array<Color, 3> colors;
    };
    std::vector<Point> points;
    std::vector<Face> faces;

    int Add(Vec3 at, int joint) {
        points.push_back({at, joint});
        return static_cast<int>(points.size()) - 1;
    }
    void Triangle(int a, int b, int c, Color color, bool flip) {
        faces.push_back({flip ? std::array{a, c, b} : std::array{a, b, c}, {color, color, color}});
    }
    void Quad(int a, int b, int c, int d, Color color, bool flip) {  // a b is one edge, c d the opposite one
        Triangle(a, b, c, color, flip);
        Triangle(b, d, c, color, flip);
    }
};

BodyBuilder::BodyBuilder(const engine::Skeleton& rest, const std::vector<engine::Vec4>& occluders,
                         const BodyShape& head)
    : rest(rest), occluders(occluders), head(head) {
    const std::pair<std::string_view, Limb> words[] = {
        {"Arm", Limb::Arm},     {"elbow", Limb::Arm},   {"hand", Limb::Hand},  {"thigh", Limb::Leg},
        {"shin", Limb::Leg},    {"knee", Limb::Leg},    {"foot", Limb::Foot},  {"hips", Limb::Trunk},
        {"waist", Limb::Trunk}, {"chest", Limb::Trunk}, {"neck", Limb::Trunk}, {"skirt", Limb::Trunk},
        {"lap", Limb::Trunk}};
    for (std::size_t i = 0; i < rest.Size(); ++i) {
        std::string name = i < rest.joints.size() ? rest.joints[i].name : rest.blends[i - rest.joints.size()].name;
        const auto word = std::find_if(std::begin(words), std::end(words),
                                       [&](const auto& w) { return name.find(w.first) != std::string::npos; });
        limbs.push_back(word == std::end(words) ? Limb::Head : word->second);
        if (name.ends_with('L')) name.back() = 'R';
        else if (name.ends_with('R')) name.back() = 'L';
        otherSides.push_back(rest.Find(name));
    }
    const auto place = [&](std::string_view joint) { return JointPlace(rest.Find(joint)); };
    neck = place("head");
    arm = {place("upperArmR"), place("foreArmR"), place("handR")};
    leg = {place("thighR"), place("shinR"), place("footR")};
}

Vec3 BodyBuilder::JointPlace(int joint) const { return rest.joints.at(static_cast<std::size_t>(joint)).at; }

Color BodyBuilder::FindColor(const std::string& name) const {
    const auto found = colors.find(name);
    return found == colors.end() ? Color{1, 0, 1} : found->second;
}

Vec2 BodyBuilder::HeadWidth(float height) const {
    const auto& rings = head.rings;
    const auto above = std::find_if(rings.begin(), rings.end(), [&](const BodyPoint& r) { return r.at.y > height; });
    if (above == rings.begin()) return {rings.front().a, rings.front().b};
    if (above == rings.end()) return {rings.back().a, rings.back().b};
    const BodyPoint& below = *std::prev(above);
    const float share = engine::InverseLerp(below.at.y, above->at.y, height);
    return {engine::Lerp(below.a, above->a, share), engine::Lerp(below.b, above->b, share)};
}

void BodyBuilder::AddTube(const BodyShape& shape, Draft& draft) const {
    struct Ring {
        Vec3 at;
        float a, b, slope;
        int joint;
        Vec3 wide, deep;  // directions of a and b
        Color after;      // of the stretch up to the next ring
    };
    const auto count = static_cast<int>(shape.rings.size());
    Vec3 axis = engine::up, wide = engine::right, deep = engine::forward;
    if (shape.axis == BodyShape::x) axis = engine::right, wide = engine::up;
    if (shape.axis == BodyShape::z) axis = engine::forward, deep = engine::up;
    const Vec3 along = shape.rings.back().at - shape.rings.front().at;
    const Vec3 straight = glm::dot(along, axis) < 0 ? -axis : axis;

    std::vector<Ring> rings;
    std::vector<Vec3> ways;  // of the path at each ring
    for (int i = 0; i < count; ++i) {
        const BodyPoint& r = shape.rings[static_cast<std::size_t>(i)];
        Ring ring{r.at, r.a, r.b, r.slope, rest.Find(r.joint), wide, deep, {}};
        Vec3 way = straight;
        if (shape.free) {
            const Vec3 before = shape.rings[static_cast<std::size_t>(std::max(i - 1, 0))].at;
            const Vec3 next = shape.rings[static_cast<std::size_t>(std::min(i + 1, count - 1))].at;
            way = engine::Normalized(engine::Normalized(next - r.at) + engine::Normalized(r.at - before));
            const Vec3 start = std::abs(way.x) > 0.7f ? engine::up : engine::right;
            ring.wide = engine::Normalized(engine::ProjectOnPlane(i > 0 ? rings.back().wide : start, way));
            ring.deep = glm::cross(ring.wide, way);
        }
        const std::size_t band = static_cast<std::size_t>(std::min(i, std::max(count - 2, 0)));
        ring.after = FindColor(band < shape.bands.size() ? shape.bands[band] : shape.color);
        rings.push_back(ring);
        ways.push_back(way);
    }

    // Domes are more rings beyond the ends, each with its share of the width.
    float tips[2] = {0, 0};
    for (int end : {0, 1}) {
        const float h = shape.caps[static_cast<std::size_t>(end)].value_or(0);
        if (h <= 0) continue;
        const Vec3 out = end ? ways.back() : -ways.front();
        const Ring last = end ? rings.back() : rings.front();
        const auto add = [&](float a, float b, float height) {
            Ring ring = last;
            ring.a = a, ring.b = b, ring.at += out * height;
            rings.insert(end ? rings.end() : rings.begin(), ring);
        };
        if (h <= 0.018f) {
            add(last.a - std::min(h, 0.45f * last.a), last.b - std::min(h, 0.45f * last.b), 0.8f * h);
            tips[end] = 0.2f * h;
        } else if (h <= 0.06f) {
            add(0.7f * last.a, 0.7f * last.b, 0.72f * h);
            tips[end] = 0.28f * h;
        } else {
            add(0.86f * last.a, 0.86f * last.b, 0.5f * h);
            add(0.52f * last.a, 0.52f * last.b, 0.86f * h);
            tips[end] = 0.14f * h;
        }
    }
    tips[1] += shape.lift;

    const bool open = shape.arc[1] - shape.arc[0] < 360;
    const int sides = std::max(4, static_cast<int>(std::lround(static_cast<float>(shape.sides) * detail)));
    const int across = open ? sides + 1 : sides;
    const auto place = [&](const Ring& ring, float degrees, float inwards) {
        const float s = -std::sin(glm::radians(degrees)), c = std::cos(glm::radians(degrees));
        const float r =
            std::pow(std::pow(std::abs(s), shape.square) + std::pow(std::abs(c), shape.square), -1 / shape.square);
        const auto at = [&](Vec2 size) {
            Vec3 point = ring.at + ring.wide * (s * r * size.x) + ring.deep * (c * r * size.y);
            point.y += ring.slope * (point.z - ring.at.z);
            return point;
        };
        Vec2 size{ring.a - inwards, ring.b - inwards};
        if (!shape.hug) return at(size);
        // Its height depends on how far out it lies, and that on its height: a few rounds settle it.
        float height = ring.at.y;
        for (int i = 0; i < 4; ++i) height = at(size + HeadWidth(height)).y;
        return at(size + HeadWidth(height));
    };

    const Vec3 outwards = glm::cross(-rings[0].wide, ways[0]);
    const bool flip = glm::dot(outwards, rings[0].deep) < 0;
    std::vector<int> outer, inner, outerBefore, innerBefore;
    for (std::size_t i = 0; i < rings.size(); ++i) {
        const Ring& ring = rings[i];
        outerBefore.swap(outer), innerBefore.swap(inner);
        outer.clear(), inner.clear();
        for (int k = 0; k < across; ++k) {
            const float degrees =
                shape.arc[0] + (shape.arc[1] - shape.arc[0]) * static_cast<float>(k) / static_cast<float>(sides);
            outer.push_back(draft.Add(place(ring, degrees, 0), ring.joint));
            if (open) inner.push_back(draft.Add(place(ring, degrees, shape.thick), ring.joint));
        }
        const auto at = [](const std::vector<int>& ring, int k) {
            return ring[static_cast<std::size_t>(k) % ring.size()];
        };
        if (i > 0) {
            const Color color = rings[i - 1].after;
            for (int k = 0; k < sides; ++k) {
                draft.Quad(at(outerBefore, k), at(outerBefore, k + 1), at(outer, k), at(outer, k + 1), color, flip);
                if (shape.lined)
                    draft.Quad(at(innerBefore, k), at(innerBefore, k + 1), at(inner, k), at(inner, k + 1), color,
                               !flip);
            }
            if (open) {  // the edges turn inwards
                draft.Quad(innerBefore.front(), outerBefore.front(), inner.front(), outer.front(), color, flip);
                draft.Quad(outerBefore.back(), innerBefore.back(), outer.back(), inner.back(), color, flip);
            }
        }
        // Lids
        for (int end : {0, 1}) {
            const bool here = end ? i + 1 == rings.size() : i == 0;
            if (!here || !shape.caps[static_cast<std::size_t>(end)]) continue;
            Color color = rings[end && i > 0 ? i - 1 : i].after;
            if (end && !shape.lid.empty()) {
                color = FindColor(shape.lid);
                color = {color.r * 0.62f, color.g * 0.62f, color.b * 0.62f, 1};
            }
            const bool turned = end ? flip : !flip;
            if (open) {
                for (int k = 0; k < sides; ++k)
                    draft.Quad(at(outer, k), at(outer, k + 1), at(inner, k), at(inner, k + 1), color, turned);
                continue;
            }
            const Vec3 out = end ? ways.back() : -ways.front();
            const int tip = draft.Add(ring.at + out * tips[end], ring.joint);
            for (int k = 0; k < sides; ++k) {
                draft.Triangle(at(outer, k), at(outer, k + 1), tip, color, turned);
                if (!shape.pole.empty())
                    draft.faces.back().colors[turned ? 1 : 2] = Lerp(color, FindColor(shape.pole), 0.6f);
            }
        }
    }

    if (shape.turn != Vec3(0)) {
        const engine::Quat turn = engine::AngleAxis(glm::length(shape.turn), shape.turn);
        const Vec3 pivot = shape.rings.front().at;
        for (Draft::Point& p : draft.points) p.at = pivot + turn * (p.at - pivot);
    }
}

void BodyBuilder::Add(const BodyShape& shape, bool isHair, engine::Mesh& mesh) const {
    Draft draft;
    if (!shape.rings.empty()) AddTube(shape, draft);
    for (std::size_t i = 0; i < shape.strip.size(); ++i) {
        draft.Add(shape.strip[i].at, rest.Find(shape.strip[i].joint));
        if (i < 2) continue;
        const int last = static_cast<int>(i);
        const Vec3 a = shape.strip[i - 2].at, b = shape.strip[i - 1].at, c = shape.strip[i].at;
        draft.Triangle(last - 2, last - 1, last, FindColor(shape.color), glm::cross(b - a, c - a).z < 0);
    }
    Finish(draft, shape, isHair, false, mesh);
    if (shape.mirror) Finish(draft, shape, isHair, true, mesh);
}

Vec3 BodyBuilder::Shaped(Vec3 p, int joint) const {
    const Vec3 side{p.x < 0 ? -1 : 1, 1, 1};
    const auto widen = [&](Vec3 center, Vec2 girth) {
        p.x = center.x + (p.x - center.x) * girth.x;
        p.z = center.z + (p.z - center.z) * girth.y;
    };
    switch (limbs[static_cast<std::size_t>(joint)]) {
        case Limb::Trunk: {
            const Vec2 girth = TrunkGirth(build.girth, p.y);
            widen(Vec3(0), girth);
            p.z += 0.05f * std::max(girth.y - 1.05f, 0.0f);  // a belly
            break;
        }
        case Limb::Head:
            p = neck + (p - neck) * build.head;
            break;
        case Limb::Arm:
            widen(BoneAt(arm, p.y) * side, build.girth.arm);
            p.x += side.x * build.shoulders;
            break;
        case Limb::Hand:
            widen(BoneAt(arm, p.y) * side, glm::mix(Vec2(1), build.girth.arm, 0.5f));
            p.x += side.x * build.shoulders;
            break;
        case Limb::Leg:
            widen(BoneAt(leg, p.y) * side, build.girth.leg);
            break;
        case Limb::Foot: {
            const Vec3 sole = Vec3(leg[2].x, 0, leg[2].z) * side;
            p = sole + (p - sole) * build.feet;
            break;
        }
    }
    return p * build.height;
}

engine::Skeleton BodyBuilder::Skeleton() const {
    engine::Skeleton shaped = rest;
    int i = 0;
    for (engine::Skeleton::Joint& joint : shaped.joints) joint.at = Shaped(joint.at, i++);
    for (engine::Skeleton::Blend& blend : shaped.blends) blend.at = Shaped(blend.at, i++);
    return shaped;
}

float BodyBuilder::Openness(Vec3 point, Vec3 normal) const {
    float closed = 0.35f * std::max(0.0f, -normal.y) * std::exp(-point.y / 0.12f);
    for (const engine::Vec4& sphere : occluders) {
        const Vec3 way = Vec3(sphere) - point;
        const float distance = glm::length(way), facing = glm::dot(normal, way) / distance;
        if (distance < 0.9f * sphere.w || facing <= 0) continue;
        closed += (0.85f * facing + 0.15f) * sphere.w * sphere.w / (distance * distance);
    }
    return std::clamp(1 - 0.62f * closed, 0.38f, 1.0f);
}

void BodyBuilder::Finish(const Draft& draft, const BodyShape& shape, bool isHair, bool mirrored,
                         engine::Mesh& mesh) const {
    std::vector<Draft::Point> plain = draft.points;
    if (mirrored)
        for (Draft::Point& p : plain) {
            p.at.x = -p.at.x;
            p.joint = otherSides[static_cast<std::size_t>(p.joint)];
        }
    if (isHair && hairPress)
        for (Draft::Point& p : plain) {
            if (p.at.y <= *hairPress) continue;
            p.at.y = std::min(p.at.y, 1.70f);
            const Vec2 room = HeadWidth(p.at.y) + 0.008f;
            const float beyond = glm::length(Vec2(p.at.x, p.at.z) / room);
            if (beyond > 1) p.at.x /= beyond, p.at.z /= beyond;
        }
    std::vector<Vec3> shaped;
    for (const Draft::Point& p : plain) shaped.push_back(Shaped(p.at, p.joint));

    // Faces as they are wound, and which of them meet at each point.
    struct Corner {
        std::size_t face;
        int next;  // of the same point
    };
    std::vector<Vec3> normals;  // as long as twice the face's area
    std::vector<Corner> corners;
    std::vector<int> firstCorner(plain.size(), -1);
    for (std::size_t f = 0; f < draft.faces.size(); ++f) {
        const auto& p = draft.faces[f].points;
        const auto at = [&](int i) { return shaped[static_cast<std::size_t>(p[static_cast<std::size_t>(i)])]; };
        normals.push_back(glm::cross(at(1) - at(0), at(2) - at(0)) * (mirrored ? -1.0f : 1.0f));
        for (int point : p) {
            corners.push_back({f, firstCorner[static_cast<std::size_t>(point)]});
            firstCorner[static_cast<std::size_t>(point)] = static_cast<int>(corners.size()) - 1;
        }
    }

    const std::size_t firstIndex = mesh.indices.size();
    std::vector<std::vector<std::uint32_t>> made(plain.size());
    for (std::size_t f = 0; f < draft.faces.size(); ++f) {
        const Draft::Face& face = draft.faces[f];
        const Vec3 facing = engine::Normalized(normals[f]);
        if (facing == Vec3(0)) continue;
        std::array<std::uint32_t, 3> triangle{};
        for (std::size_t c = 0; c < 3; ++c) {
            const auto point = static_cast<std::size_t>(face.points[c]);
            Vec3 normal{0};
            for (int i = firstCorner[point]; i >= 0; i = corners[static_cast<std::size_t>(i)].next) {
                const Vec3 other = normals[corners[static_cast<std::size_t>(i)].face];
                if (shape.smooth || glm::dot(facing, engine::Normalized(other)) >= creaseCosine) normal += other;
            }
            normal = engine::Normalized(normal);
            const auto same = std::find_if(made[point].begin(), made[point].end(), [&](std::uint32_t v) {
                return mesh.vertices[v].color == face.colors[c] && glm::dot(mesh.vertices[v].normal, normal) > 0.999f;
            });
            if (same != made[point].end()) {
                triangle[c] = *same;
                continue;
            }
            engine::Vertex vertex;
            vertex.position = shaped[point];
            vertex.normal = normal;
            vertex.color = face.colors[c];
            vertex.shade = Openness(plain[point].at, normal);
            vertex.joint = static_cast<std::uint8_t>(plain[point].joint);
            if (shape.gloss) vertex.finish.coat = 0.12f;
            triangle[c] = static_cast<std::uint32_t>(mesh.vertices.size());
            made[point].push_back(triangle[c]);
            mesh.vertices.push_back(vertex);
        }
        if (mirrored) std::swap(triangle[1], triangle[2]);
        mesh.indices.insert(mesh.indices.end(), triangle.begin(), triangle.end());
    }
    const auto added = static_cast<std::uint32_t>(mesh.indices.size() - firstIndex);
    if (mesh.parts.empty()) mesh.parts.push_back({"", 0, 0});
    mesh.parts.back().count += added;
}

}  // namespace world
