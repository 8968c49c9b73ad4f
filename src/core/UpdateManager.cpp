/*
 * Keeps three lists of callbacks, for frame, late frame and fixed step, and runs each in its own
 * phase. Add gives out rising tokens and appends, so each list stays sorted by token; the binary
 * search in Run depends on that.
 */
#include "core/UpdateManager.h"

#include "engine/base/log.h"
#include "engine/data/describe.h"

namespace core {

REGISTER_COMPONENT(UpdateManager)

engine::Ref<UpdateManager> UpdateManager::instance;

// Removing goes through here as well, so it may create a manager just to answer false.
UpdateManager& UpdateManager::Instance() {
    if (!instance) instance = &engine::CreateObject("UpdateManager").AddComponent<UpdateManager>();
    return *instance;
}

UpdateManager::Token UpdateManager::Add(Listeners& listeners, Callback callback) {
    // One count serves all three lists, so a token handed to the wrong Remove finds nothing there.
    // The first token is 1, below which Run starts.
    static Token last = 0;
    listeners.push_back({++last, std::move(callback)});
    return last;
}

bool UpdateManager::Remove(Listeners& listeners, Token token) {
    return std::erase_if(listeners, [&](const Listener& l) { return l.token == token; }) > 0;
}

void UpdateManager::Run(Listeners& listeners) {
    // Looked up afresh by token each time: a callback may remove itself or others without a neighbour losing its turn.
    for (Token last = 0;;) {
        // With tokens 1, 2 and 5, callback 2 may remove 1 and itself, and the search above 2 still
        // finds 5. A callback added meanwhile has a higher token and gets its turn in the same
        // pass.
        const auto next = std::upper_bound(listeners.begin(), listeners.end(), last,
                                           [](Token token, const Listener& l) { return token < l.token; });
        if (next == listeners.end()) return;
        last = next->token;
        // A copy, because the callback may erase its own entry or make the vector move its
        // elements while it runs.
        const Callback callback = next->callback;
        // One that throws is logged and stays listed; the others still get their turn.
        try {
            callback();
        } catch (const std::exception& e) {
            engine::LogError("UpdateManager: ", e.what());
        }
    }
}

UpdateManager::Token UpdateManager::AddUpdate(Callback callback) {
    return Add(Instance().m_UpdateListeners, std::move(callback));
}
bool UpdateManager::RemoveUpdate(Token token) { return Remove(Instance().m_UpdateListeners, token); }
UpdateManager::Token UpdateManager::AddLateUpdate(Callback callback) {
    return Add(Instance().m_LateUpdateListeners, std::move(callback));
}
bool UpdateManager::RemoveLateUpdate(Token token) { return Remove(Instance().m_LateUpdateListeners, token); }
UpdateManager::Token UpdateManager::AddFixedUpdate(Callback callback) {
    return Add(Instance().m_FixedUpdateListeners, std::move(callback));
}
bool UpdateManager::RemoveFixedUpdate(Token token) { return Remove(Instance().m_FixedUpdateListeners, token); }

}  // namespace core
