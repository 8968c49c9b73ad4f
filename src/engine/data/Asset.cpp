/*
 * Loads the game's assets from JSON files into one store and finds them by id or by bare name.
 * Loading runs at the first lookup, in three passes: make and index the objects, read their
 * fields, then call WhenLoaded. Problems in the data go to a DataReader. Copies live in the same
 * store but outside the lookup, until Forget or Clear removes them.
 */
#include "engine/data/Asset.h"

#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/data/describe.h"
#include "engine/data/json.h"

#include <nlohmann/json.hpp>

#include <algorithm>

namespace engine {
namespace {

struct Store {
    bool loaded = false;
    std::vector<std::unique_ptr<Asset>> assets;  // as written
    // Plain pointers to what `assets` owns. Several assets may share an id when their types
    // differ, and a name when their folders do.
    std::unordered_map<std::string, std::vector<Asset*>> byId, byName;
    std::vector<std::unique_ptr<Asset>> copies;
};
Store& Kept() {
    static Store& store = *new Store;
    return store;
}

}  // namespace

void Assets::Load() {
    Store& store = Kept();
    if (store.loaded) return;
    // Set before the work, so that a lookup made during loading sees the assets made so far
    // instead of loading again.
    store.loaded = true;

    struct Unread {
        Asset* asset;
        const Type* type;
        std::string file;
        Json fields;
    };
    std::vector<Unread> unread;
    for (const std::string& file : JsonFilesIn(DataFolder() / "assets")) {
        const std::string shown = "assets/" + file + ".json";
        DataReader reader(shown);
        Json content;
        try {
            content = ReadJson(DataFolder() / shown);
        } catch (const FileError& e) {
            reader.Problem(e.what());
            continue;
        }
        // The file "food/fruit" gives "food/", so its asset "Apple" has the id "food/Apple"; the
        // file's own name is no part of it.
        const std::string folder = file.substr(0, file.rfind('/') == std::string::npos ? 0 : file.rfind('/') + 1);
        for (auto& [typeName, items] : content.items()) {
            const Type* type = Types::Find(typeName);
            // A trial object shows whether the type derives from Asset, which the static_cast
            // further down relies on.
            std::unique_ptr<Referable> probe = type && type->make && !type->isComponent ? type->make() : nullptr;
            if (!dynamic_cast<Asset*>(probe.get()) || !items.is_object()) {
                reader.Problem(Text("'", typeName, "' is no kind of asset, or has no assets in { }"));
                continue;
            }
            for (auto& [name, fields] : items.items()) {
                std::unique_ptr<Asset> asset(static_cast<Asset*>(type->make().release()));
                asset->id = folder + name;
                // Runs before the new asset is listed, or it would find itself. A duplicate is
                // reported but kept, and Find then returns the earlier one.
                for (const Asset* same : store.byId[asset->id])
                    if (Types::Of(*same) == type) reader.Problem(Text("the id '", asset->id, "' is used twice"));
                store.byId[asset->id].push_back(asset.get());
                store.byName[name].push_back(asset.get());
                unread.push_back({asset.get(), type, shown, std::move(fields)});
                store.assets.push_back(std::move(asset));
            }
        }
    }
    // All objects exist by now, so a field that looks up another asset can find it whatever the
    // order of the files.
    for (const Unread& one : unread) {
        DataReader reader(one.file);
        const DataReader::Inside inside(reader, one.asset->Name());
        if (!one.fields.is_object()) {
            reader.Problem("expected fields in { }");
            continue;
        }
        for (const auto& [key, value] : one.fields.items()) {
            const DataReader::Inside deeper(reader, key);
            if (const Field* field = one.type->FindField(key)) field->read(*one.asset, value, reader);
            else reader.Problem(Text(one.type->name, " has no field of this name"));
        }
    }
    // A pass of its own: WhenLoaded may count on the fields of other assets, but not on their
    // WhenLoaded having run.
    for (const Unread& one : unread) {
        try {
            one.asset->WhenLoaded();
        } catch (const std::exception& e) {
            DataReader(one.file).Problem(Text("'", one.asset->Name(), "' is faulty: ", e.what()));
        }
    }
}

Asset* Assets::Find(std::string_view id, bool (*fits)(const Referable&)) {
    Load();
    const auto search = [&](const auto& map, bool onlyOne) -> Asset* {
        const auto found = map.find(std::string(id));
        if (found == map.end()) return nullptr;
        Asset* match = nullptr;
        for (Asset* asset : found->second) {
            if (!fits(*asset)) continue;
            // A bare name that fits two assets finds none, rather than whichever was loaded first.
            if (match && onlyOne) return nullptr;
            if (!match) match = asset;
        }
        return match;
    };
    if (Asset* exact = search(Kept().byId, false)) return exact;
    return search(Kept().byName, true);
}

std::vector<Asset*> Assets::In(std::string_view folder) {
    Load();
    std::vector<Asset*> found;
    // The slash keeps "food" from matching ids in "foodstuff/".
    const std::string start = std::string(folder) + "/";
    for (const auto& asset : Kept().assets)
        if (folder.empty() || asset->id.starts_with(start)) found.push_back(asset.get());
    return found;
}

Asset& Assets::CopyAsset(const Asset& original) {
    const Type* type = Types::Of(original);
    if (!type || !type->make)
        throw std::logic_error("an asset of an unregistered type can't be copied: " + original.id);
    std::unique_ptr<Asset> copy(static_cast<Asset*>(type->make().release()));
    copy->id = original.id;
    for (const Field& field : type->fields) field.copy(original, *copy, {});
    // Needs the copied fields, so it comes after them. If it throws, the copy is destroyed and the
    // exception reaches the caller.
    copy->WhenLoaded();
    Kept().copies.push_back(std::move(copy));
    return *Kept().copies.back();
}

void Assets::Forget(Asset& copy) {
    // Destroys the copy, so references to it end here; an asset that is no copy is left alone.
    std::erase_if(Kept().copies, [&](const auto& asset) { return asset.get() == &copy; });
}

// Destroys originals and copies alike, so earlier pointers are void. `loaded` is false again, and
// the next lookup reads the files afresh.
void Assets::Clear() { Kept() = {}; }

}  // namespace engine
