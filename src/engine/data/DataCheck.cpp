#include "engine/data/DataCheck.h"

#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/data/DataReader.h"
#include "engine/data/Scenes.h"
#include "engine/data/Template.h"
#include "engine/data/json.h"

#include <nlohmann/json.hpp>

#include <map>
#include <set>

namespace engine {
namespace {

std::multimap<std::string, void (*)()>& Checks() {
    static auto& checks = *new std::multimap<std::string, void (*)()>;
    return checks;
}

std::vector<void (*)(const SceneObject&, DataReader&)>& ObjectChecks() {
    static auto& checks = *new std::vector<void (*)(const SceneObject&, DataReader&)>;
    return checks;
}

void CheckAssets() { Assets::All<Asset>(); }

void CheckTemplates() {
    for (const Template* pattern : std::vector(Template::All()))  // what one refers to may add another
        DataCheck::LookAt(pattern->Original(), "templates/" + pattern->Id());
}

/// Those that another includes are read with it, for they may refer to each other.
void CheckScenes() {
    const std::vector<std::string> all = Scenes::All();
    std::set<std::string> included;
    for (const std::string& name : all) {
        try {
            const Json scene = ReadJson(DataFolder() / "scenes" / (name + ".json"));
            if (scene.is_object() && scene.contains("include"))
                for (const Json& one : scene["include"])
                    if (one.is_string()) included.insert(one.get<std::string>());
        } catch (const FileError&) {  // named when it is built
        }
    }
    for (const std::string& name : all)
        if (!included.contains(name)) Scenes::Check(name);
}

const bool registered = DataCheck::Register("assets", CheckAssets) &&
                        DataCheck::Register("templates", CheckTemplates) && DataCheck::Register("scenes", CheckScenes);

}  // namespace

bool DataCheck::Register(std::string entry, void (*check)()) {
    Checks().emplace(std::move(entry), check);
    return true;
}

bool DataCheck::RegisterObjects(void (*check)(const SceneObject&, DataReader&)) {
    ObjectChecks().push_back(check);
    return true;
}

void DataCheck::LookAt(const SceneObject& root, const std::string& file) {
    DataReader reader(file);
    for (const auto check : ObjectChecks()) check(root, reader);
}

std::vector<std::string> DataCheck::Run() {
    DataReader::ForgetProblems();
    World::Get().Clear();
    SetDataFolder(DataFolder());  // so that everything is read anew
    Assets::Clear();
    Template::Clear();

    std::set<std::string> present;
    for (const auto& entry : std::filesystem::directory_iterator(DataFolder()))
        present.insert(entry.path().filename().string());
    for (const std::string& entry : present)
        if (!Checks().contains(entry)) DataReader(entry).Problem("nothing in the game reads this");
    for (const auto& [entry, check] : Checks()) {
        if (!present.contains(entry)) continue;
        try {
            check();
        } catch (const std::exception& e) {
            DataReader(entry).Problem(e.what());
        }
    }
    World::Get().Clear();
    return DataReader::Problems();
}

}  // namespace engine
