/*
 * Owns the objects and drives the life of their components. Make builds an object, Wake runs
 * WhenCreated and WhenEnabled over whole trees, StartNew runs WhenStarted, and the Run methods
 * then call the hooks of each frame or step for what is both running and started. DestroyNow runs
 * the last hooks and cuts the references, but the memory stays until Sweep, so that a hook may
 * destroy its own object. The lists hold plain pointers in the meantime; Sweep therefore has to be
 * called between runs, not from within a hook.
 */
#include "engine/object/World.h"

#include "engine/base/log.h"
#include "engine/data/Type.h"
#include "engine/time/Routine.h"
#include "engine/time/Time.h"

namespace engine {
namespace {

// The tree's own switch is left to the caller. References, not pointers, because the hooks run
// over this list may destroy what is in it.
void CollectActive(SceneObject& tree, std::vector<Ref<Component>>& found) {
    for (const auto& component : tree.Components()) found.emplace_back(component.get());
    for (SceneObject* child : tree.ChildObjects())
        if (child->IsActive()) CollectActive(*child, found);
}

}  // namespace

World& World::Get() {
    static World& world = *new World;  // never destroyed: others' last words may still ask for it
    return world;
}

// The compiler can tell which function a call would reach: hooks that a class doesn't override needn't be called.
#pragma GCC diagnostic ignored "-Wpmf-conversions"

World::World()
    : frame{Frame, "EachFrame", &Component::EachFrame, (void*)&Component::EachFrame, {}},
      late{Late, "LateFrame", &Component::LateFrame, (void*)&Component::LateFrame, {}},
      step{Step, "EachStep", &Component::EachStep, (void*)&Component::EachStep, {}} {}

bool World::HookList::IsFor(const Component& component) const { return (void*)(component.*method) != unused; }
World::~World() = default;

SceneObject& World::Make(std::string name, Transform* parent, bool active, bool isTemplate) {
    objects.emplace_back(new SceneObject(std::move(name)));
    SceneObject& object = *objects.back();
    object.index = objects.size() - 1;
    object.active = active;
    object.isTemplate = isTemplate || (parent && parent->Object().isTemplate);
    auto transform = std::make_unique<Transform>();
    object.transform = transform.get();
    transform->object = &object;
    transform->parent = parent;
    transform->stale = true;
    // A template without a parent stays out of the roots, so Find, FindDeep and ClearScene pass it
    // by.
    if (parent) parent->children.push_back(transform.get());
    else if (!object.isTemplate) roots.push_back(transform.get());
    object.components.push_back(std::move(transform));
    return object;
}

SceneObject& World::CreateObject(std::string name, Transform* parent) {
    return Make(std::move(name), parent, true, false);
}
SceneObject& World::CreateInactive(std::string name, Transform* parent) {
    return Make(std::move(name), parent, false, false);
}
SceneObject& World::CreateTemplate(std::string name) { return Make(std::move(name), nullptr, true, true); }

SceneObject* World::Find(std::string_view path) const {
    while (path.starts_with('/')) path.remove_prefix(1);
    const std::string_view first = path.substr(0, path.find('/'));
    path.remove_prefix(std::min(path.size(), first.size() + 1));
    // Several roots may share a name; the next is tried when one lacks the rest. For
    // "/Shop/Counter", first is "Shop" and path is "Counter"; for "Shop" path is empty and gives
    // the root itself.
    for (Transform* root : roots)
        if (root->Name() == first)
            if (Transform* found = root->Find(path)) return &found->Object();
    return nullptr;
}

SceneObject* World::FindDeep(std::string_view name) const {
    for (Transform* root : roots) {
        if (root->Name() == name) return &root->Object();
        if (Transform* found = root->FindDeep(name)) return &found->Object();
    }
    return nullptr;
}

void World::KeepThroughScenes(SceneObject& object) {
    // ClearScene looks at the roots alone, so the mark would do nothing further down.
    object.GetTransform().SetParent(nullptr);
    object.survivesScenes = true;
}

// Copies

SceneObject& World::CopyTree(const SceneObject& original, Transform* parent, bool isTemplate, CopyMap& copies) {
    SceneObject& copy = Make(original.name, parent, original.active, isTemplate);
    copy.layer = original.layer;
    copy.tag = original.tag;
    copy.templateId = original.templateId;
    copy.transform->position = original.transform->position;
    copy.transform->rotation = original.transform->rotation;
    copy.transform->scale = original.transform->scale;
    copies[&original] = &copy;
    copies[original.transform] = copy.transform;
    for (const auto& component : original.components) {
        if (component.get() == original.transform) continue;
        const Type* type = Types::Of(*component);
        if (!type || !type->make) {
            LogError("A component of ", original.Path(), " can't be copied: its type ", typeid(*component).name(),
                     " is not registered");
            continue;
        }
        copies[component.get()] = copy.AddComponent(type->fullName);
    }
    for (SceneObject* child : original.ChildObjects()) CopyTree(*child, copy.transform, isTemplate, copies);
    return copy;
}

SceneObject& World::Copy(const SceneObject& original, Transform* parent, const Vec3* position, const Quat* rotation,
                         bool asTemplate) {
    SceneObject* copy = nullptr;
    {
        // Ends before the Wake below: no hook may see the copy while its fields are still
        // unfilled.
        const Building asleep;
        CopyMap copies;
        // Made within the original, the copy would find itself there.
        const bool within = parent && parent->IsChildOf(*original.transform);
        copy = &CopyTree(original, within ? nullptr : parent, asTemplate, copies);
        if (within) copy->transform->SetParent(parent, false);
        // A second pass, since a field may refer to any object or component of the tree, also one
        // copied later; the map leads from the original to its copy. Components of unregistered
        // types never got into the map, so the type is there.
        for (const auto& [from, to] : copies)
            if (const auto* component = dynamic_cast<const Component*>(from))
                for (const Field& field : Types::Of(*component)->fields) field.copy(*from, *to, copies);
        if (position) copy->transform->SetPosition(*position);
        if (rotation) copy->transform->SetRotation(*rotation);
    }
    if (!building && copy->IsActiveInTree()) Wake({copy});
    return *copy;
}

SceneObject& World::Copy(const SceneObject& original, Transform* parent) {
    return Copy(original, parent, nullptr, nullptr);
}
SceneObject& World::Copy(const SceneObject& original, Vec3 position, Quat rotation, Transform* parent) {
    return Copy(original, parent, &position, &rotation);
}
SceneObject& World::CopyAsTemplate(const SceneObject& original) {
    return Copy(original, nullptr, nullptr, nullptr, true);
}

// Hooks

void World::Guarded(Component& component, const char* hook, void (Component::*method)()) {
    const auto complain = [&](const char* what) {
        const Type* type = Types::Of(component);
        LogError(type ? type->name : typeid(component).name(), " on ", component.Object().Path(), ", ", hook, ": ",
                 what);
    };
    // An exception ends this one hook; the component keeps its state, and the caller goes on with
    // the next.
    try {
        (component.*method)();
    } catch (const std::exception& e) {
        complain(e.what());
    } catch (...) {
        complain("failed without saying why");
    }
}

void World::Create(Component& component) {
    if (component.created) return;
    // Set before the hook runs, so that waking the object from within it doesn't create it twice.
    component.created = true;
    if (const Type* type = Types::Of(component)) component.order = type->order;
    Guarded(component, "WhenCreated", &Component::WhenCreated);
}

void World::Enable(Component& component) {
    component.running = true;
    // Switching off leaves a component in its lists until they are next tidied. The listed bits
    // keep one that is switched on again before then from being entered, and called, twice.
    for (HookList* list : {&frame, &late, &step})
        if (!(component.listed & list->hook) && list->IsFor(component)) {
            component.listed |= list->hook;
            // Only a newcomer that belongs before the last one costs a sort: order 3 after 5 does,
            // 5 after 5 doesn't.
            if (!list->members.empty() && list->members.back()->order > component.order) list->unsorted = true;
            list->members.push_back(&component);
        }
    Guarded(component, "WhenEnabled", &Component::WhenEnabled);
    if (!component.started) toStart.push_back(&component);
}

void World::Disable(Component& component) {
    component.running = false;
    Guarded(component, "WhenDisabled", &Component::WhenDisabled);
}

void World::Wake(const std::vector<SceneObject*>& trees) {
    std::vector<Ref<Component>> all;
    for (SceneObject* tree : trees)
        if (tree->IsActiveInTree()) CollectActive(*tree, all);
    // Asked of the type, as component.order isn't set until Create.
    const auto order = [](const Ref<Component>& c) {
        const Type* type = Types::Of(*c);
        return type ? type->order : 0;
    };
    std::stable_sort(all.begin(), all.end(), [&](const auto& a, const auto& b) { return order(a) < order(b); });
    // A hook may switch off or destroy what comes later, so each one is asked again.
    for (const Ref<Component>& component : all)
        if (component && component->object->IsActiveInTree()) Create(*component);
    // A second loop, so that WhenEnabled can count on WhenCreated having run throughout the trees,
    // whatever the order. One that was switched off before its turn in the first loop has not been
    // created and is passed over.
    for (const Ref<Component>& component : all)
        if (component && component->created && !component->running && component->IsActiveAndEnabled())
            Enable(*component);
}

void World::Sleep(SceneObject& tree) {
    std::vector<Ref<Component>> all;
    for (const auto& component : tree.components) all.emplace_back(component.get());
    for (const Ref<Component>& component : all) {
        if (!component) continue;
        if (component->hasRoutines) Routines::StopAll(*component);
        if (component->running) Disable(*component);
    }
    for (SceneObject* child : tree.ChildObjects())
        if (child->active) Sleep(*child);
}

void World::StartNew() {
    while (!toStart.empty()) {  // starting one may create others
        const std::vector<Component*> now = std::exchange(toStart, {});
        for (Component* component : now) {
            // One that was switched off while waiting is dropped; as it hasn't started, Enable
            // queues it again later. One that was queued twice starts once.
            if (!component->running || component->started) continue;
            component->started = true;
            Guarded(*component, "WhenStarted", &Component::WhenStarted);
        }
    }
}

void World::Run(HookList& list) {
    if (std::exchange(list.unsorted, false))
        std::stable_sort(list.members.begin(), list.members.end(),
                         [](const Component* a, const Component* b) { return a->order < b->order; });
    bool gaps = false;
    const std::size_t count = list.members.size();  // those that join meanwhile wait for the next frame
    for (std::size_t i = 0; i < count; ++i) {
        // By index, since a hook that enables something may push to the list and move its storage.
        // The component stays in memory even if the hook destroys it, as freeing is left to Sweep.
        Component& component = *list.members[i];
        if (component.running && component.started) Guarded(component, list.name, list.method);
        gaps |= !component.running;
    }
    if (gaps)
        std::erase_if(list.members, [&](Component* c) {
            if (c->running) return false;
            c->listed &= static_cast<std::uint8_t>(~list.hook);
            return true;
        });
}

void World::RunFrame() {
    // Counted down before the hooks, so a delay asked for by one of them isn't shortened by this
    // frame's delta.
    for (Doom& doom : dooms) doom.left -= Time::delta;
    Run(frame);
}
void World::RunLateFrame() { Run(late); }
void World::RunStep() { Run(step); }

// Destruction

void World::Destroy(SceneObject* object, float delay) {
    if (object && !object->gone) dooms.push_back({object, delay});
}

void World::Destroy(Component* component) {
    if (component && component != component->object->transform) doomedComponents.emplace_back(component);
}

void World::Bury(Component& component) {
    if (component.running) Disable(component);
    if (component.created) Guarded(component, "WhenDestroyed", &Component::WhenDestroyed);
    // Last, to catch routines that the two hooks above have begun.
    if (component.hasRoutines) Routines::StopAll(component);
}

void World::Bury(SceneObject& tree) {
    for (std::size_t i = 0; i < tree.components.size(); ++i) Bury(*tree.components[i]);
    for (SceneObject* child : tree.ChildObjects()) Bury(*child);
}

void World::DestroyNow(SceneObject* object) {
    if (!object || object->gone) return;
    if (!object->isTemplate) Bury(*object);
    if (object->gone) return;  // one of its own hooks was quicker
    Transform* top = object->transform;
    std::erase(top->parent ? top->parent->children : roots, top);
    // Grows while it is walked, a parent before its children, until the whole tree is in it.
    std::vector<SceneObject*> tree{object};
    for (std::size_t i = 0; i < tree.size(); ++i)
        for (SceneObject* child : tree[i]->ChildObjects()) tree.push_back(child);
    // All are marked before the next hooks run: IsActiveInTree is false from here on, so SetActive
    // can't wake them.
    for (SceneObject* one : tree) one->gone = true;
    for (SceneObject* one : tree)  // another's last words may have switched it on again
        for (std::size_t i = 0; i < one->components.size(); ++i)
            if (one->components[i]->running) Disable(*one->components[i]);
    for (SceneObject* one : tree) {
        for (const auto& component : one->components) component->CutReferences();
        one->CutReferences();
        // The last object takes over the freed slot: with ten objects and index 3, the one from
        // slot 9 goes to 3 and is told so, and the dead one leaves from the end.
        objects.back()->index = one->index;
        std::swap(objects[one->index], objects.back());
        buried.push_back(std::move(objects.back()));
        objects.pop_back();
    }
}

void World::Sweep() {
    for (std::size_t i = 0; i < dooms.size(); ++i)  // hooks may add more
        if (dooms[i].left <= 0) {
            // Taken out first: hooks in DestroyNow may grow dooms and move its storage, and the
            // emptied entry marks this doom as done for the clean-up below.
            const Ref<SceneObject> object = std::exchange(dooms[i].object, nullptr);
            DestroyNow(object);
        }
    std::erase_if(dooms, [](const Doom& doom) { return !doom.object; });
    for (const Ref<Component>& doomed : std::exchange(doomedComponents, {})) {
        Component* component = doomed;  // its references are cut below
        if (!component) continue;
        Bury(*component);
        component->CutReferences();
        auto& all = component->object->components;
        const auto found = std::find_if(all.begin(), all.end(), [&](const auto& c) { return c.get() == component; });
        buriedComponents.push_back(std::move(*found));
        all.erase(found);
    }
    if (buried.empty() && buriedComponents.empty()) return;
    ForgetSleeping();
    Routines::Sweep();
    buriedComponents.clear();
    const auto dead = std::exchange(buried, {});
}

/// Before memory is freed, no list may still name it. What only sleeps is listed again when it wakes.
void World::ForgetSleeping() {
    for (HookList* list : {&frame, &late, &step})
        std::erase_if(list->members, [&](Component* c) {
            if (c->running) return false;
            c->listed &= static_cast<std::uint8_t>(~list->hook);
            return true;
        });
    std::erase_if(toStart, [](const Component* c) { return !c->running; });
}

void World::ClearScene() {
    // Over a copy, since DestroyNow edits roots. A root that another's hook destroyed meanwhile is
    // still in memory and is skipped as gone.
    for (Transform* root : std::vector<Transform*>(roots))
        if (!root->Object().survivesScenes) DestroyNow(&root->Object());
}

// The roots go first, then whatever isn't reachable from them, such as templates, each by its
// topmost parent. Both loops ask again each time because hooks may make new objects. The pending
// dooms are dropped, as their targets are gone, and Sweep frees the memory.
void World::Clear() {
    while (!roots.empty()) DestroyNow(&roots.back()->Object());
    while (!objects.empty()) DestroyNow(&objects.back()->GetTransform().Root().Object());
    dooms.clear();
    doomedComponents.clear();
    Sweep();
}

}  // namespace engine
