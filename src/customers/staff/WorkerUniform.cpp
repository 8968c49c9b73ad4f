/*
 * Recolours a copy of the look that the person started with, so that one uniform doesn't build on
 * the one before and an emptied colour gives back the usual one.
 */
#include "customers/staff/WorkerUniform.h"

#include "customers/staff/WorkersManager.h"
#include "engine/data/describe.h"
#include "world/people/Person.h"

namespace customers {

REGISTER_COMPONENT(WorkerUniform)

void WorkerUniform::WhenCreated() {
    WorkersManager::OnWorkerUniformCustomize.AddWhileEnabled(this, &WorkerUniform::Dress);
}

void WorkerUniform::WhenStarted() {
    usual = Need<world::Person>().GetLook();
    Dress();
}

void WorkerUniform::Dress() {
    auto* staff = WorkersManager::Instance();
    // The event can come before WhenStarted has stored the usual look; that call then dresses him
    // anyway.
    if (!staff || usual.chosen.empty()) return;
    const Uniform& uniform = staff->UniformOf(workerType, usual.figure == "man");
    world::Look look = usual;
    world::WearUniform(look, uniform.shirt, uniform.apron);
    auto& person = Need<world::Person>();
    // A look with the same colours is not set again.
    if (look.colors != person.GetLook().colors) person.SetLook(std::move(look));
}

}  // namespace customers
