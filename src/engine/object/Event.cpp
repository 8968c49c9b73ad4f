#include "engine/object/Event.h"

#include "engine/base/log.h"
#include "engine/data/Type.h"
#include "engine/object/SceneObject.h"

namespace engine {

void EventBase::Call(const Binding& binding, const std::vector<Argument>& raised) {
    if (!binding.target || !binding.operation) return;
    try {
        binding.operation->call(*binding.target, binding.arguments.empty() ? raised : binding.arguments);
    } catch (...) {
        LogFailure(binding.target);
    }
}

void EventBase::LogFailure(const Referable* owner) {
    std::string who = "a listener";
    if (owner) {
        const Type* type = Types::Of(*owner);
        who = type ? type->name : "a listener";
        if (const auto* component = dynamic_cast<const Component*>(owner)) who += " on " + component->Object().Path();
    }
    try {
        throw;
    } catch (const std::exception& e) {
        LogError(who, ": ", e.what());
    } catch (...) {
        LogError(who, ": failed without saying why");
    }
}

}  // namespace engine
