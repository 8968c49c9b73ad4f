#include "shopfloor/placing/Placeable.h"

#include "core/form.h"
#include "engine/data/describe.h"
#include "engine/graphics/Material.h"
#include "engine/navigation/NavObstacle.h"
#include "engine/physics/physics.h"
#include "engine/sound/Sound.h"
#include "player/MaterialChanger.h"
#include "player/Player.h"
#include "shopfloor/areas/ProductsInfoBase.h"
#include "shopfloor/carry/Carryable.h"
#include "shopfloor/placing/BuildableController.h"
#include "shopfloor/placing/PlaceableBorderLine.h"
#include "shopfloor/placing/PlaceableColliders.h"

namespace shopfloor {

using namespace engine;

REGISTER_COMPONENT(Placeable)

void Placeable::WhenCreated() {
    if (std::exchange(awake, true)) return;
    placeableBorderLine = GetComponentInChildren<PlaceableBorderLine>(true);
    for (auto* probe : GetComponentsInChildren<PlaceableColliders>(true)) requiredColliderEnter.emplace_back(probe);
    rigidBody = GetComponent<Rigidbody>();
    carryable = GetComponent<Carryable>();
    materialChanger = GetComponent<player::MaterialChanger>();
    if (!materialChanger) materialChanger = &Object().AddComponent<player::MaterialChanger>();
}

bool Placeable::CanCarry() const { return carryable && carryable->CanCarry(); }

// Moving

void Placeable::StartMove(bool resetLastPosition) {
    LastPlacedPosition = GetTransform().Position();
    LastPlacedEuler = GetTransform().EulerAngles();
    HasLastPosition = !resetLastPosition;
    OnPlaceMoveStarting.Raise();
    buildingMoveActive = true;
    isPlaced = false;
    form = core::FormOf(Object());
    SwitchOff();
    if (rigidBody) rigidBody->SetKinematic(true);
    if (const player::Player* player = player::Player::LocalPlayer())
        if (auto* builder = player->GetModule<IPlaceableController>()) builder->StartBuildMove(*this);
    OnPlaceMoveStart.Raise();
    if (!placeStartSound.Empty()) Sound::Play(placeStartSound);
}

void Placeable::ShowHologram(bool canPlace) {
    CanPlace = canPlace;
    if (hologram == canPlace) return;
    hologram = canPlace;
    materialChanger->SetOverrideMaterial(&Material::Get(canPlace ? "may be placed" : "may not be placed"));
}

void Placeable::SwitchOff() {
    const auto add = [this](Component* part) {
        if (!part->IsEnabled()) return;
        part->SetEnabled(false);
        off.emplace_back(part);
    };
    for (Collider* collider : GetComponentsInChildren<Collider>(true)) add(collider);
    for (NavObstacle* obstacle : GetComponentsInChildren<NavObstacle>(true)) add(obstacle);
    for (const ProductsInfoBase* product : GetComponentsInChildren<ProductsInfoBase>()) {
        offObjects.emplace_back(&product->Object());
        product->Object().SetActive(false);
    }
}

void Placeable::SwitchOn() {
    if (std::exchange(hologram, std::nullopt)) materialChanger->SetDefaultMaterial();
    for (const Ref<Component>& part : std::exchange(off, {}))
        if (part) part->SetEnabled(true);
    for (const Ref<SceneObject>& object : std::exchange(offObjects, {}))
        if (object) object->SetActive(true);
}

void Placeable::OnPlace() {
    buildingMoveActive = false;
    isPlaced = true;
    if (!placeSound.Empty()) Sound::Play(placeSound);
    PlaceOperation();
    OnPlaced.Raise();
}

void Placeable::PlaceOperation() {
    WhenCreated();
    SwitchOn();
    if (rigidBody) rigidBody->SetKinematic(carryable && carryable->isInStorageShelf);
}

void Placeable::PlaceableCancel() {
    buildingMoveActive = false;
    SwitchOn();
    OnPlaceCanceled.Raise();
}

void Placeable::ResetPlaceable() {
    buildingMoveActive = CanPlace = isPlaced = false;
    SwitchOn();
    if (rigidBody) rigidBody->SetKinematic(false);
    LastPlacedPosition = Vec3(0);
}

// Saved games

/// Where it stood or, when it can't go back there, where there is room for it.
std::pair<Vec3, Vec3> Placeable::SavedPlace() const {
    const player::Player* player = player::Player::LocalPlayer();
    const auto* builder = player ? player->GetModule<BuildableController>() : nullptr;
    if (!buildingMoveActive || !builder || (HasLastPosition && builder->InOldPlace().empty()))
        return {LastPlacedPosition, LastPlacedEuler};
    const Vec3 room = StandingPlace(GetTransform(), player->GetTransform());
    // Who jumps doesn't leave it in the air.
    const auto floor =
        Physics::Raycast({room + up, -up}, 5, LayerMask::Of({"Ground", "Town", "Building"}), Triggers::Without);
    return {floor ? floor->point : room, GetTransform().EulerAngles()};
}

Placeable::SaveList Placeable::SaveMembers() {
    const auto [place, euler] = SavedPlace();
    return {isPlaced, buildingMoveActive, place, euler};
}

void Placeable::LoadMembers(const SaveList& members) {
    bool wasMoved = false;
    // Games from before the last place was saved leave it where it stands.
    LastPlacedPosition = GetTransform().Position();
    LastPlacedEuler = ToEuler(GetTransform().Rotation());
    members.Read(isPlaced, wasMoved, LastPlacedPosition, LastPlacedEuler);
    if (wasMoved) {
        isPlaced = true;
        GetTransform().SetPositionAndRotation(LastPlacedPosition, FromEuler(LastPlacedEuler));
    }
    OnGameLoad();
}

void Placeable::OnGameLoad() {
    if (isPlaced) PlaceOperation();
}

}  // namespace shopfloor
