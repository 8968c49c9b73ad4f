#pragma once

#include "engine/object/Component.h"

#include <memory>
#include <string>
#include <typeindex>
#include <typeinfo>
#include <vector>

namespace engine {

struct Type;

/// A thing in the scene: a name, a place in the tree, and components that make it what it is.
class SceneObject final : public Referable {
public:
    ~SceneObject() override;

    const std::string& Name() const { return name; }
    void SetName(std::string newName) { name = std::move(newName); }
    std::string Path() const;  // "Shop/Counter/Till"

    Transform& GetTransform() const { return *transform; }
    SceneObject* Parent() const;

    bool IsActive() const { return active; }  // its own switch
    bool IsActiveInTree() const;              // its own and those of all parents
    void SetActive(bool on);
    bool IsTemplate() const { return isTemplate; }  // a pattern for copies, never part of the scene
    /// Of the template that this is a copy of; empty for others.
    const std::string& TemplateId() const { return templateId; }

    int Layer() const { return layer; }
    void SetLayer(int newLayer, bool withChildren = false);
    const std::string& Tag() const { return tag; }
    void SetTag(std::string newTag, bool withChildren = false);

    template <class T>
    T& AddComponent() {
        return static_cast<T&>(Add(std::make_unique<T>()));
    }
    /// By registered name; null, and an error in the log, when there is no such type.
    Component* AddComponent(std::string_view typeName);
    /// By registered name.
    Component* GetComponent(std::string_view typeName) const;
    const std::vector<std::unique_ptr<Component>>& Components() const { return components; }

    /// The first component that is a T, or implements the interface T.
    template <class T>
    T* GetComponent() const {
        for (const auto& c : components)
            if (T* found = As<T>(c.get())) return found;
        return nullptr;
    }
    /// The same for what has to be there: throws with the object's path when data forgot it, which ends the hook or
    /// listener with a line in the log.
    template <class T>
    T& Need() const {
        if (T* found = GetComponent<T>()) return *found;
        ThrowMissing(typeid(T));
    }
    /// Exactly of class T, not of one derived from it.
    template <class T>
    T* GetExactComponent() const {
        for (const auto& c : components)
            if (c && typeid(*c) == typeid(T)) return static_cast<T*>(c.get());
        return nullptr;
    }
    template <class T>
    std::vector<T*> GetComponents() const {
        std::vector<T*> found;
        Collect(found);
        return found;
    }
    /// On this object or below it, depth first. Switched-off objects are passed over unless `inactiveToo`.
    template <class T>
    T* GetComponentInChildren(bool inactiveToo = false) const {
        if (!inactiveToo && !IsActiveInTree()) return nullptr;
        if (T* found = GetComponent<T>()) return found;
        for (SceneObject* child : ChildObjects())
            if (inactiveToo || child->IsActive())
                if (T* found = child->GetComponentInChildren<T>(inactiveToo)) return found;
        return nullptr;
    }
    template <class T>
    std::vector<T*> GetComponentsInChildren(bool inactiveToo = false) const {
        std::vector<T*> found;
        if (inactiveToo || IsActiveInTree()) CollectBelow(found, inactiveToo);
        return found;
    }
    /// On this object or the nearest parent that has one.
    template <class T>
    T* GetComponentInParent(bool inactiveToo = false) const {
        for (const SceneObject* o = this; o; o = o->Parent())
            if (inactiveToo || o->IsActiveInTree())
                if (T* found = o->GetComponent<T>()) return found;
        return nullptr;
    }

    std::vector<SceneObject*> ChildObjects() const;

private:
    [[noreturn]] void ThrowMissing(const std::type_info& type) const;
    friend class World;
    friend class Transform;
    friend class Component;
    friend class Template;

    explicit SceneObject(std::string name);
    Component& Add(std::unique_ptr<Component> component);

    template <class T>
    static T* As(Component* c) {
        if constexpr (std::is_same_v<T, Component>) return c;
        else return dynamic_cast<T*>(c);
    }
    template <class T>
    void Collect(std::vector<T*>& found) const {
        for (const auto& c : components)
            if (T* match = As<T>(c.get())) found.push_back(match);
    }
    template <class T>
    void CollectBelow(std::vector<T*>& found, bool inactiveToo) const {
        Collect(found);
        for (SceneObject* child : ChildObjects())
            if (inactiveToo || child->IsActive()) child->CollectBelow(found, inactiveToo);
    }

    std::string name, tag, templateId;
    Transform* transform = nullptr;  // the first of its components
    std::vector<std::unique_ptr<Component>> components;
    int layer = 0;
    bool active = true, isTemplate = false, survivesScenes = false;
    bool gone = false;      // destroyed, but its memory is still there
    std::size_t index = 0;  // in World::objects

    BOOST_DESCRIBE_CLASS(SceneObject, (), (SetActive, SetName), (), ())
};

template <class T>
T& Component::Need() const {
    return object->Need<T>();
}
template <class T>
T* Component::GetComponent() const {
    return object->GetComponent<T>();
}
template <class T>
T* Component::GetComponentInChildren(bool inactiveToo) const {
    return object->GetComponentInChildren<T>(inactiveToo);
}
template <class T>
T* Component::GetComponentInParent(bool inactiveToo) const {
    return object->GetComponentInParent<T>(inactiveToo);
}
template <class T>
std::vector<T*> Component::GetComponents() const {
    return object->GetComponents<T>();
}
template <class T>
std::vector<T*> Component::GetComponentsInChildren(bool inactiveToo) const {
    return object->GetComponentsInChildren<T>(inactiveToo);
}

}  // namespace engine
