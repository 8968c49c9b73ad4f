/*
 * Handles what an object does for itself: its own switch, layer, tag and list of components, with
 * its place in the tree read through its Transform. The object owns its components, while the
 * World owns the object. Changes that start or stop components are passed on to the World, which
 * runs their hooks.
 */
#include "engine/object/SceneObject.h"

#include "engine/base/log.h"
#include "engine/data/describe.h"
#include "engine/object/World.h"

#include <boost/core/demangle.hpp>

#include <stdexcept>

namespace engine {

REGISTER_COMPONENT(SceneObject)

SceneObject::SceneObject(std::string name) : name(std::move(name)) {}
SceneObject::~SceneObject() = default;

SceneObject* SceneObject::Parent() const {
    Transform* parent = transform->Parent();
    return parent ? &parent->Object() : nullptr;
}

std::string SceneObject::Path() const {
    const SceneObject* parent = Parent();
    return parent ? parent->Path() + "/" + name : name;
}

void SceneObject::ThrowMissing(const std::type_info& type) const {
    throw std::runtime_error(Path() + " needs a " + boost::core::demangle(type.name()));
}

bool SceneObject::IsActiveInTree() const {
    if (isTemplate || gone) return false;
    for (const SceneObject* o = this; o; o = o->Parent())
        if (!o->active) return false;
    return true;
}

void SceneObject::SetActive(bool on) {
    if (active == on) return;
    active = on;
    // A template or a destroyed object just remembers the switch; its components get no hooks.
    if (isTemplate || gone) return;
    if (!on) World::Get().Sleep(*this);
    else if (IsActiveInTree()) World::Get().Wake({this});
}

void SceneObject::SetLayer(int newLayer, bool withChildren) {
    layer = newLayer;
    // The place stays the same, so Moved isn't needed, but watchers keep a copy of the layer and
    // must hear of it.
    ++transform->version;
    transform->NoteChange();
    if (withChildren)
        for (SceneObject* child : ChildObjects()) child->SetLayer(newLayer, true);
}

void SceneObject::SetTag(std::string newTag, bool withChildren) {
    if (withChildren)
        for (SceneObject* child : ChildObjects()) child->SetTag(newTag, true);
    // Moved from only now, since the children above still copy it.
    tag = std::move(newTag);
}

std::vector<SceneObject*> SceneObject::ChildObjects() const {
    std::vector<SceneObject*> all;
    all.reserve(transform->Children().size());
    for (Transform* child : transform->Children()) all.push_back(&child->Object());
    return all;
}

Component& SceneObject::Add(std::unique_ptr<Component> component) {
    Component& added = *component;
    added.object = this;
    components.push_back(std::move(component));
    World& world = World::Get();
    // While a copy is being built its fields aren't filled yet, so no hook runs here; World::Copy
    // wakes the whole tree afterwards.
    if (!world.building && IsActiveInTree()) {
        world.Create(added);
        // WhenCreated may have got it running already; a second Enable would repeat WhenEnabled.
        if (added.enabled && !added.running) world.Enable(added);
    }
    return added;
}

Component* SceneObject::AddComponent(std::string_view typeName) {
    const Type* type = Types::Find(typeName);
    if (!type || !type->isComponent || !type->make) {
        LogError("There is no component '", typeName, "' to add to ", Path());
        return nullptr;
    }
    std::unique_ptr<Referable> made = type->make();
    // The cast relies on isComponent, checked above.
    return &Add(std::unique_ptr<Component>(static_cast<Component*>(made.release())));
}

Component* SceneObject::GetComponent(std::string_view typeName) const {
    const Type* type = Types::Find(typeName);
    if (!type) return nullptr;
    for (const auto& component : components)
        if (type->matches(*component)) return component.get();
    return nullptr;
}

}  // namespace engine
