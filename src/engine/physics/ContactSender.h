#pragma once

#include "engine/physics/Collider.h"
#include "engine/physics/Collision.h"

namespace engine {

/// Calls the contact hooks: those of a collider's object, then those of the body that carries it.
class ContactSender {
public:
    using TriggerHook = void (Component::*)(Collider&);
    using ContactHook = void (Component::*)(const Collision&);
    static constexpr TriggerHook entered = &Component::WhenTriggerEntered, stayed = &Component::WhenTriggerStayed,
                                 left = &Component::WhenTriggerLeft;
    static constexpr ContactHook hit = &Component::WhenHit, ended = &Component::WhenContactEnded;

    static void Send(const Collider& to, TriggerHook hook, Collider& other);
    static void Send(const Collider& to, ContactHook hook, const Collision& collision);

private:
    template <class Hook, class What>
    static void SendToAll(const Collider& to, Hook hook, What& what);
};

}  // namespace engine
