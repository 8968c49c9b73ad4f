#include "cars/CarBuilder.h"

#include "cars/CarOutline.h"
#include "cars/decalShapes.h"
#include "cars/partShapes.h"

#include <algorithm>
#include <cmath>

namespace cars {

using namespace engine;

namespace {

constexpr float samePlace = 0.02f;  // nearer to each other, two cuts are one

class CarBuilder {
public:
    CarBuilder(const CarPlan& plan, Detail detail)
        : plan(plan), detail(detail), outline(plan, !plan.wheels.open && detail != Detail::Far) {}

    void Body();
    void Cabin() { AddCabin(faces, plan, outline, RoundParts()); }
    void Parts();
    void Axles();
    void Wheels();
    void Wheel(std::size_t axle, Vec3 center, bool closed);
    Vec3 WheelCenter(std::size_t axle) const;
    const FaceBuilder& Faces() const { return faces; }

private:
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
    const CarOutline outline;
    std::vector<float> columns;  // z of the edges of stripes and pit, from outside to the middle
    FaceBuilder faces;
    std::size_t bodyEnd = 0;  // the faces before it are those of body and cabin,
    std::size_t surface = 0;  // and before this one those of all that others can stand on
};

std::vector<CarBuilder::Section> CarBuilder::Sections() const {
    const float half = plan.length / 2;
    std::vector<float> fixed{-half, -half + plan.end, half - plan.end, half};
    if (outline.hasArches)
        for (std::size_t i = 0; i < plan.wheels.x.size(); i++) {
            const float axle = plan.wheels.x[i], radius = outline.ArchRadius(i);
            std::vector<float> degrees{0, 42, 90, 138, 180};
            if (detail == Detail::Hand) degrees = {0, 15, 32, 50, 70, 90, 110, 130, 148, 165, 180};
            for (float d : degrees) {
                const float x = axle + radius * std::cos(d * pi / 180);
                // Where two arches meet, the lower one ends at the point that they share.
                float end = x;
                for (std::size_t k = 0; k < plan.wheels.x.size(); k++)
                    if (k != i && std::abs(x - plan.wheels.x[k]) < outline.ArchRadius(k))
                        end = (axle + plan.wheels.x[k]) / 2;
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

    std::vector<float> all;
    for (float x : fixed) {
        if (all.empty()) {
            all.push_back(x);
            continue;
        }
        const float from = all.back();
        if (x - from < samePlace) continue;
        if (detail == Detail::Hand || !outline.IsInArch((from + x) / 2)) Divide(from, x, all);
        all.push_back(x);
    }

    std::vector<Section> sections;
    for (float x : all) {
        const bool before = outline.IsInArch(x - 0.05f), after = outline.IsInArch(x + 0.05f);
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
    const float width = outline.HalfWidth(x), flare = outline.Flare(x), top = outline.Shoulder(x),
                sill = outline.Sill(x);
    const float arch = outline.ArchTop(x), bottom = inArch ? arch : sill;
    const float shoulder = top - std::min(plan.bevel, 0.4f * (top - sill));  // noses can be thinner than the bevel
    float waist = sill + plan.waist * (top - sill);
    if (arch > 0) waist = std::max(waist, arch + 0.35f * (shoulder - arch));
    waist = std::min(waist, shoulder - 0.2f);

    const float edge = outline.DeckEdge(x);
    section.points = {{x, bottom + (inArch ? 0.3f : 0), outline.WellDepth(x)},
                      {x, bottom, width - plan.tuck + flare},
                      {x, waist, width + flare},
                      {x, shoulder, width - plan.lean + 0.7f * flare},
                      {x, top, edge}};
    for (float column : columns) {
        const float z = std::min(column, edge);
        const float inwards = std::min(1.0f, (edge - z) / (edge / 3));
        float y = top + (outline.Line(x) - top) * inwards;
        if (z < edge) y += plan.crown * (1 - (z / width) * (z / width));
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
    return outline.IsUnderCabin(a) && outline.IsUnderCabin(b);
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
            arch = {Vec3(b.x, outline.Sill(b.x), 0)};
            archDepth = 0;
        }
        if (b.inArch) {
            arch.push_back(b.points[0]);
            archDepth = std::max(archDepth, b.points[0].z);
        } else if (isEdge) {  // the wall behind the wheel
            arch.push_back({a.x, outline.Sill(a.x), 0});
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
                return Vec3(c.x, a.inArch ? outline.Sill(c.x) : c.points[1].y, c.points[a.inArch ? 0 : 1].z);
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
        const float floor = outline.Line((pit.from + pit.to) / 2) - pit.depth;
        const std::size_t rim = 5 + std::size_t(std::find(columns.begin(), columns.end(), pit.width) - columns.begin());
        const std::size_t first = faces.Size();
        std::vector<Vec3> side, ends[2];
        for (const Section& section : sections) {
            if (section.x < pit.from - samePlace || section.x > pit.to + samePlace) continue;
            if (side.empty() || side.back().x < section.x) side.push_back(section.points[rim]);
            for (bool isFront : {false, true})
                if (std::abs(section.x - (isFront ? pit.to : pit.from)) < samePlace)
                    ends[isFront].assign(section.points.begin() + std::ptrdiff_t(rim), section.points.end());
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
            if (s.x < door.x - samePlace || s.x > door.y + samePlace || s.inArch) continue;
            const float low = s.points[1].y + 1.6f;
            foot.push_back(skin(s, low));
            if (std::abs(s.x - door.x) > samePlace && std::abs(s.x - door.y) > samePlace) continue;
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
        const float handle = door.x + 5.5f, y = outline.Shoulder(handle) - plan.bevel - 2.4f;
        const auto isCovered = [&](const CarDecal& d) {
            return !d.onTop && std::abs(d.at.x - handle) < d.size * 0.7f && std::abs(d.at.y - y) < d.size * 0.6f;
        };
        if (std::any_of(plan.decals.begin(), plan.decals.end(), isCovered)) continue;
        AddBox(faces, {handle, y, outline.HalfWidth(handle) - plan.lean / 2 + 0.3f}, {5.4f, 1.1f, 1.4f}, 0.3f, 0,
               plan.bright, RoundParts());
    }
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
            at.y += reach({at.x, away, at.z}, {0, -1, 0}, outline.Line(at.x));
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
    float outside = wheels.open ? wheels.track[axle] / 2 : outline.HalfWidth(x) + outline.Flare(x) - 0.4f;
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

Mesh BuildCar(const CarPlan& plan, Detail detail, const PaintedPart& paint) {
    CarBuilder builder(plan, detail);
    builder.Body();
    builder.Cabin();
    builder.Parts();
    builder.Axles();
    builder.Wheels();
    return builder.Faces().ToMesh(builder.Faces().Height(), paint);
}

Mesh BuildCarBody(const CarPlan& plan, Detail detail, const PaintedPart& paint) {
    CarBuilder builder(plan, detail);
    builder.Body();
    builder.Cabin();
    builder.Parts();
    builder.Axles();
    return builder.Faces().ToMesh(builder.Faces().Height(), paint);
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
    return builder.Faces().ToMesh();
}

}  // namespace cars
