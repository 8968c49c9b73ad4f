/*
 * Keeps an object's local position, rotation and scale, and works out its world matrix only when
 * somebody reads it. Setters mark the object and all below it as stale through Moved; ToWorld
 * recomputes and clears the mark. Watched transforms also land in one shared list that TakeChanged
 * empties. SetParent tells the World when the new place switches the object on or off.
 */
#include "engine/object/Transform.h"

#include "engine/data/describe.h"
#include "engine/object/World.h"

namespace engine {

REGISTER_COMPONENT(Transform)

const Mat4& Transform::ToWorld() const {
    if (stale) {
        const Mat4 local = Compose(position, rotation, scale);
        toWorld = parent ? parent->ToWorld() * local : local;
        stale = false;
    }
    return toWorld;
}

void Transform::Moved() {
    // ToWorld freshens the parents before the child, so a fresh child never has a stale parent.
    // Ten moves without a read between them raise the version once.
    if (stale) return;  // then all below are, too
    stale = true;
    ++version;
    NoteChange();
    for (Transform* child : children) child->Moved();
}

Transform::~Transform() {
    // The list is static and holds plain pointers, so it must not keep one to freed memory.
    if (noted) std::erase(changed, this);
}

void Transform::Watch(bool on) {
    ToWorld();  // what is stale already would not note the next move
    watchers += on ? 1 : -1;
}

void Transform::NoteChange() {
    if (watchers == 0 || noted) return;
    noted = true;
    changed.push_back(this);
}

std::vector<Transform*> Transform::TakeChanged() {
    for (Transform* one : changed) {
        one->noted = false;
        // Without this the object would stay stale, and Moved would return before noting its next
        // move.
        one->ToWorld();
    }
    return std::exchange(changed, {});
}

Quat Transform::Rotation() const { return parent ? glm::normalize(parent->Rotation() * rotation) : rotation; }

Vec3 Transform::WorldScale() const {
    // Undoing the turn leaves the scale on the diagonal: a matrix that doubles x and then turns 90
    // degrees about z has (0, 2, 0) as its first column, which becomes (2, 0, 0).
    const glm::mat3 left = glm::mat3_cast(glm::inverse(Rotation())) * glm::mat3(ToWorld());
    return {left[0].x, left[1].y, left[2].z};
}

void Transform::SetLocalPosition(Vec3 p) {
    position = p;
    Moved();
}
void Transform::SetLocalRotation(Quat r) {
    rotation = glm::normalize(r);
    Moved();
}
void Transform::SetLocalScale(Vec3 s) {
    scale = s;
    Moved();
}
void Transform::SetPosition(Vec3 p) { SetLocalPosition(parent ? parent->PointToLocal(p) : p); }
void Transform::SetRotation(Quat r) { SetLocalRotation(parent ? glm::inverse(parent->Rotation()) * r : r); }
void Transform::SetPositionAndRotation(Vec3 p, Quat r) {
    SetPosition(p);
    SetRotation(r);
}

void Transform::Translate(Vec3 way, bool inWorld) { SetPosition(Position() + (inWorld ? way : Rotation() * way)); }
void Transform::Rotate(Vec3 degrees, bool inWorld) {
    if (inWorld) SetRotation(FromEuler(degrees) * Rotation());
    else SetLocalRotation(rotation * FromEuler(degrees));
}
void Transform::LookAt(Vec3 point, Vec3 above) { SetRotation(LookRotation(point - Position(), above)); }

Transform& Transform::Root() {
    Transform* t = this;
    while (t->parent) t = t->parent;
    return *t;
}

bool Transform::IsChildOf(const Transform& other) const {
    for (const Transform* t = this; t; t = t->parent)
        if (t == &other) return true;
    return false;
}

void Transform::SetParent(Transform* newParent, bool keepWorld) {
    if (newParent == parent) return;
    // IsChildOf is also true of the object itself, so this catches both kinds of loop before
    // anything has changed.
    if (newParent && newParent->IsChildOf(*this))
        throw std::invalid_argument("an object can't be put below itself: " + Object().Path());
    const Vec3 worldPosition = Position(), worldScale = WorldScale();
    const Quat worldRotation = Rotation();
    const bool wasActive = Object().IsActiveInTree();

    std::erase(parent ? parent->children : World::Get().roots, this);
    ++treeChanges;
    parent = newParent;
    (parent ? parent->children : World::Get().roots).push_back(this);
    if (keepWorld) {
        const Vec3 parentScale = parent ? parent->WorldScale() : Vec3(1);
        // World scale 2 below a parent of scale 4 gives 0.5. An axis that the parent flattens to 0
        // can't be divided out and takes the world scale as it is.
        for (int i = 0; i < 3; ++i) scale[i] = parentScale[i] != 0 ? worldScale[i] / parentScale[i] : worldScale[i];
        rotation = parent ? glm::normalize(glm::inverse(parent->Rotation()) * worldRotation) : worldRotation;
        position = parent ? parent->PointToLocal(worldPosition) : worldPosition;
    }
    Moved();
    if (const bool isActive = Object().IsActiveInTree(); isActive != wasActive) {
        if (isActive) World::Get().Wake({&Object()});
        else World::Get().Sleep(Object());
    }
}

void Transform::DestroyChildren() {
    while (!children.empty()) World::Get().DestroyNow(&children.front()->Object());
}

Transform* Transform::Child(int index) const {
    return index >= 0 && index < ChildCount() ? children[static_cast<std::size_t>(index)] : nullptr;
}

int Transform::SiblingIndex() const {
    const auto& all = parent ? parent->children : World::Get().roots;
    return static_cast<int>(std::find(all.begin(), all.end(), this) - all.begin());
}

void Transform::SetSiblingIndex(int index) {
    auto& all = parent ? parent->children : World::Get().roots;
    ++treeChanges;
    std::erase(all, this);
    // Clamped to the list without this one: of three siblings two are left, so any index from 2 up
    // means last.
    all.insert(all.begin() + std::clamp(index, 0, static_cast<int>(all.size())), this);
}

void Transform::SetAsLastSibling() { SetSiblingIndex(std::numeric_limits<int>::max()); }

Transform* Transform::Find(std::string_view path) const {
    const Transform* at = this;
    while (!path.empty() && at) {
        const std::string_view step = path.substr(0, path.find('/'));
        // "Lid/Handle" loses four characters and leaves "Handle", which has no slash after it, so
        // min stops at its end.
        path.remove_prefix(std::min(path.size(), step.size() + 1));
        if (step == "..") {
            at = at->parent;
        } else if (step != "." && !step.empty()) {
            // The first child of that name is taken for good; a twin beside it isn't tried when
            // the rest of the path fails.
            const auto found = std::find_if(at->children.begin(), at->children.end(),
                                            [&](const Transform* child) { return child->Name() == step; });
            at = found != at->children.end() ? *found : nullptr;
        }
    }
    return const_cast<Transform*>(at);
}

Transform* Transform::FindDeep(std::string_view name) const {
    for (Transform* child : children) {
        if (child->Name() == name) return child;
        if (Transform* found = child->FindDeep(name)) return found;
    }
    return nullptr;
}

}  // namespace engine
