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
    bool single = true;  // one number of copies goes along all of the step, three go along one axis each
    if (const Json* repeat = fields.Find("repeat")) {
        counts = fields.Numbers("repeat", *repeat);
        single = counts.size() == 1;
        counts.resize(3, 1);
    }
    const int ring = static_cast<int>(fields.Number("around", 1));
    double all = std::max(ring, 1);
    for (float& count : counts) all *= count = std::floor(std::max(count, 0.0f) + 1e-3f);
    if (all < 1) return;
    if (all > mostCopies) return fields.Problem("repeat", "these are too many copies");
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
    const Vec3 scale = fields.Vector("scale", Vec3(1));
    if (scale.x * scale.y * scale.z == 0) return fields.Problem("scale", "nothing is left at a scale of 0");
    ReadStyle(fields, style);
    style.always &= !fields.Has("detail");
    const Json* solid = fields.Find("solid");
    Part built{fields,
               MeshBuilder(detail),
               place * Compose(fields.Vector("at", Vec3(0)), FromEuler(turn), scale),
               style,
               !solid || !solid->is_boolean() || solid->get<bool>(),
               depth};
    built.mesh.surface = style.surface;
    ReadKind(built);
    builder.Add(built.mesh.Take(), built.place);
    fields.ComplainAboutTheRest();
}

void ShapeReader::ReadStyle(Words& fields, Style& style) {
    BuiltSurface& surface = style.surface;
    fields.ReadColor("color", surface.color);
    surface.color.a = fields.Number("opacity", surface.color.a);
    if (fields.Has("finish")) {
        const std::string name = fields.Word("finish");
        if (!Material::FindFinish(name, surface.finish))
            fields.Problem("finish", Text("there is no finish '", name, "'"));
    }
    if (fields.Has("slot")) surface.slot = fields.Word("slot");
    if (const Json* value = fields.Find("every")) {
        const std::vector<float> n = fields.Numbers("every", *value);
        if (n.size() == 1 || n.size() == 2) surface.every = {n.front(), n.back()};
        else if (n.size() == 4) surface.every = {n[0], n[1]}, surface.start = {n[2], n[3]};
        else fields.Problem("every", "expected the width and height of the texture, and perhaps where it begins");
    }
    if (fields.Has("cut")) {  // the part of the slot's texture that lies on a face
        const std::vector<float> n = fields.Numbers("cut", 4);
        if (!n.empty()) surface.print = {n[0], n[1], n[2], n[3]};
        surface.every = Vec2(0);
    }
    if (const Json* print = fields.Find("print")) {
        const Prints::Placed placed = Prints::Place(print->is_object() ? print->dump() : fields.Word("print"));
        surface.slot = placed.slot;
        surface.print = placed.part;
        surface.every = Vec2(0);
        surface.color = Color{};
    }
    style.round = fields.Number("round", style.round);
    style.grid = fields.Number("grid", style.grid);
    if (const Json* trim = fields.Find("trim")) style.trim = trim->is_boolean() && trim->get<bool>();
}

/// The look of one face, which is so large and has such round edges: a colour's name, or the words of a style or text
/// in { }.
void ShapeReader::ReadSurface(const Json& value, BuiltSurface& surface, Vec2 size, float round) {
    Style style{surface};
    const Json words = value.is_object() ? value : Json{{"color", value}};
    Words fields(reader, values, words);
    ReadStyle(fields, style);
    if (fields.Has("text")) ReadText(fields, size, style.surface, round);
    fields.ComplainAboutTheRest();
    surface = style.surface;
}

/// Prints a text in the surface's colour, between its round edges. The ground has the colour of what it lies on, so
/// that nothing is blended.
bool ShapeReader::ReadText(Words& fields, Vec2 size, BuiltSurface& surface, float round) {
    const std::string text = fields.Word("text");
    Color ground = surface.color;
    fields.ReadColor("on", ground);
    const float height = fields.Number("height", 0.7f * size.y);
    if (text.empty()) return false;
    const Prints::Placed placed = Prints::PlaceText(text, size, size.x - 2 * round, height, surface.color, ground);
    surface.slot = placed.slot;
    surface.print = placed.part;
    surface.color = Color{};
    return true;
}

void ShapeReader::ReadKind(Part& part) {
    struct Kind {
        const char* word;
        void (ShapeReader::*read)(Part& part);
    };
    constexpr Kind kinds[] = {
        {"box", &ShapeReader::ReadBox},           {"wall", &ShapeReader::ReadWall},
        {"cylinder", &ShapeReader::ReadCylinder}, {"turned", &ShapeReader::ReadTurned},
        {"outline", &ShapeReader::ReadOutline},   {"ball", &ShapeReader::ReadBall},
        {"cable", &ShapeReader::ReadCable},       {"sheet", &ShapeReader::ReadSheet},
        {"text", &ShapeReader::ReadSheet},        {"hills", &ShapeReader::ReadHills},
        {"block", &ShapeReader::ReadBlock},       {"shape", &ShapeReader::ReadShape},
        {"parts", &ShapeReader::ReadParts},
    };
    for (const Kind& kind : kinds)
        if (part.words.Has(kind.word)) return (this->*kind.read)(part);
    std::string all;
    for (const Kind& kind : kinds) all += std::string(all.empty() ? "" : ", ") + kind.word;
    reader.Problem("a part is one of " + all);
}

void ShapeReader::ReadBox(Part& part) {
    const Vec3 size = part.words.Vector("box", Vec3(0.1f));
    MeshBuilder::BoxOptions options;
    options.round = part.style.round;
    options.grid = part.style.grid;
    options.onGround = std::abs(part.place[3].y) < 1e-4f && part.place[1].y > 0.999f;
    if (part.words.Has("top"))
        if (const std::vector<float> n = part.words.Numbers("top", 2); !n.empty()) options.top = {n[0], n[1]};

    std::array<BuiltSurface, 6> surfaces;
    surfaces.fill(part.style.surface);
    if (const Json* faces = part.words.Find("faces")) {
        constexpr const char* names[6] = {"right", "left", "top", "bottom", "front", "back"};
        const DataReader::Inside inside(reader, "faces");
        if (!faces->is_object()) reader.Problem("expected { }");
        for (const auto& [name, look] : faces->items()) {
            const auto face = static_cast<std::size_t>(std::find(names, names + 6, name) - names);
            const DataReader::Inside deeper(reader, name);
            if (face == 6) reader.Problem("a box has right, left, top, bottom, front and back");
            else if (look.is_boolean()) options.open[face] = !look.get<bool>();
            else {
                ReadSurface(look, surfaces[face], {face < 2 ? size.z : size.x, face / 2 == 1 ? size.z : size.y},
                            std::min(options.round, 0.45f * std::min({size.x, size.y, size.z})));
                options.surfaces[face] = &surfaces[face];
            }
        }
    }
    part.mesh.Box(size, options);

    // A box with another upper end is filled by a few that stay within its surface; else its corners were buried.
    const int slices = options.top.x < 0 ? 1 : 3;
    const Vec2 foot{size.x, size.z}, top = options.top.x < 0 ? foot : options.top;
    constexpr int bottom = 3;
    options.open[bottom] &= !options.onGround;
    const bool isClosed =
        std::find(options.open.begin(), options.open.end(), true) == options.open.end() &&
        std::all_of(surfaces.begin(), surfaces.end(), [](const BuiltSurface& side) { return side.color.a >= 1; });
    for (int i = 0; i < slices; ++i) {
        const float from = static_cast<float>(i) / slices, to = static_cast<float>(i + 1) / slices;
        const Vec2 inner = glm::min(glm::mix(foot, top, from), glm::mix(foot, top, to));
        AddBox({0, size.y * (from + to) / 2, 0}, {inner.x, size.y / slices, inner.y}, isClosed, part);
    }
}

void ShapeReader::ReadWall(Part& part) {
    const Vec3 size = part.words.Vector("wall", Vec3(1));
    std::vector<MeshBuilder::Opening> openings;
    if (part.words.Has("openings"))
        for (const Vec4& o : part.words.Points<Vec4>("openings")) openings.push_back({o.x, o.y, o.z, o.w});
    BuiltSurface back = part.style.surface, reveal = part.style.surface;
    const Json* backLook = part.words.Find("back");
    const Json* revealLook = part.words.Find("reveal");
    if (backLook) ReadSurface(*backLook, back, {size.x, size.y});
    if (revealLook) ReadSurface(*revealLook, reveal, {size.z, size.y});
    part.mesh.Wall(size, openings, part.style.grid, backLook ? &back : nullptr, revealLook ? &reveal : nullptr);
    for (const Bounds& piece : MeshBuilder::WallPieces(size, openings))
        AddBox(piece.Center(), piece.Size(), true, part);
}

void ShapeReader::ReadCylinder(Part& part) {
    const std::vector<float> n = part.words.Numbers("cylinder", *part.words.Find("cylinder"));
    if (n.size() != 2 && n.size() != 3)
        return part.words.Problem("cylinder", "expected [width, height] or [foot, top, height]");
    const float foot = n[0] / 2, top = n[n.size() - 2] / 2, height = n.back(), width = 2 * std::max(foot, top);
    part.mesh.Turned({{0, 0}, {foot, 0}, {top, height}, {0, height}}, part.words.Whole("sides"), part.style.round);
    AddSolid({Solid::Kind::Cylinder, {0, height / 2, 0}, {width, height, width}}, part);
}

void ShapeReader::ReadTurned(Part& part) {
    const std::vector<Vec2> outline = part.words.Points<Vec2>("turned");
    if (outline.size() < 2) return;
    part.mesh.Turned(outline, part.words.Whole("sides"), part.style.round);
    AddRings(outline, part);
}

void ShapeReader::ReadOutline(Part& part) {
    const std::vector<Vec2> outline = part.words.Points<Vec2>("outline");
    if (outline.size() < 3) return;
    const float depth = part.words.Number("depth", 0);
    part.mesh.Extruded(MeshBuilder::Rounded(outline, part.words.Number("corners", 0), detail), depth, part.style.round,
                       part.style.grid);
    if (depth > 0) AddSlices(outline, depth, part);
}

void ShapeReader::ReadBall(Part& part) {
    const Vec3 size = part.words.Vector("ball", Vec3(0.1f));
    const float rough = part.words.Number("rough", 0);
    part.mesh.Ball(size, part.words.Whole("sides"), rough);
    AddSolid({Solid::Kind::Ball, {0, size.y / 2, 0}, size * (1 - rough)}, part);
}

void ShapeReader::ReadCable(Part& part) {
    part.mesh.Cable(part.words.Points<Vec3>("cable"), part.words.Number("thick", 0.01f), part.words.Whole("sides"));
}

/// A sheet or a text; it faces +z.
void ShapeReader::ReadSheet(Part& part) {
    const std::vector<float> size = part.words.Numbers(part.words.Has("sheet") ? "sheet" : "size", 2);
    if (size.empty()) return;
    if (part.words.Has("text") && !ReadText(part.words, {size[0], size[1]}, part.mesh.surface)) return;
    part.mesh.Box({size[0], size[1], 0}, {.grid = part.style.grid, .open = {true, true, true, true, false, true}});
}

/// Nobody sees it, so it takes no light away either.
void ShapeReader::ReadBlock(Part& part) {
    const Vec3 size = part.words.Vector("block", Vec3(1));
    Solid body{Solid::Kind::Box, {0, size.y / 2, 0}, size};
    body.shades = false;
    solids.push_back(Placed(body, part.place));
}

void ShapeReader::ReadShape(Part& part) {
    std::string name = part.words.Word("shape");
    if (const Json* with = part.words.Find("with"))
        for (const auto& [key, value] : with->items()) name += " " + key + "=" + part.words.Written("with", value);
    if (!Shapes::Exists(name)) return part.words.Problem("shape", Text("there is no shape '", name, "'"));
    // A toy that stands there as large as life shows what one otherwise sees only in the hand.
    const bool enlarged = glm::length(Vec3(part.place[0])) > 5 && detail == Detail::Near;
    part.mesh.Add(*Shapes::Get(name, enlarged ? Detail::Hand : detail), Mat4(1));
    if (!part.solid || part.style.trim) return;
    for (const Solid& body : *Shapes::Solids(name)) solids.push_back(Placed(body, part.place));
}

void ShapeReader::ReadParts(Part& part) {
    const Json& parts = *part.words.Find("parts");
    if (!parts.is_array()) return part.words.Problem("parts", "expected a list");
    for (std::size_t i = 0; i < parts.size(); ++i) {
        const DataReader::Inside inside(reader, Text("parts/", i));
        ReadPart(parts[i], part.place, part.style, part.depth + 1);
    }
}

/// Ground that rises in steps with the distance from flat places, and plants on it.
void ShapeReader::ReadHills(Part& part) {
    Words& fields = part.words;
    const std::vector<float> extent = fields.Numbers("hills", 4);  // west, south, east, north
    const std::vector<Vec4> flat = fields.Points<Vec4>("flat");
    const std::vector<Vec2> steps = fields.Points<Vec2>("steps");  // distance, rise
    const std::vector<Vec2> plants = fields.Has("plants") ? fields.Points<Vec2>("plants") : std::vector<Vec2>();
    const float slope = std::max(fields.Number("slope", 1), 0.1f);  // width of a step's side
    const Json* shapes = fields.Find("plant");
    const bool isPlanted = fields.Number("planted", 1) > 0;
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
    part.mesh.Ground({extent[0], extent[1], extent[2] - extent[0], extent[3] - extent[1]}, fields.Number("square", 2),
                     height);
    if (!shapes || !isPlanted) return;
    const Values outside = values;
    for (std::size_t i = 0; i < plants.size(); ++i) {
        const Vec2 p = plants[i];
        if (p.x < extent[0] || p.y < extent[1] || p.x >= extent[2] || p.y >= extent[3] || height(p) <= 0) continue;
        values["i"] = static_cast<double>(i);
        const std::string name = fields.Word("plant", *shapes);
        if (!Shapes::Exists(name)) return fields.Problem("plant", Text("there is no shape '", name, "'"));
        const float size = 0.85f + 0.3f * static_cast<float>(Calculate("noise(i)", values));
        part.mesh.Add(
            *Shapes::Get(name, detail),
            Compose({p.x, height(p) - 0.1f, p.y}, FromEuler({0, 47.0f * static_cast<float>(i), 0}), Vec3(size)));
    }
    values = outside;
}

void ShapeReader::AddBox(Vec3 center, Vec3 size, bool isClosed, const Part& part) {
    Solid box{Solid::Kind::Box, center, size};
    box.hides = isClosed && part.style.always;
    AddSolid(box, part);
}

void ShapeReader::AddSolid(Solid solid, const Part& part) {
    if (!part.solid) return;
    const Style& style = part.style;
    const BuiltSurface& look = style.surface;
    solid.color = look.color;
    solid = Placed(solid, part.place);
    const float largest = std::max({solid.size.x, solid.size.y, solid.size.z});
    Finish glass;
    Material::FindFinish("glass", glass);
    const bool seeThrough = look.finish == glass || look.color.a < 1;
    solid.collides = !style.trim && largest > 0.05f;
    solid.shades = !style.trim && !seeThrough && largest >= smallestShade;
    solid.hides &= !seeThrough;
    if (!look.slot.empty())
        if (const Material* material = Assets::Find<Material>(look.slot)) {
            const Color bounce = material->Bounce();
            solid.color = {look.color.r * bounce.r, look.color.g * bounce.g, look.color.b * bounce.b, look.color.a};
            solid.glow = material->GetNightGlow();
        }
    if (solid.collides || solid.shades) solids.push_back(solid);
}

/// Cylinders within a turned outline, a few at most.
void ShapeReader::AddRings(const std::vector<Vec2>& outline, const Part& part) {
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
        AddSolid({Solid::Kind::Cylinder, {0, (r.from + r.to) / 2, 0}, {2 * r.reach, r.to - r.from, 2 * r.reach}}, part);
}

/// Boxes that fill an extruded outline as well as a few flat layers can.
void ShapeReader::AddSlices(const std::vector<Vec2>& outline, float depth, const Part& part) {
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
                 part);
}

}  // namespace engine
