#include "shopfloor/areas/ItemTakePointData.h"

#include "shopfloor/placing/Placeable.h"

namespace shopfloor {

using namespace engine;

void ItemTakePointData::Init(Component& owner, Placeable& furniture) {
    placeable = &furniture;
    if (afterBuildSnapPointsToGround) furniture.OnPlaced.Add(&owner, [this] { SnapTakePointsToGround(); });
}

void ItemTakePointData::SnapTakePointsToGround() {
    if (!afterBuildSnapPointsToGround) return;
    for (const Ref<Transform>& point : itemTakePoints)
        if (point) {
            const Vec3 place = point->Position();
            point->SetPosition({place.x, 0, place.z});
        }
}

}  // namespace shopfloor
