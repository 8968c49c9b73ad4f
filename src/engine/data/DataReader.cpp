#include "engine/data/DataReader.h"

#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/data/Template.h"
#include "engine/data/describe.h"

#include <nlohmann/json.hpp>

#include <mutex>

namespace engine {
namespace {

std::vector<std::string> problems;
std::mutex guard;  // prints are painted on several threads

}  // namespace

DataReader::Inside::Inside(DataReader& reader, std::string_view step) : reader(reader), length(reader.place.size()) {
    if (!reader.place.empty()) reader.place += '/';
    reader.place += step;
}

void DataReader::Problem(const std::string& text) {
    const std::string named = (DataFolder() / file).string() + ": ";  // as a FileError begins
    const std::lock_guard lock(guard);
    problems.push_back(file + (place.empty() ? "" : ", " + place) + ": " +
                       (text.starts_with(named) ? text.substr(named.size()) : text));
    LogError(problems.back());
}

const std::vector<std::string>& DataReader::Problems() { return problems; }
void DataReader::ForgetProblems() { problems.clear(); }

SceneObject* DataReader::FindObject(std::string_view path) {
    if (path.starts_with("template:")) {
        const Template* found = Template::Find(path.substr(9));
        if (found) return &found->Original();
        Problem(Text("there is no template '", path.substr(9), "'"));
        return nullptr;
    }
    std::string_view rest = path;
    if (object && !path.starts_with('/')) {
        const Transform* from = &object->GetTransform();
        for (; from && rest.starts_with("../"); rest.remove_prefix(3)) from = from->Parent();
        for (; from; from = from->Parent())
            if (Transform* found = from->Find(rest)) return &found->Object();
    }
    SceneObject* found = World::Get().Find(rest);
    if (!found) {
        Problem(Text("there is no object '", path, "' here"));
    } else if (object && object->GetTransform().Root().Object().IsTemplate()) {
        Problem(Text("a template outlives the scene, so it can't name '", path, "'"));
        return nullptr;
    }
    return found;
}

Referable* DataReader::FindReference(std::string_view text, bool (*fits)(const Referable&)) {
    const std::size_t colon = text.rfind(':');
    const bool typed = colon != std::string_view::npos && !text.substr(0, colon + 1).ends_with("template:");
    SceneObject* found = FindObject(typed ? text.substr(0, colon) : text);
    if (!found) return nullptr;
    if (typed) {
        Component* component = found->GetComponent(text.substr(colon + 1));
        if (component && fits(*component)) return component;
    } else {
        for (const auto& component : found->Components())
            if (fits(*component)) return component.get();
    }
    Problem(Text("'", text, "' has no component of the kind that belongs here"));
    return nullptr;
}

Asset* DataReader::FindAsset(std::string_view id, bool (*fits)(const Referable&)) {
    if (Asset* found = Assets::Find(id, fits)) return found;
    if (Template* found = Template::Find(id); found && fits(*found)) return found;
    Problem(Text("there is no asset '", id, "' of the kind that belongs here"));
    return nullptr;
}

void DataReader::ReadBindings(const Json& value, EventBase& event) {
    if (!value.is_array()) return ReadBindings(Json::array({value}), event);
    event.bindings.clear();
    for (const Json& entry : value) {
        const Json& call = entry.is_object() && entry.contains("call") ? entry["call"] : entry;
        if (!call.is_string()) {
            Problem("expected a call such as \"Lid/Squeak:AudioSource.Play\"");
            continue;
        }
        const std::string_view text = call.get_ref<const std::string&>();
        const std::size_t dot = text.rfind('.');
        if (dot == std::string_view::npos || dot == 0) {
            Problem(Text("'", text, "' names no operation; write \"Object:Type.Operation\""));
            continue;
        }
        const std::string_view name = text.substr(dot + 1), before = text.substr(0, dot);
        const std::size_t colon = before.rfind(':');
        SceneObject* target = FindObject(before.substr(0, colon));
        if (!target) continue;

        Binding binding;
        const auto consider = [&](Referable& candidate) {
            const Type* type = binding.operation ? nullptr : Types::Of(candidate);
            if (!type || !(binding.operation = type->FindOperation(name))) return;
            binding.target = &candidate;
        };
        if (colon == std::string_view::npos) {
            consider(*target);
            for (const auto& component : target->Components()) consider(*component);
        } else if (before.substr(colon + 1) == "SceneObject") {
            consider(*target);
        } else if (Component* component = target->GetComponent(before.substr(colon + 1))) {
            consider(*component);
        }
        if (!binding.operation) {
            Problem(Text("there is no operation '", text, "'"));
            continue;
        }

        if (entry.is_object() && entry.contains("with")) {
            const Json with = entry["with"].is_array() ? entry["with"] : Json::array({entry["with"]});
            for (const Json& one : with) {
                if (one.is_boolean()) binding.arguments.emplace_back(one.get<bool>());
                else if (one.is_number_integer()) binding.arguments.emplace_back(one.get<std::int64_t>());
                else if (one.is_number()) binding.arguments.emplace_back(one.get<double>());
                else if (one.is_string()) binding.arguments.emplace_back(one.get<std::string>());
                else if (one.is_object() && one.contains("object"))
                    binding.arguments.emplace_back(Ref<Referable>(FindObject(one["object"].get<std::string>())));
                else if (one.is_object() && one.contains("asset"))
                    binding.arguments.emplace_back(Ref<Referable>(
                        FindAsset(one["asset"].get<std::string>(), [](const Referable&) { return true; })));
                else Problem("an argument is true, a number, a text, {\"object\": path} or {\"asset\": id}");
            }
        }
        if (!binding.arguments.empty() && binding.arguments.size() < binding.operation->parameters) {
            Problem(Text("'", text, "' takes ", binding.operation->parameters, " arguments"));
            continue;
        }
        event.bindings.push_back(std::move(binding));
    }
}

}  // namespace engine
