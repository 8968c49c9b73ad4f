#include "shopfloor/carry/FurnitureOpener.h"

#include "core/catalogue/ContainerManager.h"
#include "engine/data/describe.h"
#include "player/Player.h"
#include "shopfloor/carry/CarryController.h"
#include "shopfloor/furniture/unpack.h"
#include "shopfloor/placing/Placeable.h"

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
    Object().SetActive(false);
    if (auto* arms = player->GetModule<CarryController>()) arms->StopCarry();
    Unpack(*record->prefab, furnitureSpecialId);
    Destroy(&Object());
}

}  // namespace shopfloor
