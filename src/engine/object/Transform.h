#pragma once

#include "engine/object/Component.h"

namespace engine {

/// Place, turn and size of an object, and its place in the tree. Every object has exactly one.
class Transform final : public Component {
public:
    ~Transform() override;

    // In the world.
    Vec3 Position() const { return Vec3(ToWorld()[3]); }
    Quat Rotation() const;
    Vec3 EulerAngles() const { return ToEuler(Rotation()); }
    Vec3 WorldScale() const;  // exact unless a turned child sits in an unevenly scaled parent
    void SetPosition(Vec3 position);
    void SetRotation(Quat rotation);
    void SetEulerAngles(Vec3 degrees) { SetRotation(FromEuler(degrees)); }
    void SetPositionAndRotation(Vec3 position, Quat rotation);

    // Within the parent.
    Vec3 LocalPosition() const { return position; }
    Quat LocalRotation() const { return rotation; }
    Vec3 LocalEulerAngles() const { return ToEuler(rotation); }
    Vec3 LocalScale() const { return scale; }
    void SetLocalPosition(Vec3 p);
    void SetLocalRotation(Quat r);
    void SetLocalEulerAngles(Vec3 degrees) { SetLocalRotation(FromEuler(degrees)); }
    void SetLocalScale(Vec3 s);

    Vec3 Right() const { return Rotation() * right; }
    Vec3 Up() const { return Rotation() * up; }
    Vec3 Forward() const { return Rotation() * forward; }

    void Translate(Vec3 way, bool inWorld = false);
    void Rotate(Vec3 degrees, bool inWorld = false);
    void LookAt(Vec3 point, Vec3 above = up);

    const Mat4& ToWorld() const;
    Mat4 ToLocal() const { return glm::inverse(ToWorld()); }
    Vec3 PointToWorld(Vec3 local) const { return TransformPoint(ToWorld(), local); }
    Vec3 PointToLocal(Vec3 world) const { return TransformPoint(ToLocal(), world); }
    Vec3 DirectionToWorld(Vec3 local) const { return Rotation() * local; }  // keeps its length
    Vec3 DirectionToLocal(Vec3 world) const { return glm::inverse(Rotation()) * world; }
    /// Rises whenever the object or a parent of it was moved since ToWorld was last read, or its layer changed.
    unsigned Version() const { return version; }

    // For the physics, which keeps a copy of places and layers. While watched, an object that was moved or changed its
    // layer is in the next list of changes, once.
    void Watch(bool on);
    void NoteChange();
    static bool AnyChanged() { return !changed.empty(); }
    static std::vector<Transform*> TakeChanged();

    // The tree.
    Transform* Parent() const { return parent; }
    Transform& Root();
    /// Keeps the place in the world, or, with `keepWorld` false, the local one. None makes it a root of the scene.
    void SetParent(Transform* newParent, bool keepWorld = true);
    bool IsChildOf(const Transform& other) const;  // also true of itself
    int ChildCount() const { return static_cast<int>(children.size()); }
    Transform* Child(int index) const;  // null when there is no such child
    const std::vector<Transform*>& Children() const { return children; }
    void DestroyChildren();  // at once, as lists do that are filled anew
    int SiblingIndex() const;
    void SetSiblingIndex(int index);
    void SetAsFirstSibling() { SetSiblingIndex(0); }
    void SetAsLastSibling();
    /// Rises whenever any object was given another parent or another place among its siblings.
    static unsigned TreeChanges() { return treeChanges; }
    /// By path: "Lid/Handle", "..", "../Base". Null when nothing is there.
    Transform* Find(std::string_view path) const;
    /// The first object of that name below this one, depth first.
    Transform* FindDeep(std::string_view name) const;

private:
    friend class World;
    friend class SceneObject;

    void Moved();

    Vec3 position{0};
    Quat rotation{noTurn};
    Vec3 scale{1};
    Transform* parent = nullptr;
    std::vector<Transform*> children;
    mutable Mat4 toWorld{1};
    mutable bool stale = false;
    bool noted = false;  // in `changed`
    int watchers = 0;
    unsigned version = 1;
    static inline std::vector<Transform*> changed;
    static inline unsigned treeChanges = 1;

    BOOST_DESCRIBE_CLASS(Transform, (Component),
                         (SetLocalPosition, SetLocalEulerAngles, SetLocalScale, SetPosition, LookAt), (), ())
};

}  // namespace engine
