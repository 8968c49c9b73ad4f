#include "engine/object/Component.h"

#include "engine/object/World.h"
#include "engine/time/DelayedCalls.h"
#include "engine/time/Routine.h"

namespace engine {

Component::Component() = default;
Component::~Component() = default;

Transform& Component::GetTransform() const { return object->GetTransform(); }
const std::string& Component::Name() const { return object->Name(); }
bool Component::IsActiveAndEnabled() const { return enabled && object->IsActiveInTree(); }

void Component::SetEnabled(bool on) {
    if (enabled == on) return;
    enabled = on;
    if (!object || !created) return;  // still asleep: waking looks at `enabled`
    if (on && !running && object->IsActiveInTree()) World::Get().Enable(*this);
    else if (!on && running) World::Get().Disable(*this);
}

void Component::EachFrame() { hooks &= static_cast<std::uint8_t>(~World::Frame); }
void Component::LateFrame() { hooks &= static_cast<std::uint8_t>(~World::Late); }
void Component::EachStep() { hooks &= static_cast<std::uint8_t>(~World::Step); }

RoutineRef Component::StartRoutine(Routine routine) { return Routines::Start(*this, std::move(routine)); }
void Component::StopAllRoutines() { Routines::StopAll(*this); }

void Component::CallLater(std::string_view operation, float delay, float every) {
    DelayedCalls::Add(*this, operation, delay, every);
}
void Component::CancelCalls() { DelayedCalls::Cancel(*this); }
void Component::CancelCalls(std::string_view operation) { DelayedCalls::Cancel(*this, operation); }
bool Component::IsCallPending(std::string_view operation) const { return DelayedCalls::IsPending(*this, operation); }

}  // namespace engine
