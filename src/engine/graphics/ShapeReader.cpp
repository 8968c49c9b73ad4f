#include "engine/graphics/ShapeReader.h"

#include "engine/base/log.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Palette.h"
#include "engine/graphics/Prints.h"
#include "engine/graphics/Words.h"

#include <nlohmann/json.hpp>

#include <algorithm>

namespace engine {
namespace {

constexpr int deepest = 12;  // groups and shapes within each other
constexpr double mostCopies = 2000;
constexpr float smallestShade = 0.25f;  // metres; what is smaller would only stain the walls

Mat4 Turned(Vec3 degrees) { return glm::mat4_cast(FromEuler(degrees)); }

/// What a solid box of a mirrored or stretched group becomes.
Solid Placed(Solid solid, const Mat4& place) {
    const glm::mat3 all(place * glm::mat4_cast(solid.turn));
    Vec3 stretch{glm::length(all[0]), glm::length(all[1]), glm::length(all[2])};
    glm::mat3 turn(all[0] / stretch.x, all[1] / stretch.y, all[2] / stretch.z);
    if (glm::determinant(turn) < 0) turn[0] = -turn[0];
    solid.center = TransformPoint(place, solid.center);
    solid.size *= stretch;
    solid.turn = glm::normalize(glm::quat_cast(turn));
    return solid;
}

}  // namespace

void ShapeReader::Read(const Json& file, const Values& changes) {
    if (!file.is_object()) return reader.Problem("expected { }");
    Json part = file;
    if (const auto own = file.find("values"); own != file.end()) {
        const DataReader::Inside inside(reader, "values");
        if (!own->is_object()) return reader.Problem("expected names with numbers or words");
        for (const auto& [name, value] : own->items()) {
            if (const auto changed = changes.find(name); changed != changes.end()) values[name] = changed->second;
            else if (value.is_number()) values[name] = value.get<double>();
            else if (value.is_string()) {
                // Later values may be worked out from earlier ones; what is no formula is a word.
                const std::string& text = value.get_ref<const std::string&>();
                try {
                    values[name] = Calculate(text, values);
                } catch (const std::invalid_argument&) {
                    values[name] = text;
                }
            } else reader.Problem(Text("'", name, "' is neither a number nor a word"));
        }
        part.erase("values");
    }
    part.erase("distant");
    for (const auto& [name, value] : changes)
        if (!values.contains(name)) reader.Problem(Text("this shape has no value '", name, "'"));
    ReadPart(part, Mat4(1), {}, 0);
}

void ShapeReader::ReadPart(const Json& part, const Mat4& place, const Style& style, int depth) {
    if (!part.is_object()) return reader.Problem("expected a part in { }");
    if (depth > deepest) return reader.Problem("shapes are nested too deeply; does one contain itself?");
    Words fields(reader, values, part);
    const std::string wanted = fields.Word("detail");
    if ((wanted == "near" && detail == Detail::Far) || (wanted == "far" && detail != Detail::Far)) return;

    // Copies in rows stand around the middle and go upwards; copies around stand in a ring.
    std::vector<float> counts{1, 1, 1};
    if (const Json* repeat = fields.Find("repeat")) {
        counts = fields.Numbers("repeat", *repeat);
        counts.resize(3, 1);
    }
    const int ring = static_cast<int>(fields.Number("around", 1));
    double all = std::max(ring, 1);
    for (float& count : counts) all *= count = std::floor(std::max(count, 0.0f) + 1e-3f);
    if (all < 1) return;
    if (all > mostCopies) return fields.Problem("repeat", "that are too many copies");
    const Vec3 step = fields.Vector("step", Vec3(0));
    if (all > 1 && ring < 2 && step == Vec3(0)) return fields.Problem("repeat", "copies need a \"step\"");

    const std::string mirror = fields.Word("mirror");
    if (!mirror.empty() && mirror != "x" && mirror != "z") fields.Problem("mirror", "expected x or z");

    const Values outside = values;
    for (int k = 0; k < counts[2]; ++k)
        for (int j = 0; j < counts[1]; ++j)
            for (int i = 0; i < counts[0]; ++i)
                for (int r = 0; r < std::max(ring, 1); ++r) {
                    if (all > 1) {
                        values["i"] = double(ring > 1 ? r : i);
                        values["j"] = double(j);
                        values["k"] = double(k);
                    }
                    // One number of copies goes along all of the step, three go along one axis each.
                    const bool single = counts[1] == 1 && counts[2] == 1;
                    const Vec3 number = single ? Vec3(static_cast<float>(i)) : Vec3(i, j, k);
                    const Vec3 middle = single ? Vec3(counts[0] - 1, 0, counts[0] - 1) * 0.5f
                                               : Vec3(counts[0] - 1, 0, counts[2] - 1) * 0.5f;
                    const Mat4 copy = Turned({0, ring > 1 ? 360.0f * static_cast<float>(r) / ring : 0.0f, 0}) *
                                      Compose((number - middle) * step, noTurn, Vec3(1));
                    ReadOnce(part, place * copy, style, depth);
                    if (mirror.empty()) continue;
                    const Vec3 other = mirror == "x" ? Vec3(-1, 1, 1) : Vec3(1, 1, -1);
                    ReadOnce(part, place * Compose(Vec3(0), noTurn, other) * copy, style, depth);
                }
    values = outside;
}

void ShapeReader::ReadOnce(const Json& part, const Mat4& place, Style style, int depth) {
    Words fields(reader, values, part);
    for (const char* known : {"detail", "repeat", "step", "around", "mirror"}) fields.Find(known);
    if (fields.Number("when", 1) == 0) return;

    Vec3 turn{0};
    if (const Json* value = fields.Find("turn")) {
        const std::vector<float> n = fields.Numbers("turn", *value);
        if (n.size() == 1) turn.y = n[0];
        else if (n.size() == 3) turn = {n[0], n[1], n[2]};
        else fields.Problem("turn", "expected one number for the upright axis, or three");
    }
    const Mat4 here = place * Compose(fields.Vector("at", Vec3(0)), FromEuler(turn), fields.Vector("scale", Vec3(1)));
    ReadStyle(fields, style);
    ReadInner(fields, here, style, depth);
    fields.ComplainAboutTheRest();
}

void ShapeReader::ReadStyle(Words& fields, Style& style) {
    const auto color = [&](const char* key, const Json& value, Color& out) {
        const std::string name = fields.Word(key, value);
        if (!name.empty() && !Palette::Find(name, out)) fields.Problem(key, Text("there is no colour '", name, "'"));
    };
    BuiltSurface& surface = style.surface;
    if (const Json* value = fields.Find("color")) color("color", *value, surface.color);
    surface.color.a = fields.Number("opacity", surface.color.a);
    if (fields.Has("finish")) {
        const std::string name = fields.Word("finish");
        if (!Material::FindFinish(name, surface.finish))
            fields.Problem("finish", Text("there is no finish '", name, "'"));
    }
    if (fields.Has("slot")) surface.slot = fields.Word("slot");
    if (const Json* value = fields.Find("every")) {
        const std::vector<float> n = fields.Numbers("every", *value);
        surface.every = {n[0], n.size() > 1 ? n[1] : n[0]};
    }
    if (fields.Has("cut")) {  // the part of the slot's texture that lies on a face
        const std::vector<float> n = fields.Numbers("cut", 4);
        if (!n.empty()) surface.print = {n[0], n[1], n[2], n[3]};
        surface.every = Vec2(0);
    }
    if (const Json* print = fields.Find("print")) {
        surface.slot = Prints::slot;
        surface.print = Prints::Place(print->is_object() ? print->dump() : fields.Word("print"));
        surface.every = Vec2(0);
        surface.color = Color{};
    }
    style.round = fields.Number("round", style.round);
    style.grid = fields.Number("grid", style.grid);
    if (const Json* trim = fields.Find("trim")) style.trim = trim->is_boolean() && trim->get<bool>();
}

/// The look of one face, which is so large: a colour's name, or the words of a style or text in { }.
void ShapeReader::ReadSurface(const Json& value, BuiltSurface& surface, Vec2 size) {
    Style style{surface};
    const Json words = value.is_object() ? value : Json{{"color", value}};
    Words fields(reader, values, words);
    ReadStyle(fields, style);
    if (fields.Has("text")) ReadText(fields, size, style.surface);
    fields.ComplainAboutTheRest();
    surface = style.surface;
}

/// Prints a text in the surface's colour. The ground has the colour of what it lies on, so that nothing is blended.
bool ShapeReader::ReadText(Words& fields, Vec2 size, BuiltSurface& surface) {
    const std::string text = fields.Word("text");
    Color ground = surface.color;
    fields.ReadColor("on", ground);
    const float height = fields.Number("height", 0.7f * size.y);
    if (text.empty()) return false;
    surface.slot = Prints::slot;
    surface.print = Prints::PlaceText(text, size, height, surface.color, ground);
    surface.color = Color{};
    return true;
}

void ShapeReader::ReadInner(Words& fields, const Mat4& place, const Style& style, int depth) {
    MeshBuilder part(detail);
    part.surface = style.surface;
    const bool solid = [&] {
        const Json* value = fields.Find("solid");
        return !value || !value->is_boolean() || value->get<bool>();
    }();
    const auto add = [&](Solid body) {
        if (solid) AddSolid(std::move(body), place, style);
    };

    if (fields.Has("box")) {
        const Vec3 size = fields.Vector("box", Vec3(0.1f));
        MeshBuilder::BoxOptions options;
        options.round = style.round;
        options.grid = style.grid;
        options.onGround = std::abs(place[3].y) < 1e-4f && place[1].y > 0.999f;
        if (const Json* top = fields.Find("top")) {
            const std::vector<float> n = fields.Numbers("top", *top);
            if (n.size() == 2) options.top = {n[0], n[1]};
            else fields.Problem("top", "expected width and depth of the upper end");
        }
        std::array<BuiltSurface, 6> surfaces;
        surfaces.fill(style.surface);
        if (const Json* faces = fields.Find("faces"); faces && faces->is_object()) {
            constexpr const char* names[6] = {"right", "left", "top", "bottom", "front", "back"};
            const DataReader::Inside inside(reader, "faces");
            for (const auto& [name, look] : faces->items()) {
                const auto face = static_cast<std::size_t>(std::find(names, names + 6, name) - names);
                const DataReader::Inside deeper(reader, name);
                if (face == 6) reader.Problem("a box has right, left, top, bottom, front and back");
                else if (look.is_boolean()) options.open[face] = !look.get<bool>();
                else {
                    ReadSurface(look, surfaces[face], {face < 2 ? size.z : size.x, face / 2 == 1 ? size.z : size.y});
                    options.surfaces[face] = &surfaces[face];
                }
            }
        } else if (faces) fields.Problem("faces", "expected { }");
        part.Box(size, options);
        if (options.top.x < 0) add({Solid::Kind::Box, {0, size.y / 2, 0}, size});
        else if (solid) {
            constexpr int slices = 3;
            for (int i = 0; i < slices; ++i) {
                // Within the surface, or its own corners would count as buried.
                const float from = static_cast<float>(i) / slices, to = static_cast<float>(i + 1) / slices;
                const Vec3 slice{std::min(Lerp(size.x, options.top.x, from), Lerp(size.x, options.top.x, to)),
                                 size.y / slices,
                                 std::min(Lerp(size.z, options.top.y, from), Lerp(size.z, options.top.y, to))};
                add({Solid::Kind::Box, {0, size.y * (from + to) / 2, 0}, slice});
            }
        }
    } else if (fields.Has("wall")) {
        const Vec3 size = fields.Vector("wall", Vec3(1));
        std::vector<MeshBuilder::Opening> openings;
        if (const Json* value = fields.Find("openings"); value && value->is_array())
            for (const Json& one : *value) {
                const std::vector<float> n = fields.Numbers("openings", one);
                if (n.size() == 4) openings.push_back({n[0], n[1], n[2], n[3]});
                else fields.Problem("openings", "an opening is [middle, sill, width, height]");
            }
        BuiltSurface back = style.surface, reveal = style.surface;
        const Json* backLook = fields.Find("back");
        const Json* revealLook = fields.Find("reveal");
        if (backLook) ReadSurface(*backLook, back, {size.x, size.y});
        if (revealLook) ReadSurface(*revealLook, reveal, {size.z, size.y});
        part.Wall(size, openings, style.grid, backLook ? &back : nullptr, revealLook ? &reveal : nullptr);
        for (const Bounds& piece : MeshBuilder::WallPieces(size, openings))
            add({Solid::Kind::Box, piece.Center(), piece.Size()});
    } else if (fields.Has("cylinder")) {
        // Diameter and height, or foot and top diameter and height.
        const std::vector<float> n = fields.Numbers("cylinder", *fields.Find("cylinder"));
        if (n.size() != 2 && n.size() != 3)
            return fields.Problem("cylinder", "expected [width, height] or [foot, top, height]");
        const float foot = n[0] / 2, top = n[n.size() - 2] / 2, height = n.back();
        part.Turned({{0, 0}, {foot, 0}, {top, height}, {0, height}}, static_cast<int>(fields.Number("sides", 0)),
                    style.round);
        const float width = std::max(foot, top) * 2;
        add({Solid::Kind::Cylinder, {0, height / 2, 0}, {width, height, width}});
    } else if (fields.Has("turned")) {
        const std::vector<Vec2> outline = fields.Points<Vec2>("turned");
        if (outline.size() < 2) return;
        part.Turned(outline, static_cast<int>(fields.Number("sides", 0)), style.round);
        if (solid) AddRings(outline, place, style);
    } else if (fields.Has("outline")) {
        const std::vector<Vec2> outline = fields.Points<Vec2>("outline");
        if (outline.size() < 3) return;
        const float thick = fields.Number("depth", 0);
        part.Extruded(MeshBuilder::Rounded(outline, fields.Number("corners", 0), detail), thick, style.round,
                      style.grid);
        if (solid && thick > 0) AddSlices(outline, thick, place, style);
    } else if (fields.Has("ball")) {
        const Vec3 size = fields.Vector("ball", Vec3(0.1f));
        const float rough = fields.Number("rough", 0);
        part.Ball(size, static_cast<int>(fields.Number("sides", 0)), rough);
        add({Solid::Kind::Ball, {0, size.y / 2, 0}, size * (1 - rough)});
    } else if (fields.Has("cable")) {
        part.Cable(fields.Points<Vec3>("cable"), fields.Number("thick", 0.01f),
                   static_cast<int>(fields.Number("sides", 0)));
    } else if (fields.Has("sheet") || fields.Has("text")) {
        // It faces +z.
        const char* key = fields.Has("sheet") ? "sheet" : "size";
        const std::vector<float> size = fields.Numbers(key, 2);
        if (size.empty()) return;
        if (fields.Has("text") && !ReadText(fields, {size[0], size[1]}, part.surface)) return;
        MeshBuilder::BoxOptions options;
        options.grid = style.grid;
        options.open = {true, true, true, true, false, true};
        part.Box({size[0], size[1], 0}, options);
    } else if (fields.Has("hills")) {
        ReadHills(fields, part, place);
    } else if (fields.Has("block")) {
        // Nobody sees it, so it takes no light away either.
        const Vec3 size = fields.Vector("block", Vec3(1));
        Solid body{Solid::Kind::Box, {0, size.y / 2, 0}, size};
        body.shades = false;
        solids.push_back(Placed(body, place));
    } else if (fields.Has("shape")) {
        std::string name = fields.Word("shape");
        if (const Json* with = fields.Find("with"); with && with->is_object())
            for (const auto& [key, value] : with->items()) name += " " + key + "=" + fields.Written("with", value);
        if (!Shapes::Exists(name)) return fields.Problem("shape", Text("there is no shape '", name, "'"));
        builder.Add(*Shapes::Get(name, detail), place);
        if (solid && !style.trim)
            for (const Solid& body : *Shapes::Solids(name)) solids.push_back(Placed(body, place));
        return;
    } else if (const Json* parts = fields.Find("parts")) {
        if (!parts->is_array()) return fields.Problem("parts", "expected a list");
        for (std::size_t i = 0; i < parts->size(); ++i) {
            const DataReader::Inside inside(reader, Text("parts/", i));
            ReadPart((*parts)[i], place, style, depth + 1);
        }
        return;
    } else {
        return reader.Problem(
            "a part is a box, wall, cylinder, turned, outline, ball, cable, sheet, text, hills, shape or block, or has "
            "parts");
    }
    builder.Add(part.Take(), place);
}

/// Ground that rises in steps with the distance from flat places, and plants on it.
void ShapeReader::ReadHills(Words& fields, MeshBuilder& part, const Mat4& place) {
    const std::vector<float> extent = fields.Numbers("hills", 4);  // west, south, east, north
    const std::vector<Vec4> flat = fields.Points<Vec4>("flat");
    const std::vector<Vec2> steps = fields.Points<Vec2>("steps");  // distance, rise
    const std::vector<Vec2> plants = fields.Has("plants") ? fields.Points<Vec2>("plants") : std::vector<Vec2>();
    const float slope = std::max(fields.Number("slope", 1), 0.1f);  // width of a step's side
    const Json* shapes = fields.Find("plant");
    if (extent.empty() || flat.empty()) return;

    const auto height = [&](Vec2 p) {
        float distance = 1e9f;
        for (const Vec4& r : flat) {
            const Vec2 out{std::max({r.x - p.x, 0.0f, p.x - r.z}), std::max({r.y - p.y, 0.0f, p.y - r.w})};
            distance = std::min(distance, glm::length(out));
        }
        float sum = 0;
        for (const Vec2 step : steps) {
            const float share = Clamp01((distance - step.x) / slope);
            sum += step.y * share * share * (3 - 2 * share);
        }
        return sum;
    };
    part.Ground({extent[0], extent[1], extent[2] - extent[0], extent[3] - extent[1]}, fields.Number("square", 2),
                height);
    if (!shapes) return;
    const Values outside = values;
    for (std::size_t i = 0; i < plants.size(); ++i) {
        const Vec2 p = plants[i];
        if (p.x < extent[0] || p.y < extent[1] || p.x >= extent[2] || p.y >= extent[3] || height(p) <= 0) continue;
        values["i"] = static_cast<double>(i);
        const std::string name = fields.Word("plant", *shapes);
        if (!Shapes::Exists(name)) return fields.Problem("plant", Text("there is no shape '", name, "'"));
        const float size = 0.85f + 0.3f * static_cast<float>(Calculate("noise(i)", values));
        builder.Add(*Shapes::Get(name, detail),
                    place * Compose({p.x, height(p) - 0.1f, p.y}, FromEuler({0, 47.0f * static_cast<float>(i), 0}),
                                    Vec3(size)));
    }
    values = outside;
}

void ShapeReader::AddSolid(Solid solid, const Mat4& place, const Style& style) {
    const BuiltSurface& look = style.surface;
    solid.color = look.color;
    solid = Placed(solid, place);
    const float largest = std::max({solid.size.x, solid.size.y, solid.size.z});
    Finish glass;
    Material::FindFinish("glass", glass);
    const bool seeThrough = look.finish == glass || look.color.a < 1;
    solid.collides = !style.trim && largest > 0.05f;
    solid.shades = !style.trim && !seeThrough && largest >= smallestShade;
    if (!look.slot.empty())
        if (const Material* material = Assets::Find<Material>(look.slot)) {
            const Color bounce = material->Bounce();
            solid.color = {look.color.r * bounce.r, look.color.g * bounce.g, look.color.b * bounce.b, look.color.a};
            solid.glow = material->GetNightGlow();
        }
    if (solid.collides || solid.shades) solids.push_back(solid);
}

/// Cylinders within a turned outline, a few at most.
void ShapeReader::AddRings(const std::vector<Vec2>& outline, const Mat4& place, const Style& style) {
    float low = 1e9f, high = -1e9f;
    for (const Vec2 p : outline) low = std::min(low, p.y), high = std::max(high, p.y);
    constexpr int layers = 4;
    const auto reachAt = [&](float y) {
        float reach = 0;
        int crossed = 0;
        for (std::size_t i = 0; i + 1 < outline.size(); ++i) {
            const Vec2 a = outline[i], b = outline[i + 1];
            if ((a.y > y) == (b.y > y)) continue;
            reach = std::max(reach, a.x + (b.x - a.x) * (y - a.y) / (b.y - a.y));
            ++crossed;
        }
        return crossed % 2 ? reach : 0;  // where the outline goes down again inside, it is hollow: a pot
    };
    struct Ring {
        float reach, from, to;
    };
    std::vector<Ring> rings;
    for (int i = 0; i < layers; ++i) {
        const float from = Lerp(low, high, static_cast<float>(i) / layers);
        const float to = Lerp(low, high, static_cast<float>(i + 1) / layers), edge = (to - from) * 0.05f;
        const float reach = std::min({reachAt(from + edge), reachAt((from + to) / 2), reachAt(to - edge)});
        if (reach < 0.01f) continue;
        if (!rings.empty() && std::abs(rings.back().reach - reach) < 0.01f) rings.back().to = to;
        else rings.push_back({reach, from, to});
    }
    for (const Ring& r : rings)
        AddSolid({Solid::Kind::Cylinder, {0, (r.from + r.to) / 2, 0}, {2 * r.reach, r.to - r.from, 2 * r.reach}}, place,
                 style);
}

/// Boxes that fill an extruded outline as well as a few flat layers can.
void ShapeReader::AddSlices(const std::vector<Vec2>& outline, float depth, const Mat4& place, const Style& style) {
    Vec2 low{1e9f}, high{-1e9f};
    for (const Vec2 p : outline) low = glm::min(low, p), high = glm::max(high, p);
    constexpr int layers = 4;
    const auto reachAt = [&](float y) {
        Vec2 reach{1e9f, -1e9f};
        for (std::size_t p = 0; p < outline.size(); ++p) {
            const Vec2 a = outline[p], b = outline[(p + 1) % outline.size()];
            if ((a.y > y) == (b.y > y)) continue;
            const float x = a.x + (b.x - a.x) * (y - a.y) / (b.y - a.y);
            reach = {std::min(reach.x, x), std::max(reach.y, x)};
        }
        return reach;
    };
    struct Slice {
        Vec2 reach;
        float from, to;
    };
    std::vector<Slice> slices;
    for (int i = 0; i < layers; ++i) {
        const float from = Lerp(low.y, high.y, static_cast<float>(i) / layers);
        const float to = Lerp(low.y, high.y, static_cast<float>(i + 1) / layers), edge = (to - from) * 0.05f;
        const Vec2 lower = reachAt(from + edge), upper = reachAt(to - edge);
        const Vec2 reach{std::max(lower.x, upper.x), std::min(lower.y, upper.y)};
        if (reach.x >= reach.y) continue;
        if (!slices.empty() && glm::distance(reach, slices.back().reach) < 1e-3f) slices.back().to = to;
        else slices.push_back({reach, from, to});
    }
    for (const Slice& s : slices)
        AddSolid({Solid::Kind::Box,
                  {(s.reach.x + s.reach.y) / 2, (s.from + s.to) / 2, 0},
                  {s.reach.y - s.reach.x, s.to - s.from, depth}},
                 place, style);
}

}  // namespace engine
