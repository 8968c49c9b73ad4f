#include "shopfloor/placing/PlaceableBorderLine.h"

#include "core/form.h"
#include "engine/data/describe.h"
#include "engine/physics/physics.h"
#include "shopfloor/placing/BuildableController.h"
#include "shopfloor/placing/Placeable.h"

namespace shopfloor {

using namespace engine;

REGISTER_COMPONENT(PlaceableBorderLine)

void PlaceableBorderLine::WhenCreated() {
    BuildableController::OnPlaceableObjectMoveStart.AddWhileEnabled(this, [this](Placeable* moved) {
        if (GetTransform().IsChildOf(moved->GetTransform())) return;
        boxCollider->SetEnabled(true);
        ShowOnFloor();
    });
    BuildableController::OnPlaceEnd.AddWhileEnabled(this, [this](Placeable*) {
        boxCollider->SetEnabled(false);
        floorMark->SetActive(false);
    });
    boxCollider = &Need<BoxCollider>();
    if (const auto* furniture = GetComponentInParent<Placeable>()) {
        const Bounds form = core::FormOf(furniture->Object());
        boxCollider->SetCenter(form.Center());
        boxCollider->SetSize(form.Size());
    }
}

/// A band round its foot. Rugs are in nobody's way, and what hangs or stands on a table takes no room on the floor.
void PlaceableBorderLine::ShowOnFloor() {
    constexpr float overRugs = 0.02f, reach = 0.15f, band = 0.04f;  // metres
    const Vec3 size = boxCollider->Size(), foot = boxCollider->Center() - up * size.y / 2.0f;
    if (size.y < overRugs) return;
    const auto floor = Physics::Raycast({GetTransform().PointToWorld(foot) + up * reach, -up}, 2 * reach,
                                        LayerMask::Of({"Ground"}), Triggers::Without);
    if (!floor) return;
    Transform& mark = floorMark->GetTransform();
    mark.SetPosition(floor->point + up * overRugs);
    mark.SetLocalScale({size.x + 2 * band, size.z + 2 * band, 1});
    floorMark->SetActive(true);
}

}  // namespace shopfloor
