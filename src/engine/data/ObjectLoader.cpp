#include "engine/data/ObjectLoader.h"

#include "engine/base/log.h"
#include "engine/data/Template.h"
#include "engine/data/describe.h"
#include "engine/object/Layers.h"

#include <nlohmann/json.hpp>

namespace engine {

SceneObject* ObjectLoader::Make(const Json& content, const std::string& fileName, Transform* parent, bool asTemplate) {
    file = fileName;
    place.clear();
    DataReader reader(file);
    return MakeObject(content, reader, parent, asTemplate);
}

SceneObject* ObjectLoader::MakeObject(const Json& content, DataReader& reader, Transform* parent, bool asTemplate) {
    if (!content.is_object()) {
        reader.Problem("expected an object in { }");
        return nullptr;
    }
    std::string name = "Object";
    if (content.contains("name")) ReadData(content["name"], name, reader);
    const DataReader::Inside inside(reader, name);
    const std::string outer = std::exchange(place, place.empty() ? name : place + "/" + name);

    SceneObject* object = nullptr;
    if (content.contains("template")) {
        std::string id;
        ReadData(content["template"], id, reader);
        const Template* pattern = Template::Find(id);
        if (!pattern) reader.Problem("there is no template '" + id + "'");
        else if (asTemplate && !parent) object = &World::Get().CopyAsTemplate(pattern->Original());
        else object = &World::Get().Copy(pattern->Original(), parent);
        if (object && content.contains("name")) object->SetName(name);
    }
    const bool overCopy = object != nullptr;
    if (!object)
        object = asTemplate && !parent ? &World::Get().CreateTemplate(name) : &World::Get().CreateObject(name, parent);
    Apply(content, *object, reader, overCopy);
    place = outer;
    return object;
}

void ObjectLoader::Apply(const Json& content, SceneObject& object, DataReader& reader, bool overCopy) {
    Transform& transform = object.GetTransform();
    for (const auto& [key, value] : content.items()) {
        const DataReader::Inside inside(reader, key);
        if (key == "name" || key == "template" || key == "number") continue;
        if (key == "position") {
            Vec3 v = transform.LocalPosition();
            ReadData(value, v, reader);
            transform.SetLocalPosition(v);
        } else if (key == "rotation") {
            Quat q = transform.LocalRotation();
            ReadData(value, q, reader);
            transform.SetLocalRotation(q);
        } else if (key == "scale") {
            Vec3 v = transform.LocalScale();
            ReadData(value, v, reader);
            transform.SetLocalScale(v);
        } else if (key == "active") {
            bool on = true;
            ReadData(value, on, reader);
            object.SetActive(on);
        } else if (key == "layer") {
            LayerIndex layer;
            ReadData(value, layer, reader);
            object.SetLayer(layer.index, overCopy);
        } else if (key == "tag") {
            std::string tag;
            ReadData(value, tag, reader);
            object.SetTag(tag);
        } else if (key == "children") {
            if (!value.is_array()) reader.Problem("expected a list of objects");
            else
                for (const Json& child : value) MakeObject(child, reader, &transform, false);
        } else if (key == "inside") {
            if (!value.is_object()) reader.Problem("expected paths with changes");
            else
                for (const auto& [path, changes] : value.items()) {
                    const DataReader::Inside deeper(reader, path);
                    if (Transform* part = transform.Find(path)) {
                        const std::string outer = std::exchange(place, place + "/" + path);
                        Apply(changes, part->Object(), reader, true);
                        place = outer;
                    } else reader.Problem("the template has no such object");
                }
        } else {
            bool ambiguous = false;
            const Type* type = Types::Find(key, &ambiguous);
            if (!type || !type->isComponent || !type->make) {
                reader.Problem(ambiguous ? "several components have this name; write it with its namespace"
                                         : "there is no component of this name");
                continue;
            }
            const auto add = [&](const Json& fields, Component* existing) {
                if (!existing) existing = object.AddComponent(type->fullName);
                unread.push_back({existing, type, &fields, &object, file, place + "/" + key});
            };
            if (value.is_array())
                for (const Json& one : value) add(one, nullptr);
            else add(value, overCopy ? object.GetComponent(type->fullName) : nullptr);
        }
    }
}

void ObjectLoader::Fill() {
    // Reading a field may load a template, which has a loader of its own.
    for (const Unread& one : std::exchange(unread, {})) {
        DataReader reader(one.file);
        reader.object = one.object;
        const DataReader::Inside inside(reader, one.place);
        if (!one.fields->is_object()) {
            reader.Problem("expected fields in { }");
            continue;
        }
        for (const auto& [key, value] : one.fields->items()) {
            const DataReader::Inside deeper(reader, key);
            if (const Field* field = one.type->FindField(key)) field->read(*one.component, value, reader);
            else reader.Problem(Text(one.type->name, " has no field of this name"));
        }
    }
}

}  // namespace engine
