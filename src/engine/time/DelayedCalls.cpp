#include "engine/time/DelayedCalls.h"

#include "engine/base/log.h"
#include "engine/data/Type.h"
#include "engine/time/Time.h"

#include <algorithm>

namespace engine {
namespace {

struct Call {
    Ref<Component> owner;
    const Operation* operation;
    double due;
    float every;
};
std::vector<Call> calls;

}  // namespace

void DelayedCalls::Add(Component& owner, std::string_view name, float delay, float every) {
    const Type* type = Types::Of(owner);
    const Operation* operation = type ? type->FindOperation(name) : nullptr;
    if (!operation || operation->parameters > 0) {
        LogError("'", name, "' can't be called later on ", owner.Object().Path(),
                 ": its type describes no operation of that name without arguments");
        return;
    }
    owner.hasCalls = true;
    calls.push_back({&owner, operation, Time::now + std::max(delay, 0.0f), every});
}

void DelayedCalls::Cancel(const Component& owner, std::string_view name) {
    for (Call& call : calls)
        if (call.owner.Get() == &owner && (name.empty() || call.operation->name == name)) call.owner = nullptr;
}

bool DelayedCalls::IsPending(const Component& owner, std::string_view name) {
    return std::any_of(calls.begin(), calls.end(),
                       [&](const Call& call) { return call.owner.Get() == &owner && call.operation->name == name; });
}

void DelayedCalls::RunFrame() {
    const std::size_t count = calls.size();
    for (std::size_t i = 0; i < count; ++i) {
        const Call call = calls[i];
        if (!call.owner || !Time::Reached(call.due)) continue;
        if (call.every > 0) calls[i].due = std::max(call.due + call.every, Time::now);
        else calls[i].owner = nullptr;
        try {
            call.operation->call(*call.owner, {});
        } catch (const std::exception& e) {
            LogError(call.operation->name, ", called later: ", e.what());
        }
    }
    std::erase_if(calls, [](const Call& call) { return !call.owner; });
}

void DelayedCalls::Clear() { calls.clear(); }

}  // namespace engine
