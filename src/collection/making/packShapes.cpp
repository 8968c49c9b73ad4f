// The names under which packs are found as shapes:
//
//     pack:303             a car on its hanging card: from afar and on the wall a picture, before the eyes the real car
//     blister:303          the same without the car, which can be put in
//     card:303             the card alone
//     carbox:Basic         the box of a series
//     box:mega             box:carton           box:carton_open
//     box:carton_walls     the open one without its flaps; a flap stands upright on its hinge
//     box:carton_flap      a long one               box:carton_short_flap
//
// All stand on y = 0 with their front to +z; the card lies in the plane z = 0.

#include "collection/making/packShapes.h"

#include "cars/FaceBuilder.h"
#include "cars/partShapes.h"
#include "collection/CarLook.h"
#include "collection/making/packPrints.h"
#include "engine/graphics/MeshBuilder.h"

#include <cmath>
#include <string>

namespace collection {
namespace {

using namespace cars;
using namespace engine;

constexpr float millimetre = 0.001f;
const Color cardboard = Color::Hex(0xEADCC4), kraft = Color::Hex(0xD8AE7C), paleKraft = Color::Hex(0xEDC391),
            darkKraft = Color::Hex(0xB98B5A);

/// A flat sheet in mm, seen from the front; the print covers 160 x 228.
void AddSheet(Mesh& mesh, const std::string& slot, const std::vector<Vec2>& outline, Rect print, const Finish& finish,
              bool fromBehind = false) {
    const auto base = std::uint32_t(mesh.vertices.size()), first = std::uint32_t(mesh.indices.size());
    for (Vec2 p : outline) {
        Vertex v;
        v.position = Vec3(p.x, p.y, fromBehind ? -0.2f : 0) * millimetre;
        v.normal = {0, 0, fromBehind ? -1 : 1};
        // Who looks at the front sees +x to the left.
        v.uv = {print.x + print.width * (0.5f - p.x / cardSize.x), print.y + print.height * (1 - p.y / cardSize.y)};
        if (fromBehind) v.color = cardboard;
        v.finish = finish;
        mesh.vertices.push_back(v);
    }
    for (std::uint32_t i = 2; i < outline.size(); i++) {
        const std::uint32_t a = base + i - 1, b = base + i;
        mesh.indices.insert(mesh.indices.end(), {base, fromBehind ? a : b, fromBehind ? b : a});
    }
    mesh.parts.push_back({slot, first, std::uint32_t(mesh.indices.size()) - first});
}

/// Round the card from its middle, beginning at the foot on the viewer's left.
std::vector<Vec2> CardOutline(const Series& series, int cornerPieces) {
    constexpr float half = cardSize.x / 2, corner = 6, shoulder = cardSize.y - cardShoulder;
    std::vector<Vec2> outline{{0, 100}};
    for (const float side : {-1.0f, 1.0f})
        for (int i = 0; i <= cornerPieces; i++) {
            const float turn = pi / 2 * float(side < 0 ? i : cornerPieces - i) / float(std::max(1, cornerPieces));
            const Vec2 center(side * (half - corner), corner);
            outline.push_back(center + Vec2(side * std::cos(turn), -std::sin(turn)) * corner);
        }
    for (std::size_t i = series.cardTop.size(); i-- > 0;)
        outline.push_back({series.cardTop[i].x - half, shoulder + series.cardTop[i].y});
    outline.push_back(outline[1]);
    for (Vec2& p : outline) p.x = -p.x;  // to the viewer's left and right
    return outline;
}

/// The clear hood over a car, from its foot; `size` in mm. One sees it by the light on its edges.
Mesh BuildBlister(Vec3 size) {
    const auto plastic = [](float opacity) { return Coat{{1, 1, 1, opacity}, {1, 0, 0.9f}}; };
    const Coat front = plastic(0.04f), side = plastic(0.13f), edge = plastic(0.42f), light{{1, 1, 1, 0.75f}, {}};
    constexpr float round = 3.5f;
    // Here x is to the viewer's right and z towards him.
    const auto outline = [&](float z, float in) {
        std::vector<Vec3> points;
        for (int i = 0; i < 12; i++) {
            const float turn = 2 * pi * float(i / 3) / 4 + pi / 4 * float(i % 3);
            const Vec2 middle((i / 3 + 1) / 2 % 2 ? -1 : 1, i / 6 ? -1 : 1), corner(std::cos(turn), std::sin(turn));
            const Vec2 p = middle * (Vec2(size.x, size.y) / 2.0f - 5.0f) + corner * (5 - in);
            points.push_back({p.x, p.y + size.y / 2, z});
        }
        return points;
    };
    const std::vector<Vec3> foot = outline(0, 0), shoulder = outline(size.z - round, 0), lid = outline(size.z, round);
    FaceBuilder faces;
    for (std::size_t i = 0; i < foot.size(); i++) {
        const std::size_t next = (i + 1) % foot.size();
        faces.Quad(foot[i], foot[next], shoulder[next], shoulder[i], side);
        faces.Quad(shoulder[i], shoulder[next], lid[next], lid[i], edge);
    }
    faces.Fan(lid, front);
    faces.BeginPart();
    const auto streak = [&](Vec2 from, Vec2 length, float z) {
        faces.Quad({from, z}, {from.x + length.x, from.y, z}, {from + length, z}, {from.x, from.y + length.y, z},
                   light);
    };
    streak({-size.x / 2 + 9, size.y - 6.5f}, {size.x - 18, 1.1f}, size.z + 0.1f);
    streak({-size.x / 2 + 6, 8}, {0.9f, size.y * 0.45f}, size.z + 0.1f);
    return faces.ToMesh();
}

enum class On { Nothing, Blister, Car };

std::optional<Mesh> BuildPack(std::string_view id, Detail detail, On card) {
    const ToyCar* car = ToyCars::Find(id);
    if (!car) return std::nullopt;
    const Series& series = ToyCars::AllSeries()[car->series];
    const Finish& print = ToyCars::Rarities()[car->rarity].card;
    const Finish finish{0.3f * print.coat, 0.4f * print.metal, 0.65f};
    constexpr float half = cardSize.x / 2, shoulder = cardSize.y - cardShoulder;
    Mesh mesh;
    if (detail == Detail::Far) {
        constexpr float top = shoulder + 9;  // in place of its cut
        AddSheet(mesh, PackPicture(*car), {{half, 0}, {-half, 0}, {-half, top}, {half, top}}, PackPrint(*car), {});
        return mesh;
    }
    const bool isClose = detail == Detail::Hand;
    const std::vector<Vec2> outline = CardOutline(series, isClose ? 3 : 1);
    AddSheet(mesh, isClose ? CarLook::Card(car->id) : PackPicture(*car), outline,
             isClose ? Rect{0, 0, 1, 1} : PackPrint(*car), finish);
    AddSheet(mesh, "", outline, {}, {}, true);
    if (!isClose || card == On::Nothing) return mesh;

    const Mesh toy = CarLook::Build(*car, Detail::Near);
    const Bounds bounds = toy.GetBounds();
    const Vec3 size = bounds.Size();
    if (card == On::Car) mesh.Append(toy, Compose(PlaceInBlister(bounds), FromEuler({0, 180, 0}), Vec3(1)));
    constexpr float below = 2.7f;
    const Vec3 hood = size / millimetre + Vec3(10, 7 + below, 5);
    mesh.Append(BuildBlister(hood),
                Compose(Vec3(0, carFloor - below, 0) * millimetre, FromEuler({0, 180, 0}), Vec3(1)));
    return mesh;
}

std::optional<Mesh> Pack(std::string_view id, Detail detail) { return BuildPack(id, detail, On::Car); }
std::optional<Mesh> Blister(std::string_view id, Detail detail) { return BuildPack(id, detail, On::Blister); }
std::optional<Mesh> Card(std::string_view id, Detail detail) { return BuildPack(id, detail, On::Nothing); }

struct BoxLook {
    Vec3 size;  // mm
    std::string slot;
    Rect front, side, top;
    Color edges;
    Finish finish;
    float round;  // mm, before the eyes
};

Mesh BuildBox(const BoxLook& look, Detail detail) {
    MeshBuilder builder(detail);
    builder.surface.color = look.edges;
    builder.surface.finish = look.finish;
    BuiltSurface front, side, top;
    for (const auto& [surface, print] :
         {std::pair(&front, look.front), std::pair(&side, look.side), std::pair(&top, look.top)}) {
        surface->slot = look.slot;
        surface->print = print;
        surface->finish = look.finish;
    }
    const float round = detail == Detail::Hand ? look.round * millimetre : 0;
    builder.Box(look.size * millimetre, {.round = round, .surfaces = {&side, &side, &top, nullptr, &front, &front}});
    return builder.Take();
}

std::optional<Mesh> CarBox(std::string_view name, Detail detail) {
    const Series* series = ToyCars::FindSeries(name);
    if (!series) return std::nullopt;
    const int index = int(series - ToyCars::AllSeries().data());
    return BuildBox({carBoxSize, "packs:boxes", CarBoxPrint(index, BoxSide::Front), CarBoxPrint(index, BoxSide::Side),
                     CarBoxPrint(index, BoxSide::Top), series->dark, series->box, 3},
                    detail);
}

constexpr float cartonThick = 0.004f;  // metres

Mesh BuildFlap(Detail detail, bool isShort) {
    const Vec3 size = cartonSize * millimetre;
    MeshBuilder builder(detail);
    builder.surface.color = paleKraft;
    builder.Box({(isShort ? size.z - 2 * cartonThick : size.x) - 0.006f, 0.12f, cartonThick}, {});
    return builder.Take();
}

/// Four walls, a floor, and flaps that hang open.
Mesh BuildOpenCarton(Detail detail, bool withFlaps) {
    const Vec3 size = cartonSize * millimetre;
    constexpr float thick = cartonThick;
    Mesh carton;
    const auto addWall = [&](Vec3 box, const Rect& print, const Mat4& placed) {
        MeshBuilder builder(detail);
        builder.surface.color = kraft;
        BuiltSurface outside, inside;
        outside.slot = "packs:carton";
        outside.print = print;
        inside.color = darkKraft;
        MeshBuilder::BoxOptions options;
        options.surfaces[MeshBuilder::Back] = &inside;
        options.surfaces[MeshBuilder::Front] = &outside;
        builder.Box(box, options);
        carton.Append(builder.Take(), placed);
    };
    const Rect front = CartonPrint(BoxSide::Front), side = CartonPrint(BoxSide::Side);
    for (int i = 0; i < 4; i++) {
        const bool isSide = i % 2;
        const float width = isSide ? size.z - 2 * thick : size.x, out = (isSide ? size.x : size.z) / 2 - thick / 2;
        const Quat turn = FromEuler({0, 90.0f * float(i), 0});
        addWall({width, size.y, thick}, isSide ? side : front, Compose(turn * Vec3(0, 0, out), turn, Vec3(1)));
        if (!withFlaps) continue;
        // Each flap hangs outwards from the upper edge, the long ones lower.
        const Quat hanging = turn * FromEuler({isSide ? 125.0f : 160.0f, 0, 0});
        carton.Append(BuildFlap(detail, isSide), Compose(turn * Vec3(0, size.y, out + thick * 0.7f), hanging, Vec3(1)));
    }
    MeshBuilder floor(detail);
    floor.surface.color = darkKraft;
    floor.Box({size.x - 2 * thick, thick, size.z - 2 * thick}, {});
    carton.Append(floor.Take());
    return carton;
}

std::optional<Mesh> Box(std::string_view name, Detail detail) {
    if (name == "mega")
        return BuildBox({megaBoxSize,
                         "packs:mega",
                         MegaBoxPrint(BoxSide::Front),
                         MegaBoxPrint(BoxSide::Side),
                         MegaBoxPrint(BoxSide::Top),
                         Color::Hex(0x332A40),
                         {0.4f, 0, 0.4f},
                         5},
                        detail);
    if (name == "carton")
        return BuildBox({cartonSize,
                         "packs:carton",
                         CartonPrint(BoxSide::Front),
                         CartonPrint(BoxSide::Side),
                         CartonPrint(BoxSide::Top),
                         kraft,
                         {},
                         4},
                        detail);
    if (name == "carton_open") return BuildOpenCarton(detail, true);
    if (name == "carton_walls") return BuildOpenCarton(detail, false);
    if (name == "carton_flap") return BuildFlap(detail, false);
    if (name == "carton_short_flap") return BuildFlap(detail, true);
    return std::nullopt;
}

[[maybe_unused]] const bool packsAdded = Shapes::AddSource("pack", Pack) && Shapes::AddSource("blister", Blister) &&
                                         Shapes::AddSource("card", Card) && Shapes::AddSource("carbox", CarBox) &&
                                         Shapes::AddSource("box", Box);

}  // namespace

Vec3 PlaceInBlister(const Bounds& car) {
    constexpr float air = 1;  // before the card
    return Vec3(0, carFloor, air) * millimetre + Vec3(car.Center().x, 0, car.Size().z / 2 + car.Center().z);
}

}  // namespace collection
