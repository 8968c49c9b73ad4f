#include "collection/CarBuilder.h"

#include "collection/decalShapes.h"
#include "collection/partShapes.h"

#include <algorithm>
#include <cmath>

namespace collection {

using namespace engine;

namespace {

float Square(float v) { return v * v; }

/// 1 at the axle, 0 from `reach` on.
float Bump(float distance, float reach) { return std::max(0.0f, 1 - Square(distance / reach)); }

Vec3 Mirrored(Vec3 v) { return {v.x, v.y, -v.z}; }

/// A smooth curve through points that never swings beyond them: the slope at a point is the harmonic mean of the
/// slopes beside it.
float CurveAt(const std::vector<Vec2>& points, float x) {
    if (x <= points.front().x) return points.front().y;
    if (x >= points.back().x) return points.back().y;
    std::size_t i = 1;
    while (points[i].x < x) i++;
    const auto steep = [&](std::size_t n) { return (points[n].y - points[n - 1].y) / (points[n].x - points[n - 1].x); };
    const auto slopeAt = [&](std::size_t n) {
        if (n == 0) return steep(1);
        if (n == points.size() - 1) return steep(n);
        const float before = steep(n), after = steep(n + 1);
        return before * after <= 0 ? 0 : 2 * before * after / (before + after);
    };
    const Vec2 a = points[i - 1], b = points[i];
    const float length = b.x - a.x, t = (x - a.x) / length, s = 1 - t;
    return s * s * (1 + 2 * t) * a.y + t * t * (1 + 2 * s) * b.y +
           s * t * length * (s * slopeAt(i - 1) - t * slopeAt(i));
}

class CarBuilder {
public:
    CarBuilder(const CarPlan& plan, Detail detail) : plan(plan), detail(detail) {
        hasArches = !plan.wheels.open && detail != Detail::Far;
        if (!plan.cabin.empty()) {
            cabin = plan.cabin.front();
            if (cabin.width == 0)
                for (float x = cabin.footRear; x <= cabin.footFront; x += 1)
                    cabin.width = std::max(cabin.width, DeckEdge(x));
            if (cabin.top == 0) cabin.top = 0.8f * cabin.width;
        }
    }

    void Body();
    void Cabin();
    void Parts();
    void Axles();
    void Wheels();
    void Wheel(std::size_t axle, Vec3 center, bool closed);
    Vec3 WheelCenter(std::size_t axle) const;
    const FaceBuilder& Faces() const { return faces; }

private:
    // The body's outline along x.
    float Line(float x) const { return CurveAt(plan.line, x); }
    float HalfWidth(float x) const;
    float Sill(float x) const;
    float Flare(float x) const;
    float Shoulder(float x) const;  // the line, raised where a wheel needs room
    float DeckEdge(float x) const { return std::max(0.1f, HalfWidth(x) - plan.lean - plan.bevel + 0.3f * Flare(x)); }
    float ArchRadius(std::size_t axle) const { return plan.wheels.radius[axle] + plan.wheels.gap; }
    float ArchTop(float x) const;  // 0 outside of arches
    float WellDepth(float x) const;

    /// A cut through the body. At an upright edge two of them stand at the same x.
    struct Section {
        float x;
        bool inArch;
        std::vector<Vec3> points;  // from the inside of the arch up and over to the middle
    };
    std::vector<Section> Sections() const;
    Section MakeSection(float x, bool inArch) const;
    void Divide(float from, float to, std::vector<float>& out) const;
    bool IsStraight(float from, float to) const;
    Coat StripCoat(const Section& a, const Section& b, std::size_t strip) const;
    bool IsLeftOut(Vec3 a, Vec3 b, float innerZ) const;
    void CloseEnd(const Section& section, bool nose);
    void Seams(const std::vector<Section>& sections);
    void Pit(const std::vector<Section>& sections);

    Vec3 PlaceOf(const CarPart& part) const;
    void Build(const CarPart& part, Vec3 at);
    void Decal(const CarDecal& decal);
    Fineness RoundParts() const {
        return {detail == Detail::Far ? 6 : detail == Detail::Near ? 8 : 16, detail == Detail::Hand};
    }

    const CarPlan& plan;
    const Detail detail;
    bool hasArches;
    CarCabin cabin;
    std::vector<float> columns;  // z of the edges of stripes and pit, from outside to the middle
    FaceBuilder faces;
    std::size_t bodyEnd = 0;  // the faces before it are those of body and cabin,
    std::size_t surface = 0;  // and before this one those of all that others can stand on
};

float CarBuilder::HalfWidth(float x) const {
    const float half = plan.length / 2;
    if (plan.round) return plan.width / 2 * std::sqrt(std::max(0.0196f, 1 - Square(x / half)));
    const float toNose = std::clamp((x - half) / plan.nose.x + 1, 0.0f, 1.0f);
    const float toTail = std::clamp((-x - half) / plan.tail.x + 1, 0.0f, 1.0f);
    return plan.width / 2 * (1 - plan.nose.y * Square(toNose)) * (1 - plan.tail.y * Square(toTail));
}

float CarBuilder::Sill(float x) const {
    constexpr float reach = 12;
    const float half = plan.length / 2;
    return plan.sill + plan.noseUp * Square(std::clamp((x - half) / reach + 1, 0.0f, 1.0f)) +
           plan.tailUp * Square(std::clamp((-x - half) / reach + 1, 0.0f, 1.0f));
}

float CarBuilder::Flare(float x) const {
    float most = 0;
    if (!plan.wheels.open)
        for (std::size_t i = 0; i < plan.wheels.x.size(); i++)
            most = std::max(most, Bump(x - plan.wheels.x[i], 1.5f * plan.wheels.radius[i]));
    return plan.flare * most;
}

float CarBuilder::Shoulder(float x) const {
    float rise = 0;
    if (!plan.wheels.open)
        for (std::size_t i = 0; i < plan.wheels.x.size(); i++) {
            const float axle = plan.wheels.x[i], radius = plan.wheels.radius[i];
            const float missing = 2 * radius + plan.wheels.gap + 2.6f + plan.bevel - Line(axle);
            rise = std::max(rise, missing * Bump(x - axle, 1.7f * radius));
        }
    return Line(x) + rise;
}

float CarBuilder::ArchTop(float x) const {
    float top = 0;
    if (hasArches)
        for (std::size_t i = 0; i < plan.wheels.x.size(); i++) {
            const float rest = Square(ArchRadius(i)) - Square(x - plan.wheels.x[i]);
            if (rest > -1e-3f) top = std::max(top, plan.wheels.radius[i] + std::sqrt(std::max(0.0f, rest)));
        }
    return top;
}

/// How far to the middle an arch reaches: the same for all of it, so that its inner wall is flat.
float CarBuilder::WellDepth(float x) const {
    constexpr float depth = 7;
    float inner = HalfWidth(x);
    for (std::size_t i = 0; i < plan.wheels.x.size(); i++)
        if (std::abs(x - plan.wheels.x[i]) < ArchRadius(i) + 1e-3f)
            for (float side : {-1.0f, 0.0f, 1.0f})
                inner = std::min(inner, HalfWidth(plan.wheels.x[i] + side * ArchRadius(i)));
    inner -= depth;
    for (const CarPlan::Pit& pit : plan.pit)
        if (x > pit.from - 12 && x < pit.to + 12) inner = std::max(inner, pit.width + 0.1f);
    return inner;
}

std::vector<CarBuilder::Section> CarBuilder::Sections() const {
    const float half = plan.length / 2;
    std::vector<float> fixed{-half, -half + plan.end, half - plan.end, half};
    if (hasArches)
        for (std::size_t i = 0; i < plan.wheels.x.size(); i++) {
            const float axle = plan.wheels.x[i], radius = ArchRadius(i);
            std::vector<float> degrees{0, 42, 90, 138, 180};
            if (detail == Detail::Hand) degrees = {0, 15, 32, 50, 70, 90, 110, 130, 148, 165, 180};
            for (float d : degrees) {
                const float x = axle + radius * std::cos(d * pi / 180);
                // Where two arches meet, the lower one ends at the point that they share.
                float end = x;
                for (std::size_t k = 0; k < plan.wheels.x.size(); k++)
                    if (k != i && std::abs(x - plan.wheels.x[k]) < ArchRadius(k)) end = (axle + plan.wheels.x[k]) / 2;
                fixed.push_back(end);
            }
        }
    for (const CarPlan::Pit& pit : plan.pit) fixed.insert(fixed.end(), {pit.from, pit.to});
    for (const CarPlan::Zone& zone : plan.zones) fixed.insert(fixed.end(), {zone.from, zone.to});
    if (detail == Detail::Hand)
        for (Vec2 door : plan.doors) fixed.insert(fixed.end(), {door.x, door.y});
    for (Vec2 point : plan.line) {
        const auto isNear = [&](float x) { return std::abs(x - point.x) < 3.4f; };
        if (std::none_of(fixed.begin(), fixed.end(), isNear)) fixed.push_back(point.x);
    }
    std::sort(fixed.begin(), fixed.end());

    const auto inArch = [&](float x) {
        for (std::size_t i = 0; i < plan.wheels.x.size(); i++)
            if (hasArches && std::abs(x - plan.wheels.x[i]) < ArchRadius(i)) return true;
        return false;
    };
    std::vector<float> all;
    for (float x : fixed) {
        if (all.empty()) {
            all.push_back(x);
            continue;
        }
        const float from = all.back();
        if (x - from < 0.02f) continue;
        if (detail == Detail::Hand || !inArch((from + x) / 2)) Divide(from, x, all);
        all.push_back(x);
    }

    std::vector<Section> sections;
    for (float x : all) {
        const bool before = inArch(x - 0.05f), after = inArch(x + 0.05f);
        sections.push_back(MakeSection(x, before));
        if (before != after) sections.push_back(MakeSection(x, after));
    }
    return sections;
}

/// Adds places between two others wherever the body bends.
void CarBuilder::Divide(float from, float to, std::vector<float>& out) const {
    constexpr float widest = 8;
    if (to - from <= widest || IsStraight(from, to)) return;
    const float middle = (from + to) / 2;
    Divide(from, middle, out);
    out.push_back(middle);
    Divide(middle, to, out);
}

/// Whether the body between two places is what straight lines would make of it.
bool CarBuilder::IsStraight(float from, float to) const {
    const float tolerance = detail == Detail::Hand ? 0.1f : detail == Detail::Near ? 0.35f : 0.7f;
    const Section a = MakeSection(from, false), b = MakeSection(to, false);
    for (float share : {0.25f, 0.5f, 0.75f}) {
        const Section between = MakeSection(Lerp(from, to, share), false);
        for (std::size_t i = 1; i < a.points.size(); i++)
            if (glm::distance(between.points[i], glm::mix(a.points[i], b.points[i], share)) > tolerance) return false;
    }
    return true;
}

CarBuilder::Section CarBuilder::MakeSection(float x, bool inArch) const {
    Section section{x, inArch, {}};
    const float width = HalfWidth(x), flare = Flare(x), top = Shoulder(x), sill = Sill(x);
    const float arch = ArchTop(x), bottom = inArch ? arch : sill;
    const float shoulder = top - std::min(plan.bevel, 0.4f * (top - sill));  // noses can be thinner than the bevel
    float waist = sill + plan.waist * (top - sill);
    if (arch > 0) waist = std::max(waist, arch + 0.35f * (shoulder - arch));
    waist = std::min(waist, shoulder - 0.2f);

    const float edge = DeckEdge(x);
    section.points = {{x, bottom + (inArch ? 0.3f : 0), WellDepth(x)},
                      {x, bottom, width - plan.tuck + flare},
                      {x, waist, width + flare},
                      {x, shoulder, width - plan.lean + 0.7f * flare},
                      {x, top, edge}};
    for (float column : columns) {
        const float z = std::min(column, edge);
        const float inwards = std::min(1.0f, (edge - z) / (edge / 3));
        float y = top + (Line(x) - top) * inwards;
        if (z < edge) y += plan.crown * (1 - Square(z / width));
        section.points.push_back({x, y, z});
    }

    if (std::abs(x) > plan.length / 2 - 0.01f) {
        // The ends are drawn in, so that they look round.
        const float in = std::min(plan.end, 0.8f * (top - bottom));
        const float low = bottom + 0.45f * in, high = top - 0.4f * in;
        const float narrowest = std::max(edge - 0.75f * plan.end, 0.1f);
        for (std::size_t i = 0; i < section.points.size(); i++) {
            Vec3& p = section.points[i];
            p.y = low + (p.y - bottom) / (top - bottom) * (high - low);
            p.z = i < 4 ? std::max(p.z - 0.75f * plan.end, narrowest) : std::min(p.z, narrowest);
        }
    }
    return section;
}

Coat CarBuilder::StripCoat(const Section& a, const Section& b, std::size_t strip) const {
    const Vec3 middle = (a.points[strip] + b.points[std::min(strip + 1, b.points.size() - 1)]) / 2.0f;
    const bool onTop = strip > 3;
    if (strip == 0) return plan.dark;
    for (const CarPlan::Zone& zone : plan.zones)
        if (zone.top == onTop && (onTop || strip < 3) && middle.x > zone.from && middle.x < zone.to) return zone.coat;
    if (onTop) {
        const float from = strip == 4 ? 1e3f : columns[strip - 5];
        const float to = strip - 4 < columns.size() ? columns[strip - 4] : 0;
        for (const CarPlan::Stripe& stripe : plan.stripes)
            if ((from + to) / 2 > stripe.from && (from + to) / 2 < stripe.to) return stripe.coat;
        return plan.deck;
    }
    return strip == 1 ? plan.lower : strip == 2 ? plan.upper : plan.edge;
}

/// Whether a stretch of the deck can't be seen: it lies under the cabin, or the pit is there instead. `a` and `b` are
/// its outer corners.
bool CarBuilder::IsLeftOut(Vec3 a, Vec3 b, float innerZ) const {
    const float x = (a.x + b.x) / 2, z = (a.z + innerZ) / 2;
    for (const CarPlan::Pit& pit : plan.pit)
        if (x > pit.from && x < pit.to && z < pit.width) return true;
    const auto isUnderCabin = [&](Vec3 p) {
        const float bend = cabin.bow * Square(p.z / cabin.width);
        const float corner = std::max(0.0f, p.z - (cabin.width - cabin.round));
        return p.z < cabin.width + 0.05f && p.x < cabin.footFront - bend - corner &&
               p.x > cabin.footRear + bend + corner;
    };
    return !plan.cabin.empty() && isUnderCabin(a) && isUnderCabin(b);
}

void CarBuilder::Body() {
    for (const CarPlan::Stripe& stripe : plan.stripes)
        for (float z : {stripe.from, stripe.to})
            if (z > 0) columns.push_back(z);
    for (const CarPlan::Pit& pit : plan.pit) columns.push_back(pit.width);
    std::sort(columns.rbegin(), columns.rend());

    const std::vector<Section> sections = Sections();
    const std::size_t last = 4 + columns.size();
    std::vector<Vec3> arch;  // the inner edge of the one that is being built
    float archDepth = 0;
    for (std::size_t s = 0; s + 1 < sections.size(); s++) {
        const Section &a = sections[s], &b = sections[s + 1];
        const bool isEdge = a.x == b.x, inArch = isEdge || a.inArch;
        for (std::size_t i = inArch ? 0 : 1; i < last; i++)
            if (i < 4 || !IsLeftOut(a.points[i], b.points[i], a.points[i + 1].z))
                faces.Quad(a.points[i], b.points[i], b.points[i + 1], a.points[i + 1], StripCoat(a, b, i));
        if (isEdge && b.inArch) {
            arch = {Vec3(b.x, Sill(b.x), 0)};
            archDepth = 0;
        }
        if (b.inArch) {
            arch.push_back(b.points[0]);
            archDepth = std::max(archDepth, b.points[0].z);
        } else if (isEdge) {  // the wall behind the wheel
            arch.push_back({a.x, Sill(a.x), 0});
            for (Vec3& p : arch) p.z = archDepth;
            faces.Fan(std::vector<Vec3>(arch.rbegin(), arch.rend()), plan.dark);
        }
    }
    faces.Mirror(0);
    for (std::size_t s = 0; s + 1 < sections.size(); s++) {
        const Section &a = sections[s], &b = sections[s + 1];
        const Vec3 p = a.points[last], q = b.points[last];
        if (!IsLeftOut(p, q, 0)) faces.Quad(p, q, Mirrored(q), Mirrored(p), StripCoat(a, b, last));
        if (detail == Detail::Hand && a.x != b.x) {  // what one sees when it is turned over
            const auto below = [&](const Section& c) {
                return Vec3(c.x, a.inArch ? Sill(c.x) : c.points[1].y, c.points[a.inArch ? 0 : 1].z);
            };
            faces.Quad(Mirrored(below(a)), Mirrored(below(b)), below(b), below(a), plan.dark);
        }
    }
    CloseEnd(sections.front(), false);
    CloseEnd(sections.back(), true);

    Pit(sections);
    const std::size_t extras = faces.Size();
    if (detail == Detail::Hand) Seams(sections);
    faces.Mirror(extras);
}

void CarBuilder::CloseEnd(const Section& section, bool nose) {
    const auto& p = section.points;
    for (std::size_t i = 1; i < 4; i++) {
        const Coat& coat = i == 1 ? plan.lower : i == 2 ? plan.upper : plan.edge;
        if (nose) faces.Quad(p[i], Mirrored(p[i]), Mirrored(p[i + 1]), p[i + 1], coat);
        else faces.Quad(Mirrored(p[i]), p[i], p[i + 1], Mirrored(p[i + 1]), coat);
    }
    std::vector<Vec3> top(p.begin() + 4, p.end());
    for (std::size_t i = p.size(); i-- > 4;) top.push_back(Mirrored(p[i]));
    if (nose) std::reverse(top.begin(), top.end());
    faces.Fan(top, plan.edge);
}

/// A hole in the deck with upright walls: cockpit, load bed, bathtub.
void CarBuilder::Pit(const std::vector<Section>& sections) {
    for (const CarPlan::Pit& pit : plan.pit) {
        faces.BeginPart();
        const float floor = Line((pit.from + pit.to) / 2) - pit.depth;
        const std::size_t rim = 5 + std::size_t(std::find(columns.begin(), columns.end(), pit.width) - columns.begin());
        const std::size_t first = faces.Size();
        std::vector<Vec3> side, ends[2];
        for (const Section& section : sections) {
            if (section.x < pit.from - 0.01f || section.x > pit.to + 0.01f) continue;
            if (side.empty() || side.back().x < section.x) side.push_back(section.points[rim]);
            std::vector<Vec3>& end = ends[std::abs(section.x - pit.to) < 0.01f];
            if (std::abs(section.x - pit.from) < 0.01f || std::abs(section.x - pit.to) < 0.01f)
                end.assign(section.points.begin() + std::ptrdiff_t(rim), section.points.end());
        }
        const auto down = [&](Vec3 p) { return Vec3(p.x, floor, p.z); };
        const Vec3 rear = side.front(), front = side.back();
        side.insert(side.begin(), down(rear));
        side.push_back(down(front));
        faces.Fan(side, plan.inside);

        // Where the bed is deeper than a wheel is high, the wheel gets a box.
        for (std::size_t i = 0; i < plan.wheels.x.size(); i++) {
            const float axle = plan.wheels.x[i], radius = plan.wheels.radius[i], top = 2 * radius + 0.4f;
            const float inner = WheelCenter(i).z - plan.wheels.width[i] / 2 - 0.3f;
            if (plan.wheels.open || axle < pit.from || axle > pit.to || inner > pit.width || top < floor) continue;
            AddBox(faces, {axle, (floor + top) / 2, (inner + pit.width) / 2},
                   {radius * 1.9f, top - floor, pit.width - inner}, 0.8f, 0, plan.inside, {});
        }
        faces.Mirror(first);

        for (bool isFront : {false, true}) {
            std::vector<Vec3> wall{down(ends[isFront].front())};
            for (Vec3 p : ends[isFront]) wall.push_back(p);
            for (std::size_t i = ends[isFront].size(); i-- > 0;) wall.push_back(Mirrored(ends[isFront][i]));
            wall.push_back(down(wall.back()));
            if (!isFront) std::reverse(wall.begin(), wall.end());
            faces.Fan(wall, plan.inside);
        }
        faces.Quad(down(rear), down(front), Mirrored(down(front)), Mirrored(down(rear)), plan.inside);
    }
}

/// Dark lines round the doors, and their handles.
void CarBuilder::Seams(const std::vector<Section>& sections) {
    constexpr float half = 0.28f, above = 0.15f;
    /// The skin at a height, half a hair's breadth in front of it.
    const auto skin = [&](const Section& s, float y) {
        std::size_t i = 1;
        while (i < 3 && s.points[i + 1].y < y) i++;
        const Vec3 a = s.points[i], b = s.points[i + 1];
        return Vec3(s.x, y, Lerp(a.z, b.z, (y - a.y) / std::max(b.y - a.y, 1e-3f)) + above);
    };
    for (Vec2 door : plan.doors) {
        std::vector<Vec3> foot;
        for (const Section& s : sections) {
            if (s.x < door.x - 0.03f || s.x > door.y + 0.03f || s.inArch) continue;
            const float low = s.points[1].y + 1.6f;
            foot.push_back(skin(s, low));
            if (std::abs(s.x - door.x) > 0.03f && std::abs(s.x - door.y) > 0.03f) continue;
            faces.BeginPart();
            const Vec3 aside(half, 0, 0);
            std::vector<Vec3> upright{foot.back(), s.points[2] + Vec3(0, 0, above), s.points[3] + Vec3(0, 0, above),
                                      s.points[4] + Vec3(0, above, 0)};
            for (std::size_t i = 0; i + 1 < upright.size(); i++)
                faces.Quad(upright[i] - aside, upright[i] + aside, upright[i + 1] + aside, upright[i + 1] - aside,
                           plan.seam);
        }
        faces.BeginPart();
        for (std::size_t i = 0; i + 1 < foot.size(); i++)
            faces.Quad(foot[i] - Vec3(0, half, 0), foot[i + 1] - Vec3(0, half, 0), foot[i + 1] + Vec3(0, half, 0),
                       foot[i] + Vec3(0, half, 0), plan.seam);
        const float handle = door.x + 5.5f, y = Shoulder(handle) - plan.bevel - 2.4f;
        const auto isCovered = [&](const CarDecal& d) {
            return !d.onTop && std::abs(d.at.x - handle) < d.size * 0.7f && std::abs(d.at.y - y) < d.size * 0.6f;
        };
        if (std::any_of(plan.decals.begin(), plan.decals.end(), isCovered)) continue;
        AddBox(faces, {handle, y, HalfWidth(handle) - plan.lean / 2 + 0.3f}, {5.4f, 1.1f, 1.4f}, 0.3f, 0, plan.bright,
               RoundParts());
    }
}

void CarBuilder::Cabin() {
    if (plan.cabin.empty()) return;
    faces.BeginPart();
    const std::size_t first = faces.Size();

    // Half a loop seen from above, from the middle of the windscreen over the right side to that of the rear window.
    enum Kind { Front, Post, Side, Rear };
    std::vector<Kind> kinds{Front, Post, Post};  // of the stretch that begins at a point
    std::vector<float> shares;
    for (Vec2 window : cabin.windows) {
        if (window.x > 0) {
            shares.push_back(window.x);
            kinds.push_back(Post);
        }
        shares.push_back(window.y);
        kinds.push_back(Side);
    }
    if (!shares.empty() && shares.back() >= 1) shares.pop_back();
    else kinds.push_back(Post);
    kinds.insert(kinds.end(), {Post, Post, Rear});
    const auto loop = [&](float rear, float front, float width) {
        // A short roof leaves less room for corners.
        const float room = std::min(1.0f, 0.4f * (front - rear) / (cabin.bow + cabin.round));
        const float screen = std::max(0.2f, width - cabin.round - cabin.post),
                    corner = std::max(0.3f, width - cabin.round);
        const auto bend = [&](float z) { return room * cabin.bow * Square(z / width); };
        std::vector<Vec2> points{{front, 0}, {front - bend(screen), screen}, {front - bend(corner), corner}};
        const float aside = room * (cabin.bow + 0.6f * cabin.round), sideFront = front - aside, sideRear = rear + aside;
        points.push_back({sideFront, width});
        for (float share : shares) points.push_back({Lerp(sideFront, sideRear, share), width});
        points.insert(points.end(),
                      {{sideRear, width}, {rear + bend(corner), corner}, {rear + bend(screen), screen}, {rear, 0}});
        return points;
    };
    const std::vector<Vec2> foot = loop(cabin.footRear, cabin.footFront, cabin.width);
    const std::vector<Vec2> roof = loop(cabin.roofRear.x, cabin.roofFront.x, cabin.top);
    const float in = std::min(cabin.bevel, (cabin.roofFront.x - cabin.roofRear.x) / 5);
    const std::vector<Vec2> lid = loop(cabin.roofRear.x + in, cabin.roofFront.x - in, cabin.top - cabin.bevel);

    std::vector<Vec3> rings[4];
    for (std::size_t i = 0; i < foot.size(); i++) {
        const float y = Line(foot[i].x);
        const float over = (roof[i].x - cabin.roofRear.x) / (cabin.roofFront.x - cabin.roofRear.x);
        const float top = cabin.roofRear.y + (cabin.roofFront.y - cabin.roofRear.y) * over;
        const auto between = [&](float share) {
            const Vec2 p = foot[i] + (roof[i] - foot[i]) * share;
            return Vec3(p.x, y + (top - y) * share, p.y);
        };
        // The foot stands inside the body, even where the walls overhang it.
        constexpr float depth = 2.5f;
        const float bodyWidth = DeckEdge(foot[i].x) + plan.bevel * std::min(1.0f, depth / plan.bevel) - 0.4f;
        rings[0].push_back({foot[i].x, y - depth, std::min(foot[i].y, bodyWidth)});
        rings[1].push_back(between(cabin.belt / (top - y)));
        rings[2].push_back(between(1 - cabin.edge / (top - y)));
        rings[3].push_back({lid[i].x, top, lid[i].y});
    }

    // The stripes run on over the roof: their edges are further points between the middle and the end of a screen.
    const std::size_t last = foot.size() - 1;
    std::vector<float> marks{0};
    for (const CarPlan::Stripe& stripe : plan.stripes)
        for (float z : {stripe.from, stripe.to})
            if (z > 0.1f && z < rings[3][1].z - 0.1f) marks.push_back(z);
    std::sort(marks.begin(), marks.end());
    const auto marked = [&](const std::vector<Vec3>& ring, std::size_t middle, std::size_t side) {
        std::vector<Vec3> points;
        for (float z : marks) points.push_back(ring[middle] + (ring[side] - ring[middle]) * (z / ring[side].z));
        points.push_back(ring[side]);
        return points;
    };
    const auto stripeCoat = [&](std::size_t mark) {
        const float middle = (marks[mark] + (mark + 1 < marks.size() ? marks[mark + 1] : rings[3][1].z)) / 2;
        for (const CarPlan::Stripe& stripe : plan.stripes)
            if (middle > stripe.from && middle < stripe.to) return stripe.coat;
        return cabin.roof;
    };

    for (std::size_t i = 0; i < last; i++) {
        const bool isScreen = kinds[i] == Front || kinds[i] == Rear;
        const bool isGlass =
            (kinds[i] == Side) || (kinds[i] == Front && cabin.glassFront) || (kinds[i] == Rear && cabin.glassRear);
        const Coat& coat = isGlass ? plan.glass : cabin.posts;
        faces.Quad(rings[0][i], rings[1][i], rings[1][i + 1], rings[0][i + 1], cabin.beltCoat);
        if (!isScreen) {
            faces.Quad(rings[1][i], rings[2][i], rings[2][i + 1], rings[1][i + 1], coat);
            faces.Quad(rings[2][i], rings[3][i], rings[3][i + 1], rings[2][i + 1], cabin.roof);
            continue;
        }
        const bool front = i == 0;
        const std::size_t middle = front ? 0 : last, side = front ? 1 : last - 1;
        std::vector<Vec3> low = marked(rings[2], middle, side), high = marked(rings[3], middle, side);
        std::vector<Vec3> pane{rings[1][side], rings[1][middle]};
        pane.insert(pane.end(), low.begin(), low.end());
        if (!front) std::reverse(pane.begin(), pane.end());
        if (!front) std::rotate(pane.begin(), pane.end() - 1, pane.end());
        faces.Fan(pane, coat);
        for (std::size_t k = 0; k + 1 < low.size(); k++) {
            if (front) faces.Quad(low[k], high[k], high[k + 1], low[k + 1], stripeCoat(k));
            else faces.Quad(low[k + 1], high[k + 1], high[k], low[k], stripeCoat(k));
        }
    }

    const std::vector<Vec3> front = marked(rings[3], 0, 1), rear = marked(rings[3], last, last - 1);
    for (std::size_t k = 0; k + 1 < front.size(); k++)
        faces.Quad(front[k], rear[k], rear[k + 1], front[k + 1], stripeCoat(k));
    std::vector<Vec3> side{rings[3][1]};
    for (std::size_t i = last - 1; i >= 2; i--) side.push_back(rings[3][i]);
    faces.Fan(side, cabin.roof);

    if (detail == Detail::Hand)
        for (Vec3 at : plan.mirror) AddBox(faces, at, {2.6f, 3.4f, 4.4f}, 0.6f, 0, plan.trim, RoundParts());
    faces.Mirror(first);
}

/// One coordinate of a part counts outwards from whatever stands there.
Vec3 CarBuilder::PlaceOf(const CarPart& part) const {
    constexpr float away = 300;
    Vec3 at = part.at;
    const bool isAtEnd = part.place == CarPart::Front || part.place == CarPart::Back;
    const auto reach = [&](Vec3 from, Vec3 direction, float otherwise) {
        const auto hit = faces.Cast(from, direction, isAtEnd ? bodyEnd : surface);
        return hit ? away - hit->distance : otherwise;
    };
    switch (part.place) {
        case CarPart::Free:
            break;
        case CarPart::Front:
        case CarPart::Back: {
            // Bumpers sit lower than the tip of the nose and would vanish beneath it.
            const float way = part.place == CarPart::Front ? 1.0f : -1.0f;
            float surfaceX = -away;
            for (float higher : {0.0f, 1.5f, 3.0f})
                surfaceX = std::max(surfaceX, reach({way * away, at.y + higher, at.z}, {-way, 0, 0}, -away));
            if (surfaceX == -away) surfaceX = plan.length / 2;
            at.x = way * (surfaceX + at.x);
            break;
        }
        case CarPart::Side:
            at.z += reach({at.x, at.y, away}, {0, 0, -1}, plan.width / 2) - 1;
            break;
        case CarPart::Top:
            at.y += reach({at.x, away, at.z}, {0, -1, 0}, Line(at.x));
            break;
    }
    return at;
}

void CarBuilder::Build(const CarPart& part, Vec3 at) {
    const float* n = part.sizes;
    const Fineness fineness = RoundParts();
    switch (part.kind) {
        case CarPart::Box:
            AddBox(faces, at, {n[0], n[1], n[2]}, n[3], n[4], part.coat, fineness);
            break;
        case CarPart::Cylinder:
        case CarPart::Cone:
            AddCylinder(faces, at, part.axis, n[1], n[0], n[2], part.coat, fineness);
            break;
        case CarPart::Lamp:
            AddLamp(faces, at, part.axis, n[0], n[1], part.coat, plan.ring, fineness);
            break;
        case CarPart::Ball:
            AddBall(faces, at, {n[0], n[1], n[2]}, part.coat, fineness);
            break;
        case CarPart::Fin:
            AddFin(faces, at, n[0], n[1], n[2], n[3], n[4], part.coat, fineness);
            break;
        case CarPart::Guard:
            AddGuard(faces, at, n[0], n[1], n[2], n[3], part.coat, fineness);
            break;
    }
}

void CarBuilder::Parts() {
    const auto add = [&](const CarPart& part) {
        const std::size_t first = faces.Size();
        Build(part, PlaceOf(part));
        if (detail == Detail::Far) {
            const bool isRound = part.kind == CarPart::Cylinder || part.kind == CarPart::Cone ||
                                 part.kind == CarPart::Lamp || part.kind == CarPart::Ball;
            const Vec3 size = faces.SizeSince(first);
            const float longest = std::max({size.x, size.y, size.z}), least = std::min({size.x, size.y, size.z});
            const bool isSmall = longest < 17 && size.x * size.y * size.z < 70 * least;
            if (isSmall || (isRound && part.sizes[0] < 3.3f)) return faces.Remove(first);
        }
        if (part.at.z > 0) faces.Mirror(first);
    };
    bodyEnd = faces.Size();
    // Others may stand on the free ones: a sign on a cargo box, a beacon on its roof.
    for (const CarPart& part : plan.parts)
        if (part.place == CarPart::Free) add(part);
    surface = faces.Size();
    for (const CarPart& part : plan.parts)
        if (part.place != CarPart::Free) add(part);
    for (const CarDecal& decal : plan.decals) Decal(decal);
}

/// A decal is flat: it follows the slope of what is below, and is raised until nothing pierces it.
void CarBuilder::Decal(const CarDecal& decal) {
    constexpr float away = 300;
    const Vec3 in = decal.onTop ? Vec3(0, -1, 0) : Vec3(0, 0, -1);
    // Read from the car's right side, or from behind it with the nose up.
    const Vec3 across = decal.onTop ? Vec3(0, 0, 1) : Vec3(1, 0, 0), up = decal.onTop ? Vec3(1, 0, 0) : Vec3(0, 1, 0);
    const Vec3 middle = decal.onTop ? Vec3(decal.at.x, 0, 0) : Vec3(decal.at, 0);
    // Where the surface is, up to one reach aside and one above.
    const Vec2 reach = DecalReach(decal.kind) * decal.size * 0.9f;
    std::vector<Vec3> hits;
    constexpr int rows = 7, columns = 3;
    for (int row = 0; row < rows; row++)
        for (int column = 0; column < columns; column++) {
            const Vec2 aside = Vec2(float(column) - 1, float(row) / 3 - 1) * reach;
            const Vec3 from = middle + across * aside.x + up * aside.y - in * away;
            const auto hit = faces.Cast(from, in, surface);
            if (!hit) return;  // it doesn't fit here
            hits.push_back(from + in * hit->distance);
        }
    const Vec3 center = hits[3 * columns + 1];
    DecalPlace place;
    place.right = glm::normalize(hits[3 * columns + 2] - hits[3 * columns]);
    place.up = hits[6 * columns + 1] - hits[1];
    place.up = glm::normalize(place.up - place.right * glm::dot(place.up, place.right));
    place.out = glm::cross(place.right, place.up);
    float raise = 0;
    for (Vec3 hit : hits) raise = std::max(raise, glm::dot(hit - center, place.out));
    place.middle = center + place.out * (raise + 0.2f);

    const std::size_t first = faces.Size();
    AddDecal(faces, decal, place);
    if (!decal.onTop) faces.Mirror(first);
    if (decal.digits.empty() || detail == Detail::Far) return;
    AddDigits(faces, decal, place);
    if (decal.onTop) return;
    // Numbers read forwards on both sides.
    for (Vec3* v : {&place.middle, &place.right, &place.up, &place.out}) *v = Mirrored(*v);
    place.right = -place.right;
    AddDigits(faces, decal, place);
}

Vec3 CarBuilder::WheelCenter(std::size_t axle) const {
    const auto& wheels = plan.wheels;
    const float x = wheels.x[axle];
    float outside = wheels.open ? wheels.track / 2 : HalfWidth(x) + Flare(x) - 0.4f;
    if (!wheels.open && detail == Detail::Far) outside += 1.4f;  // there are no arches
    return {x, wheels.radius[axle], outside - wheels.width[axle] / 2};
}

void CarBuilder::Wheel(std::size_t axle, Vec3 center, bool closed) {
    const int sides = detail == Detail::Far ? 8 : detail == Detail::Near ? 10 : 20;
    AddWheel(faces, center, plan.wheels.radius[axle], plan.wheels.width[axle], plan, {sides, closed});
}

void CarBuilder::Wheels() {
    const std::size_t first = faces.Size();
    for (std::size_t i = 0; i < plan.wheels.x.size(); i++)
        Wheel(i, WheelCenter(i), plan.wheels.open || detail != Detail::Far);
    faces.Mirror(first);
}

/// Open wheels hang on a rod that one can see.
void CarBuilder::Axles() {
    if (!plan.wheels.open || detail == Detail::Far) return;
    for (std::size_t i = 0; i < plan.wheels.x.size(); i++) {
        const Vec3 wheel = WheelCenter(i);
        AddCylinder(faces, {wheel.x, wheel.y, 0}, 2, 2 * wheel.z, 1, 1, plan.steel, {6});
    }
}

}  // namespace

Mesh BuildCar(const CarPlan& plan, Detail detail) {
    CarBuilder builder(plan, detail);
    builder.Body();
    builder.Cabin();
    builder.Parts();
    builder.Axles();
    builder.Wheels();
    return builder.Faces().ToMesh(builder.Faces().Height());
}

Mesh BuildCarBody(const CarPlan& plan, Detail detail) {
    CarBuilder builder(plan, detail);
    builder.Body();
    builder.Cabin();
    builder.Parts();
    builder.Axles();
    return builder.Faces().ToMesh(builder.Faces().Height());
}

std::vector<CarWheel> CarWheels(const CarPlan& plan) {
    std::vector<CarWheel> wheels;
    const CarBuilder builder(plan, Detail::Near);
    for (std::size_t i = 0; i < plan.wheels.x.size(); i++)
        for (bool left : {false, true}) {
            Vec3 center = builder.WheelCenter(i) * 0.001f;
            if (!left) center.z = -center.z;
            wheels.push_back({int(i), left, center, plan.wheels.radius[i] * 0.001f});
        }
    return wheels;
}

Mesh BuildCarWheel(const CarPlan& plan, int axle, Detail detail) {
    CarBuilder builder(plan, detail);
    builder.Wheel(std::size_t(axle), {0, 0, 0}, true);
    return builder.Faces().ToMesh(0);
}

}  // namespace collection
