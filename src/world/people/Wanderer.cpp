/*
 * Strolls without end around one place: wait, pick a random point nearby, walk there, wait again.
 */
#include "world/people/Wanderer.h"

#include "engine/data/describe.h"
#include "engine/navigation/NavAgent.h"
#include "engine/object/Transform.h"
#include "engine/time/Random.h"

namespace world {

void Wanderer::WhenEnabled() { StartRoutine(Wander()); }

engine::Routine Wanderer::Wander() {
    const engine::Vec3 home = GetTransform().Position();
    const engine::Ref<engine::NavAgent> agent = GetComponent<engine::NavAgent>();
    const auto walks = [agent] { return agent->HasPath(); };
    while (true) {
        co_await engine::Seconds(engine::Random::Float(stays[0], stays[1]));
        const engine::Vec2 way = engine::Random::InCircle() * range;
        // Every target is an offset from home, not from the last stop, so strolls don't add up to
        // a drift. A refused destination just leads to the next wait.
        if (agent->SetDestination(home + engine::Vec3(way.x, 0, way.y))) co_await engine::While(walks);
    }
}

REGISTER_COMPONENT(Wanderer)

}  // namespace world
