#include "shopfloor/build/Placeable.h"

#include "engine/data/describe.h"
#include "engine/graphics/Material.h"
#include "engine/physics/physics.h"
#include "engine/sound/Sound.h"
#include "player/MaterialChanger.h"
#include "player/Player.h"
#include "shopfloor/build/BuildableController.h"

namespace shopfloor {

using namespace engine;

REGISTER_COMPONENT(Placeable)

void Placeable::WhenCreated() {
    if (std::exchange(awake, true)) return;
    for (Collider* collider : GetComponentsInChildren<Collider>(true)) {
        AllCollidersDictionary.emplace_back(collider, collider->IsEnabled());
        if (auto* box = dynamic_cast<BoxCollider*>(collider); box && box->IsEnabled() && !box->IsTrigger())
            boxColliders.push_back(box);
    }
    rigidBody = GetComponent<Rigidbody>();
    materialChanger = GetComponent<player::MaterialChanger>();
    if (!materialChanger) materialChanger = &Object().AddComponent<player::MaterialChanger>();
}

void Placeable::WhenEnabled() {}
void Placeable::WhenDisabled() {}

void Placeable::StartMove(bool resetLastPosition) {
    LastPlacedPosition = GetTransform().Position();
    LastPlacedEuler = ToEuler(GetTransform().Rotation());
    HasLastPosition = !resetLastPosition;
    OnPlaceMoveStarting.Raise();
    buildingMoveActive = true;
    isPlaced = false;
    if (player::Player* player = player::Player::LocalPlayer())
        if (auto* builder = player->GetModule<IPlaceableController>()) builder->StartBuildMove(*this);
    if (rigidBody) rigidBody->SetKinematic(true);
    OnPlaceMoveStart.Raise();
    Sound::Play(placeStartSound);
    for (const auto& [collider, wasOn] : AllCollidersDictionary)
        if (collider) collider->SetEnabled(false);
}

void Placeable::ShowHologram(bool canPlace) {
    CanPlace = canPlace;
    if (hologram == canPlace) return;
    hologram = canPlace;
    materialChanger->SetOverrideMaterial(&Material::Get(canPlace ? "may be placed" : "may not be placed"));
}

void Placeable::GiveBackColliders() {
    for (const auto& [collider, wasOn] : AllCollidersDictionary)
        if (collider) collider->SetEnabled(wasOn);
}

void Placeable::OnPlace() {
    buildingMoveActive = false;
    isPlaced = true;
    Sound::Play(placeSound);
    PlaceOperation();
    OnPlaced.Raise();
}

void Placeable::PlaceOperation() {
    WhenCreated();
    if (std::exchange(hologram, std::nullopt)) materialChanger->SetDefaultMaterial();
    if (rigidBody) rigidBody->SetKinematic(false);
    GiveBackColliders();
}

void Placeable::PlaceableCancel() {
    buildingMoveActive = false;
    if (std::exchange(hologram, std::nullopt)) materialChanger->SetDefaultMaterial();
    if (rigidBody) rigidBody->SetKinematic(true);
    GiveBackColliders();
    OnPlaceCanceled.Raise();
}

void Placeable::ResetPlaceable() {
    buildingMoveActive = CanPlace = isPlaced = false;
    if (std::exchange(hologram, std::nullopt)) materialChanger->SetDefaultMaterial();
    if (rigidBody) rigidBody->SetKinematic(false);
    LastPlacedPosition = Vec3(0);
    GiveBackColliders();
}

Placeable::SaveList Placeable::SaveMembers() { return {isPlaced, buildingMoveActive}; }

void Placeable::LoadMembers(const SaveList& members) {
    members.Read(isPlaced, buildingMoveActive);
    OnGameLoad();
}

void Placeable::OnGameLoad() {
    if (isPlaced) PlaceOperation();
}

}  // namespace shopfloor
