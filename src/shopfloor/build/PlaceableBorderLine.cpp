#include "shopfloor/build/PlaceableBorderLine.h"

#include "engine/data/describe.h"
#include "shopfloor/build/PlaceableColliders.h"

namespace shopfloor {

using namespace engine;

REGISTER_COMPONENT(PlaceableBorderLine)
REGISTER_COMPONENT(PlaceableColliders)

namespace {
bool IsOther(Component& self, Collider& other) { return &self.GetTransform().Root() != &other.GetTransform().Root(); }
}  // namespace

void PlaceableColliders::WhenTriggerEntered(Collider& other) { triggerCount += IsOther(*this, other); }
void PlaceableColliders::WhenTriggerLeft(Collider& other) { triggerCount -= IsOther(*this, other); }

}  // namespace shopfloor
