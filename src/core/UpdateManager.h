#pragma once

#include "engine/object/object.h"

#include <functional>
#include <vector>

namespace core {

/// Calls what is no component every frame, late in the frame, or every fixed step. Goes with its scene: register again
/// after each load.
///
///     token = UpdateManager::AddUpdate([this] { CountPlayTime(); });
///     UpdateManager::RemoveUpdate(token);
class UpdateManager : public engine::Component {
public:
    using Callback = std::function<void()>;
    using Token = int;

    static Token AddUpdate(Callback callback);
    static bool RemoveUpdate(Token token);  // whether it was listed
    static Token AddLateUpdate(Callback callback);
    static bool RemoveLateUpdate(Token token);
    static Token AddFixedUpdate(Callback callback);
    static bool RemoveFixedUpdate(Token token);

    /// Made at the first question in each scene.
    static UpdateManager& Instance();

protected:
    void EachFrame() override { Run(m_UpdateListeners); }
    void LateFrame() override { Run(m_LateUpdateListeners); }
    void EachStep() override { Run(m_FixedUpdateListeners); }

private:
    struct Listener {
        Token token;
        Callback callback;
    };
    using Listeners = std::vector<Listener>;

    static Token Add(Listeners& listeners, Callback callback);
    static bool Remove(Listeners& listeners, Token token);
    void Run(Listeners& listeners);

    static engine::Ref<UpdateManager> instance;
    Listeners m_UpdateListeners, m_LateUpdateListeners, m_FixedUpdateListeners;

    BOOST_DESCRIBE_CLASS(UpdateManager, (engine::Component), (), (), ())
};

}  // namespace core
