#include "shopfloor/placing/PlaceableColliders.h"

#include "engine/data/describe.h"
#include "engine/object/object.h"
#include "engine/physics/physics.h"

namespace shopfloor {

using namespace engine;

REGISTER_COMPONENT(PlaceableColliders)

bool PlaceableColliders::HasTrigger() const {
    const auto& box = Need<BoxCollider>();
    const Transform& transform = GetTransform();
    // The moved furniture itself has no colliders at this time.
    const LayerMask solid = LayerMask::All().Without(LayerMask::Of({"Player", "Customer", "Worker", "Ground"}));
    return !Physics::OverlapBox(transform.PointToWorld(box.Center()), box.Size() / 2.0f * transform.WorldScale(),
                                transform.Rotation(), solid, Triggers::Without)
                .empty();
}

}  // namespace shopfloor
