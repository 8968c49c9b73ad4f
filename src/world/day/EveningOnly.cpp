#include "world/day/EveningOnly.h"

#include "engine/data/describe.h"
#include "engine/graphics/Light.h"

namespace world {

REGISTER_COMPONENT(EveningOnly)

void EveningOnly::EachFrame() {
    const auto* light = engine::Daylight::Current();
    for (engine::SceneObject* thing : Object().ChildObjects()) thing->SetActive(light && light->Evening() >= from);
}

}  // namespace world
