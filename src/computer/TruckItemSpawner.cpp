#include "computer/TruckItemSpawner.h"

#include "engine/data/describe.h"
#include "engine/physics/physics.h"
#include "shopfloor/boxes/ProductBoxController.h"

namespace computer {

using namespace engine;

REGISTER_COMPONENT(TruckItemSpawner)

std::vector<shopfloor::ProductBoxController*> TruckItemSpawner::GetStoreBoxesInCargoArea() const {
    const Transform& place = checkCargoBoxesCollider->GetTransform();
    std::vector<shopfloor::ProductBoxController*> boxes;
    for (const Collider* thing :
         Physics::OverlapBox(place.PointToWorld(checkCargoBoxesCollider->Center()),
                             checkCargoBoxesCollider->Size() * 0.45f, place.Rotation(), {}, Triggers::Without)) {
        auto* box = thing->GetComponent<shopfloor::ProductBoxController>();
        if (box && std::find(boxes.begin(), boxes.end(), box) == boxes.end()) boxes.push_back(box);
    }
    return boxes;
}

}  // namespace computer
