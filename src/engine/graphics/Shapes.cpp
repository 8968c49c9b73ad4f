#include "engine/graphics/Shapes.h"

#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/data/DataCheck.h"
#include "engine/data/data.h"
#include "engine/data/json.h"
#include "engine/graphics/Palette.h"
#include "engine/graphics/RenewShape.h"
#include "engine/graphics/Scenery.h"
#include "engine/graphics/ShapeReader.h"

#include <nlohmann/json.hpp>

#include <charconv>
#include <map>
#include <set>

namespace engine {
namespace {

using Bodies = std::shared_ptr<const std::vector<Solid>>;

struct Built {
    std::shared_ptr<const Mesh> meshes[3];
    Bodies solids;
};

struct Store {
    std::map<std::string, Built, std::less<>> built;
    std::map<std::string, std::shared_ptr<const Json>, std::less<>> files;  // null: there is none
    std::set<std::string, std::less<>> missing;                             // already complained about
    std::set<std::string, std::less<>> underWay;                            // a shape may not contain itself
};
Store& Kept() {
    static Store& store = *new Store;
    return store;
}
std::map<std::string, Shapes::Source, std::less<>>& ShapeSources() {
    static auto& sources = *new std::map<std::string, Shapes::Source, std::less<>>;
    return sources;
}

/// "shop/counter width=2 text='Till 1'": a file and the values that it is to use instead of its own.
struct Wanted {
    std::string file;
    Values changes;
};
Wanted Split(std::string_view name) {
    Wanted wanted{std::string(name.substr(0, name.find(' '))), {}};
    name.remove_prefix(wanted.file.size());
    while (true) {
        while (name.starts_with(' ')) name.remove_prefix(1);
        const std::size_t equals = name.find('=');
        if (equals == std::string_view::npos) return wanted;
        const std::string key(name.substr(0, equals));
        name.remove_prefix(equals + 1);
        const bool quoted = name.starts_with('\'');
        if (quoted) name.remove_prefix(1);
        const std::string_view value = name.substr(0, name.find(quoted ? '\'' : ' '));
        name.remove_prefix(std::min(name.size(), value.size() + 1));
        double number = 0;
        const auto [end, error] = std::from_chars(value.data(), value.data() + value.size(), number);
        if (!quoted && error == std::errc() && end == value.data() + value.size()) wanted.changes[key] = number;
        else wanted.changes[key] = std::string(value);
    }
}

std::shared_ptr<const Json> File(const std::string& name) {
    const auto [found, isNew] = Kept().files.try_emplace(name);
    if (!isNew) return found->second;
    const std::string shown = "shapes/" + name + ".json";
    if (!std::filesystem::exists(DataFolder() / shown)) return nullptr;
    try {
        found->second = std::make_shared<Json>(ReadJson(DataFolder() / shown));
    } catch (const FileError& e) {
        DataReader(shown).Problem(e.what());
    }
    return Kept().files[name];
}

/// What stands in for a shape that doesn't exist.
Mesh PlainBox() {
    MeshBuilder builder(Detail::Near);
    builder.Box(Vec3(0.3f), {});
    return builder.Take();
}

/// Null when there is no such shape.
const Built* Build(std::string_view name, Detail detail) {
    Store& kept = Kept();
    const std::size_t colon = name.find(':');
    const auto source =
        colon == std::string_view::npos ? ShapeSources().end() : ShapeSources().find(name.substr(0, colon));
    if (source == ShapeSources().end() && detail == Detail::Hand) detail = Detail::Near;  // files know two versions
    const auto level = static_cast<std::size_t>(detail);
    const auto known = kept.built.find(name);
    if (known != kept.built.end() && known->second.meshes[level]) return &known->second;

    Mesh mesh;
    std::vector<Solid> solids;
    if (source != ShapeSources().end()) {
        std::optional<Mesh> made = source->second(name.substr(colon + 1), detail);
        if (!made) return nullptr;
        mesh = std::move(*made);
        const Bounds bounds = mesh.GetBounds();
        Solid around{Solid::Kind::Box, bounds.Center(), bounds.Size()};
        around.shades = false;
        if (!bounds.Empty()) solids.push_back(around);
    } else {
        const Wanted wanted = Split(name);
        const std::shared_ptr<const Json> file = File(wanted.file);
        if (!file) return nullptr;
        // What is never seen from close by needs no finer version.
        const auto distant = file->find("distant");
        if (detail != Detail::Far && distant != file->end() && *distant == true) {
            const Built* far = Build(name, Detail::Far);
            if (!far) return nullptr;
            Built& same = kept.built.find(name)->second;
            same.meshes[level] = far->meshes[static_cast<std::size_t>(Detail::Far)];
            return &same;
        }
        DataReader reader("shapes/" + wanted.file + ".json");
        const auto [mark, isFirst] = kept.underWay.insert(wanted.file);
        if (!isFirst) {
            reader.Problem("this shape contains itself");
            return nullptr;
        }
        ShapeReader shape(reader, detail);
        shape.Read(*file, wanted.changes);
        kept.underWay.erase(mark);
        mesh = shape.TakeMesh();
        solids = shape.TakeSolids();
    }
    Built& built = kept.built[std::string(name)];
    built.meshes[level] = std::make_shared<const Mesh>(std::move(mesh));
    if (detail != Detail::Far || !built.solids)
        built.solids = std::make_shared<const std::vector<Solid>>(std::move(solids));
    return &built;
}

const Built& BuildOrBox(std::string_view name, Detail detail) {
    if (const Built* built = Build(name, detail)) return *built;
    if (Kept().missing.insert(std::string(name)).second)
        DataReader("shapes").Problem(Text("there is no shape '", name, "'"));
    static const Built box = [] {
        Built plain;
        for (auto& mesh : plain.meshes) mesh = std::make_shared<const Mesh>(PlainBox());
        plain.solids =
            std::make_shared<const std::vector<Solid>>(1, Solid{Solid::Kind::Box, {0, 0.15f, 0}, Vec3(0.3f)});
        return plain;
    }();
    return box;
}

const bool shapesChecked = DataCheck::Register("shapes", [] {
    for (const std::string& name : JsonFilesIn(DataFolder() / "shapes"))
        for (const Detail detail : {Detail::Far, Detail::Near}) Shapes::Get(name, detail);
});

}  // namespace

std::shared_ptr<const Mesh> Shapes::Get(std::string_view name, Detail detail) {
    const Built& built = BuildOrBox(name, detail);
    const auto& mesh = built.meshes[static_cast<std::size_t>(detail)];
    return mesh ? mesh : built.meshes[static_cast<std::size_t>(Detail::Near)];
}

std::shared_ptr<const std::vector<Solid>> Shapes::Solids(std::string_view name) {
    return BuildOrBox(name, Detail::Near).solids;
}

bool Shapes::Exists(std::string_view name) { return Build(name, Detail::Near) != nullptr; }

bool Shapes::HasFinest(std::string_view name) {
    const std::size_t colon = name.find(':');
    return colon != std::string_view::npos && ShapeSources().contains(name.substr(0, colon));
}

bool Shapes::AddSource(std::string prefix, Source build) {
    ShapeSources()[std::move(prefix)] = std::move(build);
    return true;
}

void RenewShape(std::string_view name) {
    const auto known = Kept().built.find(name);
    if (known == Kept().built.end()) return;
    Kept().built.erase(known);
    Scenery::Get().ShapeChanged(name);
}

void Shapes::Clear() {
    Kept() = {};
    Palette::Clear();
}

void ReadData(const Json& value, ShapeName& out, DataReader& reader) {
    if (!value.is_string()) return reader.Problem("expected the name of a shape");
    const std::string& name = value.get_ref<const std::string&>();
    out.name = name;
    if (name.empty() || Shapes::Exists(name)) return;
    Kept().missing.insert(name);
    reader.Problem(Text("there is no shape '", name, "'"));
}

}  // namespace engine
