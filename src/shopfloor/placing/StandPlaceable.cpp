#include "shopfloor/placing/StandPlaceable.h"

#include "core/saves/LevelManager.h"
#include "engine/data/describe.h"
#include "engine/physics/physics.h"

namespace shopfloor {

using namespace engine;

REGISTER_COMPONENT(StandPlaceable)
REGISTER_COMPONENT(CanBePutStandPlaceable)

void StandPlaceable::Connect(CanBePutStandPlaceable& thing) {
    Unconnect(thing);
    connectedPlaceables.emplace_back(&thing);
}

void StandPlaceable::Unconnect(CanBePutStandPlaceable& thing) {
    std::erase_if(connectedPlaceables, [&](const auto& one) { return !one || one == &thing; });
}

void StandPlaceable::StartMove(bool resetLastPosition) {
    for (const auto& thing : connectedPlaceables)
        if (thing) thing->GetTransform().SetParent(&GetTransform());
    Placeable::StartMove(resetLastPosition);
}

void StandPlaceable::PlaceOperation() {
    Placeable::PlaceOperation();
    for (const auto& thing : connectedPlaceables)
        if (thing) thing->GetTransform().SetParent(nullptr);
}

void CanBePutStandPlaceable::WhenCreated() {
    Placeable::WhenCreated();
    core::LevelManager::onGameLoaded.AddWhileEnabled(this, &CanBePutStandPlaceable::CheckConnectedPlace);
}

void CanBePutStandPlaceable::WhenDisabled() { UnconnectTable(); }

void CanBePutStandPlaceable::StartMove(bool resetLastPosition) {
    UnconnectTable();
    Placeable::StartMove(resetLastPosition);
}

void CanBePutStandPlaceable::OnPlace() {
    Placeable::OnPlace();
    CheckConnectedPlace();
}

/// While its table is being moved, it is saved on that where the table is.
CanBePutStandPlaceable::SaveList CanBePutStandPlaceable::SaveMembers() {
    if (!connectedStand || !connectedStand->buildingMoveActive) return Placeable::SaveMembers();
    const auto [place, euler] = connectedStand->SavedPlace();
    const Quat turn = FromEuler(euler);
    return {isPlaced, true, place + turn * GetTransform().LocalPosition(),
            ToEuler(turn * GetTransform().LocalRotation())};
}

void CanBePutStandPlaceable::CheckConnectedPlace() {
    UnconnectTable();
    constexpr float above = 0.1f, below = 0.1f;
    for (const RayHit& hit : Physics::RaycastAll({GetTransform().Position() + up * above, -up}, above + below)) {
        connectedStand = hit.collider->GetComponentInParent<StandPlaceable>();
        if (connectedStand) return connectedStand->Connect(*this);
    }
}

void CanBePutStandPlaceable::UnconnectTable() {
    if (StandPlaceable* stand = std::exchange(connectedStand, nullptr)) stand->Unconnect(*this);
}

}  // namespace shopfloor
