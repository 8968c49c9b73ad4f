#include "shopfloor/carry/FurnitureOpener.h"

#include "core/catalogue/ContainerManager.h"
#include "engine/data/describe.h"
#include "engine/time/Tween.h"
#include "player/Player.h"
#include "shopfloor/carry/CarryController.h"
#include "shopfloor/placing/Placeable.h"
#include "world/sound/AudioManager.h"

namespace shopfloor {

using namespace engine;

REGISTER_COMPONENT(FurnitureOpener)

void FurnitureOpener::WhenEnabled() {
    if (auto* placeable = GetComponent<Placeable>()) {
        placeable->OnPlaced.Add(this, &FurnitureOpener::UpdateMaterial);
        placeable->OnPlaceCanceled.Add(this, &FurnitureOpener::UpdateMaterial);
    }
    UpdateMaterial();
}

void FurnitureOpener::WhenDisabled() {
    if (auto* placeable = GetComponent<Placeable>()) {
        placeable->OnPlaced.RemoveAll(this);
        placeable->OnPlaceCanceled.RemoveAll(this);
    }
}

void FurnitureOpener::OnGameLoad() {
    Openable::OnGameLoad();
    UpdateMaterial();
}

void FurnitureOpener::SetFurniture(int specialId) {
    furnitureSpecialId = specialId;
    UpdateMaterial();
}

const core::FurnitureData* FurnitureOpener::Furniture() const {
    const core::ContainerManager* catalogue = core::ContainerManager::Instance();
    return catalogue ? catalogue->baseFurnituresScriptableObjects->GetFurnitureDataById(furnitureSpecialId) : nullptr;
}

void FurnitureOpener::UpdateMaterial() {
    const core::FurnitureData* furniture = Furniture();
    for (const Ref<UiImage>& picture : pictures)
        if (picture && furniture) picture->SetPicture(furniture->marketIcon);
}

void FurnitureOpener::Open(bool isPlayer) {
    Openable::Open(isPlayer);
    ActiveFurniture();
}

void FurnitureOpener::ActiveFurniture() {
    player::Player* player = player::Player::LocalPlayer();
    const core::FurnitureData* record = Furniture();
    if (!player || !record) return;
    // It rises from the floor before the player.
    const Transform& body = player->GetTransform();
    SceneObject& furniture = Instantiate(*record->prefab, body.Position() + body.Forward(), noTurn);
    if (auto* openable = furniture.GetComponent<Openable>()) {
        openable->furnitureSpecialId = furnitureSpecialId;
        openable->isOpened = true;
    }
    Transform& transform = furniture.GetTransform();
    const Vec3 scale = transform.LocalScale();
    Sequence()
        .Append(Tween::Scale(transform, scale * 1.1f, 0.3f).SetEase(Ease::OutSine))
        .Append(Tween::Scale(transform, scale, 0.1f).SetEase(Ease::OutSine));

    Object().SetActive(false);
    if (auto* arms = player->GetModule<CarryController>()) arms->StopCarry();
    furniture.Need<Placeable>().StartMove(true);
    Destroy(&Object());
    world::AudioManager::PlayEffect2D(0);
}

}  // namespace shopfloor
