#include "cars/ToyCars.h"

#include "cars/decalShapes.h"
#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/data/DataCheck.h"
#include "engine/data/DataReader.h"
#include "engine/data/json.h"

#include <nlohmann/json.hpp>

#include <algorithm>
#include <charconv>
#include <cmath>
#include <optional>
#include <stdexcept>

namespace cars {

using namespace engine;

namespace {

/// Says what is wrong with a value; whoever reads the car adds its name.
class Fault : public std::runtime_error {
    using std::runtime_error::runtime_error;
};

const Json& Get(const Json& object, const char* key) {
    const auto found = object.find(key);
    if (found == object.end()) throw Fault(Text("\"", key, "\" is missing"));
    return *found;
}

float Number(const Json& value, const char* what, float least = -200, float most = 200) {
    if (!value.is_number()) throw Fault(Text("\"", what, "\" needs a number instead of ", value.dump()));
    const float number = value.get<float>();
    if (!(number >= least && number <= most))
        throw Fault(Text("\"", what, "\" is ", number, ", which isn't within ", least, " to ", most));
    return number;
}

void Read(const Json& object, const char* key, float& out, float least, float most) {
    if (const auto found = object.find(key); found != object.end()) out = Number(*found, key, least, most);
}

/// A list of numbers; `count` 0 takes any but none.
std::vector<float> Numbers(const Json& value, const char* what, std::size_t count, float least = -200,
                           float most = 200) {
    if (!value.is_array() || (count ? value.size() != count : value.empty()))
        throw Fault(Text("\"", what, "\" needs ", count ? std::to_string(count) : "some", " numbers instead of ",
                         value.dump()));
    std::vector<float> numbers;
    for (const Json& v : value) numbers.push_back(Number(v, what, least, most));
    return numbers;
}

void Read(const Json& object, const char* key, Vec2& out, float least = -200, float most = 200) {
    if (const auto found = object.find(key); found != object.end()) {
        const auto n = Numbers(*found, key, 2, least, most);
        out = {n[0], n[1]};
    }
}

/// Pairs of numbers; the first of each must rise.
std::vector<Vec2> Pairs(const Json& value, const char* what, std::size_t least) {
    if (!value.is_array() || value.size() < least)
        throw Fault(Text("\"", what, "\" needs a list of at least ", least, " pairs"));
    std::vector<Vec2> pairs;
    for (const Json& v : value) {
        const auto n = Numbers(v, what, 2);
        if (!pairs.empty() && n[0] <= pairs.back().x)
            throw Fault(Text("the first numbers in \"", what, "\" must rise"));
        pairs.push_back({n[0], n[1]});
    }
    return pairs;
}

std::string Word(const Json& value, const char* what) {
    if (!value.is_string()) throw Fault(Text("\"", what, "\" needs a text instead of ", value.dump()));
    return value.get<std::string>();
}

Finish ToFinish(const Json& value, const char* what) {
    const auto n = Numbers(value, what, 4, 0, 2);
    if (const auto finish = Finish::From(std::span(n).first<4>())) return *finish;
    throw Fault(Text("\"", what, "\" has an unknown effect, ", n[3]));
}

Color ToColor(const Json& value, const char* what) {
    Color color;
    if (!Color::Parse(Word(value, what), color)) throw Fault(Text("\"", what, "\": ", value.dump(), " is no colour"));
    return color;
}

/// Finds colours by name: in the car's own paint, then in its rarity's, then in the common one.
class Paints {
public:
    Paints(const Json& file, const Json& rarity, const Json& car)
        : finishes(Get(file, "finishes")), usual(Word(Get(rarity, "finish"), "finish")) {
        for (const Json* from : {&car, &rarity, &file})
            if (const auto found = from->find("paint"); found != from->end()) lists.push_back(&*found);
    }

    Coat Find(const std::string& name, int depth = 0) const {
        for (const Json* list : lists)
            if (const auto found = list->find(name); found != list->end()) {
                const std::string text = Word(*found, name.c_str());
                if (!text.starts_with('#')) {
                    if (depth > 8) throw Fault(Text("the colour \"", name, "\" leads back to itself"));
                    return Find(text, depth + 1);
                }
                const std::size_t space = text.find(' ');
                const std::string finish = space == std::string::npos ? usual : text.substr(space + 1);
                if (!finishes.contains(finish)) throw Fault(Text("there is no finish \"", finish, "\""));
                return {ToColor(text.substr(0, space), name.c_str()), ToFinish(finishes.at(finish), finish.c_str())};
            }
        throw Fault(Text("there is no colour \"", name, "\""));
    }

    Coat Find(const Json& object, const char* key, const char* otherwise) const {
        const auto found = object.find(key);
        return Find(found == object.end() ? otherwise : Word(*found, key));
    }

private:
    const Json& finishes;
    std::string usual;
    std::vector<const Json*> lists;
};

CarPart ToPart(const Json& value, CarPart::Place place, const Paints& paints) {
    struct Kind {
        const char* name;
        CarPart::Kind kind;
        bool hasAxis;
        std::size_t least, most;  // how many sizes
    };
    static constexpr Kind kinds[] = {{"box", CarPart::Box, false, 4, 5},    {"cyl", CarPart::Cylinder, true, 2, 3},
                                     {"cone", CarPart::Cone, true, 2, 3},   {"lamp", CarPart::Lamp, true, 2, 2},
                                     {"ball", CarPart::Ball, false, 1, 3},  {"fin", CarPart::Fin, false, 5, 5},
                                     {"guard", CarPart::Guard, false, 4, 4}};

    if (!value.is_array() || value.size() < 5) throw Fault(Text("a part needs more than ", value.dump()));
    const std::string name = Word(value[0], "part");
    const auto kind = std::find_if(std::begin(kinds), std::end(kinds), [&](const Kind& k) { return name == k.name; });
    if (kind == std::end(kinds)) throw Fault(Text("there is no part \"", name, "\""));

    CarPart part;
    part.kind = kind->kind;
    part.place = place;
    part.coat = paints.Find(Word(value[1], "colour"));
    for (int i = 0; i < 3; i++) part.at[i] = Number(value[2 + i], name.c_str());
    std::size_t next = 5;
    if (kind->hasAxis) {
        const std::string axis = value.size() > next ? Word(value[next++], name.c_str()) : "";
        if (axis != "x" && axis != "y" && axis != "z") throw Fault(Text("\"", name, "\" needs an axis x, y or z"));
        part.axis = axis[0] - 'x';
    }
    const std::size_t count = value.size() - next;
    if (count < kind->least || count > kind->most)
        throw Fault(Text("\"", name, "\" can't have ", count, " sizes: ", value.dump()));
    for (std::size_t i = 0; i < count; i++) {
        const bool isLength = i < (part.kind == CarPart::Guard ? 2u : 3u);
        part.sizes[i] = Number(value[next + i], name.c_str(), isLength ? 0.1f : -200.0f);
    }
    if (part.kind == CarPart::Cylinder && count < 3) part.sizes[2] = part.sizes[0];
    if (part.kind == CarPart::Ball && count < 3) part.sizes[1] = part.sizes[2] = part.sizes[0];
    return part;
}

void ReadParts(const Json& lists, const Paints& paints, std::vector<CarPart>& out) {
    static constexpr std::pair<const char*, CarPart::Place> places[] = {{"free", CarPart::Free},
                                                                        {"front", CarPart::Front},
                                                                        {"back", CarPart::Back},
                                                                        {"side", CarPart::Side},
                                                                        {"top", CarPart::Top}};
    for (const auto& [name, list] : lists.items()) {
        const auto place =
            std::find_if(std::begin(places), std::end(places), [&](const auto& p) { return name == p.first; });
        if (place == std::end(places)) throw Fault(Text("there is no place \"", name, "\" for parts"));
        for (const Json& part : list) out.push_back(ToPart(part, place->second, paints));
    }
}

CarDecal ToDecal(const Json& value, const Paints& paints) {
    if (!value.is_array() || value.size() < 5) throw Fault(Text("a decal needs more than ", value.dump()));
    CarDecal decal;
    decal.kind = Word(value[0], "decals");
    if (DecalReach(decal.kind) == Vec2(0)) throw Fault(Text("there is no decal \"", decal.kind, "\""));
    decal.coat = paints.Find(Word(value[1], "decals"));
    decal.at = {Number(value[2], "decals"), Number(value[3], "decals")};
    decal.size = Number(value[4], "decals", 1, 100);
    if (value.size() > 5) decal.digits = Word(value[5], "decals");
    decal.digitCoat = paints.Find(value.size() > 6 ? Word(value[6], "decals") : "dark");
    decal.onTop = value.size() > 7 && value[7] == "top";
    return decal;
}

CarCabin ToCabin(const Json& value, const Paints& paints) {
    CarCabin cabin;
    const auto foot = Numbers(Get(value, "foot"), "foot", 2), roof = Numbers(Get(value, "roof"), "roof", 4);
    cabin.footRear = foot[0];
    cabin.footFront = foot[1];
    cabin.roofRear = {roof[0], roof[1]};
    cabin.roofFront = {roof[2], roof[3]};
    if (cabin.footRear >= cabin.footFront || cabin.roofRear.x >= cabin.roofFront.x)
        throw Fault("\"cabin\" must name its rear before its front");
    Read(value, "w", cabin.width, 1, 100);
    Read(value, "top", cabin.top, 1, 100);
    Read(value, "round", cabin.round, 0, 20);
    Read(value, "post", cabin.post, 0, 20);
    Read(value, "bow", cabin.bow, 0, 20);
    Read(value, "belt", cabin.belt, 0, 20);
    Read(value, "edge", cabin.edge, 0, 20);
    Read(value, "bevel", cabin.bevel, 0, 20);
    cabin.windows = {{0.02f, 0.47f}, {0.52f, 0.98f}};
    if (value.contains("win")) cabin.windows = Pairs(value["win"], "win", 0);
    cabin.glassFront = value.value("front", true);
    cabin.glassRear = value.value("rear", true);
    cabin.roof = paints.Find(value, "color", "body");
    cabin.posts = paints.Find(value, "posts", "body");
    cabin.beltCoat = paints.Find(value, "beltColor", "body");
    return cabin;
}

CarPlan::Wheels ToWheels(const Json& value) {
    CarPlan::Wheels wheels;
    wheels.x = Numbers(Get(value, "x"), "wheels.x", 0);
    std::sort(wheels.x.begin(), wheels.x.end());
    wheels.radius = Numbers(Get(value, "r"), "wheels.r", 0, 3, 40);
    wheels.radius.resize(wheels.x.size(), wheels.radius.back());
    wheels.width.assign(wheels.x.size(), Number(Get(value, "w"), "wheels.w", 1, 40));
    Read(value, "wr", wheels.width.front(), 1, 40);
    Read(value, "gap", wheels.gap, 0, 10);
    wheels.open = value.value("open", false);
    float track = 54;
    Read(value, "track", track, 10, 150);
    if (value.contains("tracks")) wheels.track = Numbers(value["tracks"], "wheels.tracks", wheels.x.size(), 2, 150);
    else wheels.track.assign(wheels.x.size(), track);
    const std::string style = value.value("style", "");
    static constexpr const char* styles[] = {"", "fat", "wall", "disc"};
    const auto found = std::find(std::begin(styles), std::end(styles), style);
    if (found == std::end(styles)) throw Fault(Text("there is no style \"", style, "\" of wheels"));
    wheels.style = static_cast<CarPlan::Wheels::Style>(found - std::begin(styles));
    return wheels;
}

/// What players can paint over: the sheet metal with all that is printed on it, and parts in the same colours.
void MarkPaint(CarPlan& plan) {
    std::vector<Coat*> sheet{&plan.lower, &plan.upper, &plan.edge, &plan.deck};
    for (CarPlan::Stripe& stripe : plan.stripes) sheet.push_back(&stripe.coat);
    for (CarPlan::Zone& zone : plan.zones) sheet.push_back(&zone.coat);
    for (CarCabin& cabin : plan.cabin) sheet.insert(sheet.end(), {&cabin.roof, &cabin.posts, &cabin.beltCoat});
    for (CarPart& part : plan.parts)
        part.coat.isPaint = std::any_of(sheet.begin(), sheet.end(), [&](const Coat* coat) {
            return coat->color == part.coat.color && coat->finish == part.coat.finish;
        });
    for (CarDecal& decal : plan.decals) sheet.insert(sheet.end(), {&decal.coat, &decal.digitCoat});
    for (Coat* coat : sheet) coat->isPaint = true;
}

CarPlan ToPlan(const Json& file, const Json& rarity, const Json& car) {
    const std::string body = Word(Get(car, "body"), "body");
    const Json& bodies = Get(file, "bodies");
    if (!bodies.contains(body)) throw Fault(Text("there is no body \"", body, "\""));
    Json shape = bodies.at(body);
    if (car.contains("shape")) shape.merge_patch(car["shape"]);
    const Paints paints(file, rarity, car);

    CarPlan plan;
    const auto size = Numbers(Get(shape, "size"), "size", 2, 10, 200);
    plan.length = size[0];
    plan.width = size[1];
    plan.wheels = ToWheels(Get(shape, "wheels"));
    plan.line = Pairs(Get(shape, "line"), "line", 2);
    Read(shape, "sill", plan.sill, 1, 60);
    Read(shape, "noseUp", plan.noseUp, 0, 20);
    Read(shape, "tailUp", plan.tailUp, 0, 20);
    Read(shape, "nose", plan.nose, 0.01f, 200);
    Read(shape, "tail", plan.tail, 0.01f, 200);
    plan.round = shape.contains("round");
    Read(shape, "flare", plan.flare, 0, 20);
    Read(shape, "tuck", plan.tuck, 0, 20);
    Read(shape, "waist", plan.waist, 0, 1);
    Read(shape, "bevel", plan.bevel, 0, 20);
    Read(shape, "lean", plan.lean, 0, 20);
    Read(shape, "end", plan.end, 0.1f, 20);
    if (shape.contains("pit")) {
        const auto pit = Numbers(shape["pit"], "pit", 4);
        if (pit[0] >= pit[1] || pit[0] < -plan.length / 2 || pit[1] > plan.length / 2 || pit[2] <= 0 || pit[3] <= 0)
            throw Fault("\"pit\" must lie within the body, with a width and a depth");
        plan.pit = {{pit[0], pit[1], pit[2], pit[3]}};
    }
    if (shape.contains("stripes"))
        for (const Json& s : shape["stripes"]) {
            if (!s.is_array() || s.size() < 2) throw Fault("\"stripes\" needs from and to");
            plan.stripes.push_back({Number(s[0], "stripes", 0), Number(s[1], "stripes", 0),
                                    paints.Find(s.size() > 2 ? Word(s[2], "stripes") : "stripe")});
        }
    if (shape.contains("zones"))
        for (const Json& z : shape["zones"]) {
            if (!z.is_array() || z.size() < 3) throw Fault("\"zones\" needs from, to and a colour");
            plan.zones.push_back({Number(z[0], "zones"), Number(z[1], "zones"), paints.Find(Word(z[2], "zones")),
                                  z.size() > 3 && z[3] == "top"});
        }
    if (shape.contains("doors"))
        for (const Json& d : shape["doors"]) {
            const auto n = Numbers(d, "doors", 2);
            plan.doors.push_back({n[0], n[1]});
        }
    if (shape.contains("mirror")) {
        const auto n = Numbers(shape["mirror"], "mirror", 3);
        plan.mirror = {{n[0], n[1], n[2]}};
    }
    if (shape.contains("cabin")) plan.cabin = {ToCabin(shape["cabin"], paints)};
    for (const char* key : {"parts", "more"})
        if (shape.contains(key)) ReadParts(shape[key], paints, plan.parts);
    if (shape.contains("decals"))
        for (const Json& d : shape["decals"]) plan.decals.push_back(ToDecal(d, paints));

    plan.lower = paints.Find(shape, "lower", "body");
    plan.upper = paints.Find(shape, "upper", "body");
    plan.edge = paints.Find(shape, "edge", "body");
    plan.deck = paints.Find(shape, "deck", "body");
    for (const auto& [name, coat] :
         {std::pair("dark", &plan.dark), std::pair("inside", &plan.inside), std::pair("seam", &plan.seam),
          std::pair("tyre", &plan.tyre), std::pair("wall", &plan.wall), std::pair("rim", &plan.rim),
          std::pair("hub", &plan.hub), std::pair("ring", &plan.ring), std::pair("bright", &plan.bright),
          std::pair("trim", &plan.trim), std::pair("steel", &plan.steel), std::pair("glass", &plan.glass)})
        *coat = paints.Find(name);
    MarkPaint(plan);
    return plan;
}

struct Book {
    std::vector<Rarity> rarities;
    std::vector<Series> series;
    std::vector<ToyCar> cars;
};

template <class Entry>
int IndexOf(const std::vector<Entry>& list, const std::string& id, const char* what) {
    const auto found = std::find_if(list.begin(), list.end(), [&](const Entry& e) { return e.id == id; });
    if (found == list.end()) throw Fault(Text("there is no ", what, " \"", id, "\""));
    return static_cast<int>(found - list.begin());
}

Book ReadBook() {
    Book book;
    DataReader reader("cars.json");
    /// One faulty entry costs only itself.
    const auto each = [&](const Json& file, const char* list, const auto& read) {
        if (!file.contains(list) || !file[list].is_array())
            return reader.Problem(Text("there is no list \"", list, "\""));
        for (const Json& entry : file[list]) {
            const DataReader::Inside inside(reader, list);
            const Json name = entry.contains("name") ? entry["name"] : entry.contains("id") ? entry["id"] : entry;
            const DataReader::Inside named(reader, name.is_string() ? name.get<std::string>() : name.dump());
            try {
                read(entry);
            } catch (const Fault& fault) {
                reader.Problem(fault.what());
            } catch (const Json::exception& error) {  // a value of another kind, where none was asked about
                reader.Problem(error.what());
            }
        }
    };
    try {
        const Json file = ReadJson(DataFolder() / "cars.json");
        each(file, "rarities", [&](const Json& r) {
            book.rarities.push_back(
                {Word(Get(r, "id"), "id"), ToColor(Get(r, "colour"), "colour"), ToFinish(Get(r, "card"), "card")});
        });
        each(file, "series", [&](const Json& s) {
            book.series.push_back({Word(Get(s, "id"), "id"), Word(Get(s, s.contains("name") ? "name" : "id"), "name"),
                                   ToColor(Get(s, "colour"), "colour"), ToColor(Get(s, "dark"), "dark"),
                                   Word(Get(s, "pattern"), "pattern"), Pairs(Get(s, "cardTop"), "cardTop", 2),
                                   ToFinish(Get(s, "box"), "box")});
        });
        each(file, "cars", [&](const Json& c) {
            ToyCar car;
            car.id = static_cast<int>(Number(Get(c, "id"), "id", 1, 1e6f));
            for (const ToyCar& other : book.cars)
                if (other.id == car.id) throw Fault(Text("the id ", car.id, " belongs to ", other.name));
            car.name = Word(Get(c, "name"), "name");
            car.type = Word(Get(c, "type"), "type");
            car.series = IndexOf(book.series, Word(Get(c, "series"), "series"), "series");
            const std::string rarity = Word(Get(c, "rarity"), "rarity");
            car.rarity = IndexOf(book.rarities, rarity, "rarity");
            car.souvenir = c.value("souvenir", false);
            for (const Json& r : file["rarities"])
                if (r.value("id", "") == rarity) car.plan = ToPlan(file, r, c);
            book.cars.push_back(std::move(car));
        });
    } catch (const FileError& error) {
        LogError("No toy cars: ", error.what());
    }
    return book;
}

std::optional<Book> theBook;

const Book& GetBook() {
    if (!theBook) theBook = ReadBook();
    return *theBook;
}

const bool checked = engine::DataCheck::Register("cars.json", [] { ReadBook(); });

}  // namespace

const std::vector<ToyCar>& ToyCars::All() { return GetBook().cars; }
const std::vector<Rarity>& ToyCars::Rarities() { return GetBook().rarities; }
const std::vector<Series>& ToyCars::AllSeries() { return GetBook().series; }

const ToyCar* ToyCars::Find(int id) {
    const auto found = std::find_if(All().begin(), All().end(), [&](const ToyCar& c) { return c.id == id; });
    return found == All().end() ? nullptr : &*found;
}

const ToyCar* ToyCars::Find(std::string_view id) {
    int number = 0;
    const auto read = std::from_chars(id.data(), id.data() + id.size(), number);
    return read.ec == std::errc() && read.ptr == id.data() + id.size() ? Find(number) : nullptr;
}

const ToyCar* ToyCars::Find(int series, int rarity) {
    for (const ToyCar& car : All())
        if (car.series == series && car.rarity == rarity && !car.souvenir) return &car;
    return nullptr;
}

const Series* ToyCars::FindSeries(std::string_view id) {
    for (const Series& series : AllSeries())
        if (series.id == id) return &series;
    return nullptr;
}

void ToyCars::Clear() { theBook.reset(); }

}  // namespace cars
