#pragma once

#include "engine/base/math.h"
#include "engine/object/Event.h"
#include "engine/object/Ref.h"

#include <boost/describe/class.hpp>
#include <boost/describe/enum.hpp>

#include <string>
#include <string_view>
#include <vector>

namespace engine {

class SceneObject;
class Transform;
class Collider;
class Routine;
class RoutineRef;
struct Collision;

/// Behaviour of a scene object. Derive, override the hooks that are needed, describe the fields that data may set, and
/// register the class in its .cpp:
///
///     REGISTER_COMPONENT(Wanderer)
///
/// A hook that is not overridden costs nothing. Hooks run in this order; those of one scene or one copied template run
/// type by type in the order that their registration names, then from the root downwards.
class Component : public Referable {
public:
    ~Component() override;

    SceneObject& Object() const { return *object; }
    Transform& GetTransform() const;
    const std::string& Name() const;  // the object's

    bool IsEnabled() const { return enabled; }
    void SetEnabled(bool on);
    /// Switched on, as are its object and all parents.
    bool IsActiveAndEnabled() const;
    /// Between WhenEnabled and WhenDisabled.
    bool IsRunning() const { return running; }

    // Look-ups by class or interface; null or empty when there is none. See SceneObject.
    template <class T>
    T* GetComponent() const;
    template <class T>
    T& Need() const;  // throws when there is none
    template <class T>
    T* GetComponentInChildren(bool inactiveToo = false) const;
    template <class T>
    T* GetComponentInParent(bool inactiveToo = false) const;
    template <class T>
    std::vector<T*> GetComponents() const;
    template <class T>
    std::vector<T*> GetComponentsInChildren(bool inactiveToo = false) const;

    /// Runs `routine` until its first wait, then goes on in later frames. It ends when the object is switched off.
    RoutineRef StartRoutine(Routine routine);
    void StopAllRoutines();

protected:
    Component();

    virtual void WhenCreated() {}  // once, when first active; all of a scene before any WhenEnabled
    virtual void WhenEnabled() {}
    virtual void WhenStarted() {}  // once, before its first frame
    virtual void EachFrame();
    virtual void LateFrame();  // after all EachFrame, routines and tweens
    virtual void EachStep();   // every 0.02 s of game time, before physics moves things
    virtual void WhenDisabled() {}
    virtual void WhenDestroyed() {}  // only if it was ever created

    // Contacts of colliders on this object, or below its rigid body.
    virtual void WhenTriggerEntered(Collider&) {}
    virtual void WhenTriggerStayed(Collider&) {}
    virtual void WhenTriggerLeft(Collider&) {}
    virtual void WhenHit(const Collision&) {}
    virtual void WhenContactEnded(const Collision&) {}

private:
    friend class World;
    friend class SceneObject;
    friend class ContactSender;  // physics/
    friend class Routines;

    SceneObject* object = nullptr;
    bool enabled = true;
    bool created = false, running = false, started = false;  // which hooks have run
    bool hasRoutines = false;
    std::uint8_t listed = 0;  // per-frame hooks whose list in World has an entry for this
    int order = 0;            // of its type

    BOOST_DESCRIBE_CLASS(Component, (), (), (), (enabled))
};

}  // namespace engine

#include "engine/object/SceneObject.h"
