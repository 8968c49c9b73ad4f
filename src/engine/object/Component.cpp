#include "engine/object/Component.h"

#include "engine/object/World.h"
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

void Component::EachFrame() {}
void Component::LateFrame() {}
void Component::EachStep() {}

RoutineRef Component::StartRoutine(Routine routine) { return Routines::Start(*this, std::move(routine)); }
void Component::StopAllRoutines() { Routines::StopAll(*this); }

}  // namespace engine
