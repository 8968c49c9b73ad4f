#include "engine/data/Scenes.h"

#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/data/DataCheck.h"
#include "engine/data/ObjectLoader.h"
#include "engine/data/describe.h"
#include "engine/data/json.h"
#include "engine/graphics/Window.h"

#include <nlohmann/json.hpp>

#include <algorithm>
#include <chrono>

namespace engine {
namespace {

std::string active;
std::shared_ptr<Scenes::Loading> current;

std::string FileOf(const std::string& scene) { return "scenes/" + scene + ".json"; }

/// Reads one file and notes those that it includes. Throws FileError.
std::shared_ptr<Json> ReadScene(const std::string& scene, std::vector<std::string>& names, std::size_t at) {
    auto content = std::make_shared<Json>(ReadJson(DataFolder() / FileOf(scene)));
    if (!content->is_object()) throw FileError(FileOf(scene) + ": expected \"include\" and \"objects\" in { }");
    for (const auto& [key, value] : content->items())
        if ((key != "include" && key != "objects") || !value.is_array())
            throw FileError(FileOf(scene) + ": expected a list \"include\" or \"objects\", not \"" + key + "\"");
    std::vector<std::string> included;
    if (content->contains("include")) included = content->at("include").get<std::vector<std::string>>();
    for (const std::string& one : included)
        if (std::find(names.begin(), names.end(), one) != names.end())
            throw FileError(FileOf(scene) + ": '" + one + "' is included twice");
    names.insert(names.begin() + static_cast<std::ptrdiff_t>(at), included.begin(), included.end());
    return content;
}

using Files = std::vector<std::pair<std::string, std::shared_ptr<Json>>>;

std::vector<SceneObject*> Build(const Files& files, Transform* parent) {
    const World::Building asleep;
    ObjectLoader loader;
    std::vector<SceneObject*> made;
    for (const auto& [name, content] : files)
        if (content->contains("objects"))
            for (const Json& object : (*content)["objects"])
                if (SceneObject* one = loader.Make(object, FileOf(name), parent)) made.push_back(one);
    loader.Fill();
    return made;
}

void Switch(const std::string& name, const Files& files) {
    World::Get().ClearScene();
    active = name;
    const std::vector<SceneObject*> made = Build(files, nullptr);
    Scenes::activeSceneChanged.Raise();
    World::Get().Wake(made);
    Scenes::sceneLoaded.Raise();
}

Files ReadAll(const std::string& name) {
    Files files;
    std::vector<std::string> names{name};
    for (std::size_t i = 0; i < names.size(); ++i) files.emplace_back(names[i], ReadScene(names[i], names, i + 1));
    return files;
}

}  // namespace

bool Scenes::Load(const std::string& name) {
    Files files;
    try {
        files = ReadAll(name);
    } catch (const std::exception& e) {
        DataReader(FileOf(name)).Problem(e.what());
        return false;
    }
    if (current) current->failed = current->done = true;
    current.reset();
    Switch(name, files);
    return true;
}

const std::string& Scenes::Active() { return active; }

std::shared_ptr<Scenes::Loading> Scenes::LoadAsync(const std::string& name) {
    if (current) current->failed = current->done = true;  // the newer wish wins
    current = std::make_shared<Loading>();
    current->name = name;
    current->files = {name};
    return current;
}

void Scenes::RunFrame() {
    if (!current) return;
    const std::shared_ptr<Loading> loading = current;
    if (loading->read.size() < loading->files.size()) {
        using Clock = std::chrono::steady_clock;
        const auto begun = Clock::now();
        // Without a window no frame has to be on time, and a test has the same frames on every machine.
        const auto hasTime = [&] { return !Window::Get() || Clock::now() - begun < std::chrono::milliseconds(12); };
        try {
            for (std::size_t next = loading->read.size(); next < loading->files.size() && hasTime(); ++next)
                loading->read.emplace_back(loading->files[next],
                                           ReadScene(loading->files[next], loading->files, next + 1));
        } catch (const std::exception& e) {
            DataReader(FileOf(loading->name)).Problem(e.what());
            loading->failed = loading->done = true;
            current.reset();
            return;
        }
        loading->progress = 0.9f * static_cast<float>(loading->read.size()) / static_cast<float>(loading->files.size());
    } else if (loading->allowSwitch) {
        current.reset();
        Files files;
        for (const auto& [name, content] : loading->read)
            files.emplace_back(name, std::static_pointer_cast<Json>(content));
        Switch(loading->name, files);
        loading->progress = 1;
        loading->done = true;
    }
}

std::vector<SceneObject*> Scenes::Add(const std::string& name, Transform* parent) {
    try {
        const std::vector<SceneObject*> made = Build(ReadAll(name), parent);
        World::Get().Wake(made);
        return made;
    } catch (const std::exception& e) {
        DataReader(FileOf(name)).Problem(e.what());
        return {};
    }
}

void Scenes::Check(const std::string& name) {
    try {
        for (const SceneObject* object : Build(ReadAll(name), nullptr)) DataCheck::LookAt(*object, FileOf(name));
    } catch (const std::exception& e) {
        DataReader(FileOf(name)).Problem(e.what());
    }
    World::Get().ClearScene();
}

std::vector<std::string> Scenes::All() { return JsonFilesIn(DataFolder() / "scenes"); }

}  // namespace engine
