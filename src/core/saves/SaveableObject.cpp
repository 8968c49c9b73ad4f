#include "core/saves/SaveableObject.h"

#include "core/saves/PrefabDatabase.h"
#include "engine/base/log.h"
#include "engine/data/Template.h"
#include "engine/data/describe.h"

namespace core {

REGISTER_COMPONENT(SaveableObject)

namespace {

using engine::SceneObject;
using engine::Transform;

/// Names from below `top` down to `target`: "Shelf/Slot2"; empty for `top` itself.
std::string CalculateTransformPath(const Transform& top, const Transform& target) {
    std::string path;
    for (const Transform* at = &target; at && at != &top; at = at->Parent())
        path = path.empty() ? at->Name() : at->Name() + "/" + path;
    return path;
}

std::vector<engine::Ref<SaveableObject>> all;

struct SavedPart {
    engine::Component* component;
    ISaveableComponent* saveable;
    std::string path;
};

/// What the object saves: all but the parts of others that are saved by themselves.
void CollectParts(const SceneObject& object, const std::string& path, bool inactiveToo, std::vector<SavedPart>& found) {
    for (const auto& component : object.Components())
        if (auto* saveable = dynamic_cast<ISaveableComponent*>(component.get()))
            found.push_back({component.get(), saveable, path});
    for (const Transform* child : object.GetTransform().Children()) {
        const auto* other = child->Object().GetExactComponent<SaveableObject>();
        if ((inactiveToo || child->Object().IsActive()) && !(other && other->IsRegistered()))
            CollectParts(child->Object(), path.empty() ? child->Name() : path + "/" + child->Name(), inactiveToo,
                         found);
    }
}

/// Null when nothing below the object has that path.
Transform* FindBelow(const Transform& top, const std::string& path) {
    Transform* found = top.Find(path);
    return found && found->IsChildOf(top) ? found : nullptr;
}

/// Older saves name them with the namespace that they had.
std::string_view ShortName(std::string_view typeName) { return typeName.substr(typeName.rfind(':') + 1); }

/// None, and a line in the log, when it is no component of this game that saves.
ISaveableComponent* AddMissing(SceneObject& object, std::string_view typeName) {
    const engine::Type* type = engine::Types::Find(typeName);
    if (!type || !type->isComponent || !type->make || !dynamic_cast<ISaveableComponent*>(type->make().get())) {
        engine::LogWarning("The save of ", object.Path(), " names '", typeName, "', which this game doesn't have");
        return nullptr;
    }
    return dynamic_cast<ISaveableComponent*>(object.AddComponent(typeName));
}

}  // namespace

const std::string& SaveableObject::PrefabID() const { return Object().TemplateId(); }

void SaveableObject::WhenCreated() {
    GuidComponent::WhenCreated();
    RegisterSaveable();
}

std::vector<engine::Ref<SaveableObject>> SaveableObject::Registered() {
    std::erase_if(all, [](const auto& one) { return !one; });
    return all;
}

void SaveableObject::RegisterSaveable() {
    if (!std::exchange(registered, true)) all.emplace_back(this);
}

void SaveableObject::UnRegisterSaveable() {
    if (std::exchange(registered, false)) std::erase(all, this);
}

SaveableObject::Data SaveableObject::Save() {
    const auto place = [](const Transform& t) {
        return TransformData{t.LocalPosition(), t.LocalRotation(), t.LocalScale()};
    };
    const Transform& transform = GetTransform();
    Data data{PrefabID(), GetGuid(), Name(), place(transform), {}, {}};
    if (m_SaveInWorldPosition) {
        data.Transform.Position = transform.Position();
        data.Transform.Rotation = transform.Rotation();
    }

    std::vector<SavedPart> parts;
    CollectParts(Object(), {}, false, parts);
    data.Components.reserve(parts.size());
    for (SavedPart& part : parts) {
        const engine::Type* type = engine::Types::Of(*part.component);
        try {
            if (!type) throw std::logic_error("its type is not registered");
            data.Components.push_back({std::move(part.path), type->name, part.saveable->SaveMembers()});
        } catch (const std::exception& e) {
            engine::LogError(boost::core::demangle(typeid(*part.component).name()), " on ",
                             part.component->Object().Path(), " can't be saved: ", e.what());
        }
    }
    for (const engine::Ref<Transform>& child : m_ChildrenToSave)
        if (child && child->IsChildOf(transform))
            data.ChildTransforms.push_back({CalculateTransformPath(transform, *child), place(*child)});
    return data;
}

SaveableObject::Loaded SaveableObject::Load(const Data& data) {
    Object().SetName(data.Name);
    SetGuid(data.SceneID);

    const auto put = [&](Transform& transform, const TransformData& place, bool inWorld) {
        if (m_SavePosition)
            inWorld ? transform.SetPosition(place.Position) : transform.SetLocalPosition(place.Position);
        if (m_SaveRotation)
            inWorld ? transform.SetRotation(place.Rotation) : transform.SetLocalRotation(place.Rotation);
        if (m_SaveScale) transform.SetLocalScale(place.LocalScale);
    };
    Transform& transform = GetTransform();
    put(transform, data.Transform, m_SaveInWorldPosition);

    // Several components may share type and path: each saved one goes to the next of them.
    std::vector<SavedPart> parts;
    CollectParts(Object(), {}, true, parts);
    bool someLost = false, vitalLost = false;
    for (const ComponentData& saved : data.Components) {
        const auto next = [&] {
            return std::ranges::find_if(parts, [&](const SavedPart& p) {
                const engine::Type* type = p.saveable ? engine::Types::Of(*p.component) : nullptr;
                return type && type->name == ShortName(saved.ComponentType) && p.path == saved.GameObjectPath;
            });
        };
        auto part = next();
        if (part == parts.end()) {
            // It came with what was loaded before it, as the doors with their hut.
            std::vector<SavedPart> now;
            CollectParts(Object(), {}, true, now);
            for (const SavedPart& one : now)
                if (std::ranges::find(parts, one.component, &SavedPart::component) == parts.end()) parts.push_back(one);
            part = next();
        }
        ISaveableComponent* target = nullptr;
        if (part != parts.end()) target = std::exchange(part->saveable, nullptr);
        else if (Transform* holder = FindBelow(transform, saved.GameObjectPath))
            target = AddMissing(holder->Object(), ShortName(saved.ComponentType));
        if (!target) continue;
        try {
            target->LoadMembers(saved.Members);
        } catch (const std::exception& e) {
            engine::LogError(saved.ComponentType, " on ", Object().Path(), " can't be loaded: ", e.what());
            someLost = true;
            vitalLost |= target->IsVital();
        }
    }
    for (const SavedPart& left : parts) vitalLost |= left.saveable && left.saveable->IsVital();

    for (std::size_t i = 0; i < data.ChildTransforms.size(); ++i) {
        const ChildTransformData& saved = data.ChildTransforms[i];
        Transform* child = i < m_ChildrenToSave.size() ? m_ChildrenToSave[i].Get() : nullptr;
        if (!child || CalculateTransformPath(transform, *child) != saved.GameObjectPath)
            child = FindBelow(transform, saved.GameObjectPath);
        if (child) put(*child, saved.Transform, false);
    }
    return vitalLost ? Loaded::NotPlayable : someLost ? Loaded::Partly : Loaded::All;
}

bool SaveableObject::IsVital() const {
    std::vector<SavedPart> parts;
    CollectParts(Object(), {}, true, parts);
    return std::any_of(parts.begin(), parts.end(), [](const SavedPart& part) { return part.saveable->IsVital(); });
}

const SaveableObject* PrefabDatabase::GetPrefabWithID(std::string_view id) {
    const engine::Template* pattern = id.empty() ? nullptr : engine::Template::Find(id);
    return pattern ? pattern->Original().GetComponent<SaveableObject>() : nullptr;
}

}  // namespace core
