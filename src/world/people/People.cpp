#include "world/people/People.h"

#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/data/DataCheck.h"
#include "engine/data/describe.h"
#include "engine/data/json.h"
#include "engine/ui/Theme.h"

#include <nlohmann/json.hpp>

#include <algorithm>
#include <numeric>
#include <set>

using engine::Color;
using engine::DataReader;
using engine::Json;

namespace world {

BOOST_DESCRIBE_ENUM(BodyShape::Axis, x, y, z)
BOOST_DESCRIBE_STRUCT(BodyShape, (),
                      (color, sides, axis, free, smooth, mirror, fine, gloss, hug, lined, square, lift, thick, caps,
                       lid, pole, arc, bands, turn, rings, strip))
BOOST_DESCRIBE_STRUCT(Girth, (), (hips, waist, chest, arm, leg))
BOOST_DESCRIBE_STRUCT(Build, (), (name, weight, height, head, shoulders, girth, feet))
BOOST_DESCRIBE_STRUCT(Piece, (), (name, weight, figure, shapes, clashes, hides, wears, recolor, naturalHair, press))
BOOST_DESCRIBE_STRUCT(Category, (), (category, pieces))
BOOST_DESCRIBE_STRUCT(ShelfReach, (), (trigger, palm, contact))
BOOST_DESCRIBE_STRUCT(Life, (),
                      (blinkEvery, glanceEvery, lookEvery, lookTime, blinkTime, glanceMove, lookWithin, lookTurn,
                       lookSpeed))

/// ["handL", x, y, z], and for rings half-widths and perhaps a slope.
void ReadData(const Json& value, BodyPoint& out, DataReader& reader) {
    if (!value.is_array() || value.size() < 4 || !value[0].is_string())
        return reader.Problem("expected a joint and three numbers or more");
    out.joint = value[0].get<std::string>();
    float* const numbers[] = {&out.at.x, &out.at.y, &out.at.z, &out.a, &out.b, &out.slope};
    for (std::size_t i = 1; i < std::min<std::size_t>(value.size(), 7); ++i)
        engine::ReadData(value[i], *numbers[i - 1], reader);
}

namespace {

struct Skin {
    Color skin, cheek, lip;
};
BOOST_DESCRIBE_STRUCT(Skin, (), (skin, cheek, lip))

struct DarkSkin {
    float below = 0;
    std::size_t hairs = 1;
};
BOOST_DESCRIBE_STRUCT(DarkSkin, (), (below, hairs))

struct Rules {
    float women = 0.5f, dyedHair = 0, greyHair = 0;  // shares of all people
    DarkSkin darkSkin;
};
BOOST_DESCRIBE_STRUCT(Rules, (), (women, dyedHair, greyHair, darkSkin))

struct Level {
    float sides = 1;
    bool skipFine = false;
};
BOOST_DESCRIBE_STRUCT(Level, (), (sides, skipFine))

struct Role {
    std::string figure, build;
    std::optional<Color> hair;
    std::map<std::string, Color> colors;
    std::map<std::string, std::string> pieces;
    std::map<std::string, std::vector<std::string>> shapes;
};
BOOST_DESCRIBE_STRUCT(Role, (), (figure, build, hair, colors, pieces, shapes))

/// Chance that belongs to one person, so that their seed gives them again.
class Dice {
public:
    explicit Dice(std::uint64_t seed) : state(seed) {}
    std::uint32_t Next() {
        std::uint64_t z = state += 0x9E3779B97F4A7C15u;
        z = (z ^ (z >> 30)) * 0xBF58476D1CE4E5B9u;
        z = (z ^ (z >> 27)) * 0x94D049BB133111EBu;
        return static_cast<std::uint32_t>(z >> 32);
    }
    float Share() { return static_cast<float>(Next() >> 8) / (1 << 24); }  // below 1
    std::size_t Below(std::size_t count) { return Next() % count; }
    template <class T, class F>
    const T& Weighted(const std::vector<T>& all, F allowed) {
        float total = 0;
        for (const T& one : all) total += allowed(one) ? one.weight : 0;
        float left = Share() * total;
        for (const T& one : all)
            if (allowed(one) && (left -= one.weight) < 0) return one;
        return all.front();
    }

private:
    std::uint64_t state;
};

constexpr const char* figures[] = {"woman", "man"};

bool Has(const std::vector<std::string>& all, const std::string& one) {
    return std::find(all.begin(), all.end(), one) != all.end();
}

}  // namespace

struct People::Data {
    Json joints, blends;
    std::vector<engine::Vec4> occluders;
    std::map<std::string, std::vector<world::Build>> builds;
    std::vector<Skin> skins;
    std::vector<Color> hairs, dyed;  // the last two hairs are grey
    std::vector<std::map<std::string, Color>> schemes;
    std::map<std::string, Color> fixed;
    Rules rules;
    std::array<Level, engine::FigurePart::levels> levels;
    std::map<std::string, std::vector<std::string>> body;
    std::vector<Category> parts;
    std::map<std::string, Role> roles;
    std::vector<ShelfReach> reaches;
    Life life;
    std::map<std::string, BodyShape> shapes;

    std::size_t CategoryIndex(const std::string& name) const {
        for (std::size_t i = 0; i < parts.size(); ++i)
            if (parts[i].category == name) return i;
        throw std::invalid_argument("people wear nothing called '" + name + "'");
    }
    const Piece* Find(std::size_t category, const std::string& name) const {
        for (const Piece& piece : parts[category].pieces)
            if (piece.name == name) return &piece;
        return nullptr;
    }
    bool IsComplete() const;
    void Mend(const engine::Skeleton& bones, DataReader& reader);

    BOOST_DESCRIBE_CLASS(Data, (),
                         (joints, blends, occluders, builds, skins, hairs, dyed, schemes, fixed, rules, levels, body,
                          parts, roles, reaches, life, shapes),
                         (), ())
};

People::People() {
    const auto folder = engine::DataFolder() / "people";
    DataReader reader("people/people.json");
    auto read = std::make_shared<Data>();
    engine::ReadData(engine::ReadJson(folder / "people.json"), *read, reader);
    if (!read->IsComplete())
        throw engine::FileError("people/people.json: a list that every person needs is missing or empty");
    skeleton = engine::ReadSkeleton(read->joints, read->blends, reader);
    read->Mend(skeleton, reader);
    data = std::move(read);

    DataReader motionReader("people/motions.json");
    motions = std::make_shared<engine::Motions>(
        engine::ReadMotions(engine::ReadJson(folder / "motions.json"), skeleton, motionReader));
}

bool People::Data::IsComplete() const {
    const auto head = shapes.find("head");
    return joints.is_array() && body.contains("any") && !skins.empty() && hairs.size() > 1 && !dyed.empty() &&
           !schemes.empty() && !parts.empty() && !reaches.empty() && head != shapes.end() &&
           !head->second.rings.empty() &&
           std::all_of(parts.begin(), parts.end(), [](const Category& c) { return !c.pieces.empty(); }) &&
           std::all_of(std::begin(figures), std::end(figures), [&](const char* figure) {
               return body.contains(figure) && builds.contains(figure) && !builds.at(figure).empty();
           });
}

/// Takes out what leads nowhere, so that nobody has to ask again.
void People::Data::Mend(const engine::Skeleton& bones, DataReader& reader) {
    rules.darkSkin.hairs = std::clamp<std::size_t>(rules.darkSkin.hairs, 1, hairs.size());

    std::set<std::string> colors{"skin", "blush", "lip", "hair", "brow"};
    for (const auto& [name, color] : fixed) colors.insert(name);
    for (const auto& [name, color] : schemes.front()) colors.insert(name);
    for (auto& [name, shape] : shapes) {
        const DataReader::Inside inside(reader, name);
        std::vector<std::string> used = shape.bands;
        used.insert(used.end(), {shape.color, shape.lid, shape.pole});
        for (const std::string& color : used)
            if (!color.empty() && !colors.contains(color)) reader.Problem("there is no colour '" + color + "'");
        for (std::vector<BodyPoint>* points : {&shape.rings, &shape.strip})
            std::erase_if(*points, [&](const BodyPoint& point) {
                if (bones.Find(point.joint) >= 0) return false;
                reader.Problem("there is no joint '" + point.joint + "'");
                return true;
            });
    }

    const auto keepKnown = [&](std::vector<std::string>& names, const auto& known, const char* what) {
        std::erase_if(names, [&](const std::string& name) {
            if (known(name)) return false;
            reader.Problem(engine::Text("there is no ", what, " '", name, "'"));
            return true;
        });
    };
    const auto isShape = [&](const std::string& name) { return shapes.contains(name); };
    const auto isCategory = [&](const std::string& name) {
        return std::any_of(parts.begin(), parts.end(), [&](const Category& c) { return c.category == name; });
    };
    for (auto& [name, list] : body) keepKnown(list, isShape, "shape");
    for (Category& category : parts)
        for (Piece& piece : category.pieces) {
            const DataReader::Inside inside(reader, piece.name);
            keepKnown(piece.shapes, isShape, "shape");
            keepKnown(piece.hides, isCategory, "category");
            std::erase_if(piece.wears, [&](const auto& other) {
                if (isCategory(other.first) && Find(CategoryIndex(other.first), other.second)) return false;
                reader.Problem("there is no " + other.first + " called '" + other.second + "'");
                return true;
            });
            std::erase_if(piece.recolor, [&](const auto& other) {
                if (isCategory(other.first) && colors.contains(other.second)) return false;
                reader.Problem("'" + other.first + "' can't be given the colour '" + other.second + "'");
                return true;
            });
        }
    for (auto& [name, role] : roles) {
        const DataReader::Inside inside(reader, name);
        for (auto& [category, list] : role.shapes) keepKnown(list, isShape, "shape");
        for (const auto& [category, piece] : role.pieces)
            if (!isCategory(category) || !Find(CategoryIndex(category), piece))
                reader.Problem("there is no " + category + " called '" + piece + "'");
    }
}

const People& People::Get() {
    static const People people;
    return people;
}

void People::Check() { const People readAnew; }
const bool checked = engine::DataCheck::Register("people", &People::Check);

const std::vector<Category>& People::Categories() const { return data->parts; }
const std::vector<ShelfReach>& People::Reaches() const { return data->reaches; }
const Life& People::Alive() const { return data->life; }
std::vector<std::string> People::Roles() const {
    std::vector<std::string> names;
    for (const auto& [name, role] : data->roles) names.push_back(name);
    return names;
}

// Who walks in

void WearUniform(Look& look, const std::string& shirt, const std::string& apron) {
    if (!shirt.empty()) look.colors["top"] = engine::Theme::GetColor(shirt);
    if (!apron.empty()) look.colors["over"] = look.colors["hat"] = engine::Theme::GetColor(apron);
}

Look People::Draw(std::uint32_t seed, const std::string& roleName) const {
    const auto found = data->roles.find(roleName);
    const Role role = found == data->roles.end() ? Role{} : found->second;
    if (found == data->roles.end() && !roleName.empty()) engine::LogError("there is no role '", roleName, "'");
    Dice dice(seed);
    const Rules& rules = data->rules;
    Look look;

    look.figure = dice.Share() < rules.women ? "woman" : "man";
    if (!role.figure.empty()) look.figure = role.figure;
    look.build = dice.Weighted(data->builds.at(look.figure),
                               [&](const world::Build& b) { return role.build.empty() || b.name == role.build; });

    const std::size_t skinIndex = dice.Below(data->skins.size());
    const Skin& skin = data->skins[skinIndex];
    const bool dark = 0.3f * skin.skin.r + 0.6f * skin.skin.g + 0.1f * skin.skin.b < rules.darkSkin.below;
    look.naturalHair = data->hairs[dice.Below(dark ? rules.darkSkin.hairs : data->hairs.size())];
    const float change = dice.Share();
    const std::size_t which = dice.Next();
    if (change < rules.greyHair) look.naturalHair = data->hairs[data->hairs.size() - 1 - which % 2];
    Color hair = look.naturalHair;
    if (change > 1 - rules.dyedHair) hair = data->dyed[which % data->dyed.size()];
    if (role.hair) hair = look.naturalHair = *role.hair;

    // Neighbouring seeds share a deck, which the first of them shuffles.
    const std::size_t cards = data->schemes.size();
    std::vector<std::size_t> deck(cards);
    std::iota(deck.begin(), deck.end(), 0u);
    Dice dealer(~static_cast<std::uint64_t>(seed / cards));
    for (std::size_t i = cards; i > 1; --i) std::swap(deck[i - 1], deck[dealer.Below(i)]);

    for (const auto& [name, color] : data->fixed) look.colors[name] = color;
    for (const auto& [name, color] : data->schemes[deck[seed % cards]]) look.colors[name] = color;
    for (const auto& [name, color] : role.colors) look.colors[name] = color;
    SetSkin(look, skinIndex);
    look.colors["hair"] = hair;

    for (const Category& category : data->parts) {
        const auto shapes = role.shapes.find(category.category);
        const auto piece = role.pieces.find(category.category);
        const Piece& drawn = dice.Weighted(category.pieces, [&](const Piece& p) {
            if (piece != role.pieces.end()) return p.name == piece->second;
            const bool hidesRole = std::any_of(p.hides.begin(), p.hides.end(), [&](const std::string& hidden) {
                const auto worn = role.pieces.find(hidden);
                return role.shapes.contains(hidden) || (worn != role.pieces.end() && worn->second != "none");
            });
            return !hidesRole && (p.figure.empty() || p.figure == look.figure);
        });
        look.chosen.push_back(drawn);
        if (shapes != role.shapes.end()) {
            look.chosen.back() = {};
            look.chosen.back().name = roleName;
            look.chosen.back().shapes = shapes->second;
        }
    }
    return look;
}

bool People::Choose(Look& look, const std::string& category, const std::string& piece) const {
    const std::size_t index = data->CategoryIndex(category);
    const Piece* found = data->Find(index, piece);
    if (!found) {
        engine::LogError("there is no ", category, " called '", piece, "'");
        return false;
    }
    look.chosen[index] = *found;
    return true;
}

std::size_t People::SkinCount() const { return data->skins.size(); }

void People::SetSkin(Look& look, std::size_t index) const {
    const Skin& skin = data->skins[index % data->skins.size()];
    look.colors["skin"] = skin.skin;
    look.colors["blush"] = skin.cheek;
    look.colors["lip"] = skin.lip;
}

std::vector<Piece> People::Settle(const Look& look) const {
    std::vector<Piece> worn = look.chosen;
    for (std::size_t i = 0; i < worn.size(); ++i)
        if (std::any_of(worn.begin(), worn.end(), [&](const Piece& p) { return Has(worn[i].clashes, p.name); }))
            worn[i] = data->parts[i].pieces.front();
    for (std::size_t i = 0; i < worn.size(); ++i) {
        const Piece giver = worn[i];
        for (const auto& [category, name] : giver.wears)
            if (const Piece* piece = data->Find(data->CategoryIndex(category), name))
                worn[data->CategoryIndex(category)] = *piece;
        for (const auto& [category, color] : giver.recolor)
            worn[data->CategoryIndex(category)].recolor[category] = color;
    }
    for (std::size_t i = 0; i < worn.size(); ++i)
        for (const std::string& category : std::vector<std::string>(worn[i].hides)) {
            Piece& hidden = worn[data->CategoryIndex(category)];
            hidden = {};
            hidden.name = "none";
        }
    return worn;
}

// Bodies

Body People::Build(const Look& look) const {
    const std::vector<Piece> worn = Settle(look);
    BodyBuilder builder(skeleton, data->occluders, data->shapes.at("head"));
    builder.build = look.build;
    builder.colors = look.colors;
    if (std::any_of(worn.begin(), worn.end(), [](const Piece& p) { return p.naturalHair; }))
        builder.colors["hair"] = look.naturalHair;
    const Color hair = builder.colors["hair"];
    builder.colors["brow"] =
        Lerp({hair.r * 0.72f, hair.g * 0.72f, hair.b * 0.72f}, engine::Color::Hex(0x3A2A24), 0.35f);
    for (const Piece& piece : worn)
        if (piece.press) builder.hairPress = piece.press;

    Body made{std::make_shared<engine::Skeleton>(builder.Skeleton()), {}};
    const auto add = [&](const std::string& name, const std::vector<std::string>& shapes) {
        auto part = std::make_shared<engine::FigurePart>();
        for (std::size_t level = 0; level < data->levels.size(); ++level) {
            builder.detail = data->levels[level].sides;
            for (const std::string& shape : shapes) {
                const BodyShape& body = data->shapes.at(shape);
                if (!body.fine || !data->levels[level].skipFine)
                    builder.Add(body, body.color == "hair", part->meshes[level]);
            }
        }
        made.parts[name] = std::move(part);
    };
    std::vector<std::string> body = data->body.at("any");
    const std::vector<std::string>& own = data->body.at(look.figure);
    body.insert(body.end(), own.begin(), own.end());
    add("body", body);
    for (std::size_t i = 0; i < worn.size(); ++i) {
        const std::string& category = data->parts[i].category;
        const auto dyed = worn[i].recolor.find(category);
        const Color before = builder.colors[category];
        if (dyed != worn[i].recolor.end()) builder.colors[category] = look.colors.find(dyed->second)->second;
        add(category, worn[i].shapes);
        builder.colors[category] = before;
    }
    return made;
}

}  // namespace world
