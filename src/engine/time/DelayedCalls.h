#pragma once

#include "engine/object/Component.h"

namespace engine {

/// What Component::CallLater and its companions keep; the frame loop runs it.
class DelayedCalls {
public:
    static void Add(Component& owner, std::string_view operation, float delay, float every);
    static void Cancel(const Component& owner, std::string_view operation = {});  // no name: all of them
    static bool IsPending(const Component& owner, std::string_view operation);
    static void RunFrame();
    static void Clear();
};

}  // namespace engine
