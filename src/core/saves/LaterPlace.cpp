#include "core/saves/LaterPlace.h"

#include "engine/data/describe.h"

namespace core {

REGISTER_COMPONENT(LaterPlace)

bool LaterPlace::Has(engine::Vec3 point) const {
    const engine::Vec3 own = glm::abs(GetTransform().PointToLocal(point)) * 2.0f;
    return own.x <= size.x && own.y <= size.y && own.z <= size.z;
}

}  // namespace core
