#pragma once

#include "engine/object/SceneObject.h"
#include "engine/object/Transform.h"

#include <algorithm>
#include <unordered_map>

namespace engine {

using CopyMap = std::unordered_map<const Referable*, Referable*>;

/// All objects that exist now. There is one world; tests empty it between cases.
class World {
public:
    static World& Get();

    SceneObject& CreateObject(std::string name, Transform* parent = nullptr);
    /// Switched off until SetActive(true), so that components can be filled in before their hooks run.
    SceneObject& CreateInactive(std::string name, Transform* parent = nullptr);

    /// By path from a root: "Shop/Counter". Null when nothing is there.
    SceneObject* Find(std::string_view path) const;
    /// The first object of that name anywhere, switched-off ones too.
    SceneObject* FindDeep(std::string_view name) const;

    /// Components of the scene in tree order.
    template <class T>
    T* FindFirst(bool inactiveToo = false) const {
        for (Transform* root : roots)
            if (inactiveToo || root->Object().IsActive())
                if (T* found = root->Object().GetComponentInChildren<T>(inactiveToo)) return found;
        return nullptr;
    }
    template <class T>
    std::vector<T*> FindAll(bool inactiveToo = false) const {
        std::vector<T*> all;
        for (Transform* root : roots)
            for (T* found : root->Object().GetComponentsInChildren<T>(inactiveToo)) all.push_back(found);
        return all;
    }

    /// The object, with all below it, stays when another scene is loaded.
    void KeepThroughScenes(SceneObject& object);

    /// A copy of a template or of an object in the scene, with inner references pointing into the copy. It stands under
    /// `parent` before any of its hooks runs, and keeps the original's local place unless one is given.
    SceneObject& Copy(const SceneObject& original, Transform* parent = nullptr);
    SceneObject& Copy(const SceneObject& original, Vec3 position, Quat rotation, Transform* parent = nullptr);

    /// At the end of the frame, or after `delay` seconds. Until then the object goes on as before.
    void Destroy(SceneObject* object, float delay = 0);
    void Destroy(Component* component);
    /// Its hooks run now and references to it read as none; safe also from inside its own methods.
    void DestroyNow(SceneObject* object);
    /// Everything, also what would outlive a scene, and templates.
    void Clear();
    /// Everything that belongs to the scene.
    void ClearScene();

    std::size_t ObjectCount() const { return objects.size(); }

    // For the frame loop.
    void StartNew();  // hooks before a component's first frame
    void RunFrame();
    void RunLateFrame();
    void RunStep();
    void Sweep();  // destroys what was marked

    // For the loaders in data/.
    /// While one lives, new objects and components stay asleep; Wake them afterwards.
    class Building {
    public:
        Building() { ++Get().building; }
        ~Building() { --Get().building; }
        Building(const Building&) = delete;
    };
    /// Runs the created and enabled hooks that are due in the given trees, in order.
    void Wake(const std::vector<SceneObject*>& trees);
    SceneObject& CreateTemplate(std::string name);
    SceneObject& CopyAsTemplate(const SceneObject& original);

    World(const World&) = delete;

private:
    friend class SceneObject;
    friend class Component;
    friend class Transform;

    enum Hook : std::uint8_t { Frame = 1, Late = 2, Step = 4 };
    struct HookList {
        Hook hook;
        const char* name;
        void (Component::*method)();
        const void* unused;  // what `method` leads to in a class that doesn't override it
        std::vector<Component*> members;
        bool unsorted = false;

        bool IsFor(const Component& component) const;
    };
    struct Doom {
        Ref<SceneObject> object;
        float left;
    };

    World();
    ~World();
    SceneObject& Make(std::string name, Transform* parent, bool active, bool isTemplate);
    SceneObject& Copy(const SceneObject& original, Transform* parent, const Vec3* position, const Quat* rotation,
                      bool asTemplate = false);
    SceneObject& CopyTree(const SceneObject& original, Transform* parent, bool isTemplate, CopyMap& copies);
    void Create(Component& component);
    void Enable(Component& component);
    void Disable(Component& component);
    void Sleep(SceneObject& tree);
    void Bury(SceneObject& tree);
    void Bury(Component& component);
    void Run(HookList& list);
    void ForgetSleeping();
    void Guarded(Component& component, const char* hook, void (Component::*method)());

    std::vector<std::unique_ptr<SceneObject>> objects;
    std::vector<std::unique_ptr<SceneObject>> buried;  // destroyed this frame; someone may still be inside them
    std::vector<std::unique_ptr<Component>> buriedComponents;
    std::vector<Transform*> roots;
    std::vector<Component*> toStart;
    std::vector<Doom> dooms;
    std::vector<Ref<Component>> doomedComponents;
    HookList frame, late, step;
    int building = 0;
};

inline SceneObject& CreateObject(std::string name, Transform* parent = nullptr) {
    return World::Get().CreateObject(std::move(name), parent);
}
inline SceneObject& Instantiate(const SceneObject& original, Transform* parent = nullptr) {
    return World::Get().Copy(original, parent);
}
inline SceneObject& Instantiate(const SceneObject& original, Vec3 position, Quat rotation,
                                Transform* parent = nullptr) {
    return World::Get().Copy(original, position, rotation, parent);
}
/// Copies the whole object of a component and gives the copy's component.
template <class T>
requires std::is_base_of_v<Component, T> T& Instantiate(const T& original, Transform* parent = nullptr) {
    const auto all = original.Object().template GetComponents<T>();
    SceneObject& copy = World::Get().Copy(original.Object(), parent);
    return *copy.template GetComponents<T>()[static_cast<std::size_t>(std::find(all.begin(), all.end(), &original) -
                                                                      all.begin())];
}
inline void Destroy(SceneObject* object, float delay = 0) { World::Get().Destroy(object, delay); }
inline void Destroy(Component* component) { World::Get().Destroy(component); }

}  // namespace engine
