/*
 * Calls one hook on the running components of a collider's object and, if its body sits on another
 * object, on those there too. Both Send overloads go through SendToAll, which gathers the
 * listeners before it calls them, so that a hook may change the component lists. What one hook
 * throws is logged, and the next listener is still told.
 */
#include "engine/physics/ContactSender.h"

#include "engine/base/log.h"
#include "engine/physics/Rigidbody.h"

#include <boost/core/demangle.hpp>

namespace engine {

template <class Hook, class What>
void ContactSender::SendToAll(const Collider& to, Hook hook, What& what) {
    std::vector<Ref<Component>> listeners;
    const auto add = [&](const SceneObject& object) {
        for (const auto& component : object.Components())
            if (component->running) listeners.emplace_back(component.get());
    };
    add(to.Object());
    if (const Rigidbody* body = to.Body(); body && &body->Object() != &to.Object()) add(body->Object());
    for (const Ref<Component>& listener : listeners) {
        // Asked again, because an earlier hook may have destroyed or stopped this one since it was
        // gathered.
        if (!listener || !listener->running) continue;
        const auto complain = [&](const char* what) {
            LogError(boost::core::demangle(typeid(*listener).name()), " on ", to.Object().Path(),
                     ", when something touched it: ", what);
        };
        try {
            (listener.Get()->*hook)(what);
        } catch (const std::exception& e) {
            complain(e.what());
        } catch (...) {
            complain("failed without saying why");
        }
    }
}

void ContactSender::Send(const Collider& to, TriggerHook hook, Collider& other) { SendToAll(to, hook, other); }
void ContactSender::Send(const Collider& to, ContactHook hook, const Collision& collision) {
    SendToAll(to, hook, collision);
}

}  // namespace engine
