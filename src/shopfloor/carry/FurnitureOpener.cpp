/*
 * Swaps a package for the furniture whose id it holds. The id comes in through SetFurniture or
 * from a saved game, and both ways end in UpdateMaterial, which looks the furniture up in the
 * catalogue and prints its icon on the package. Open runs the shared opening step first, then
 * unpacks the furniture, hands over its paint and destroys the package.
 */
#include "shopfloor/carry/FurnitureOpener.h"

#include "core/catalogue/ContainerManager.h"
#include "engine/data/describe.h"
#include "player/Player.h"
#include "shopfloor/carry/CarryController.h"
#include "shopfloor/furniture/unpack.h"
#include "shopfloor/painting/PaintableArea.h"
#include "shopfloor/placing/Placeable.h"

namespace shopfloor {

using namespace engine;

REGISTER_COMPONENT(FurnitureOpener)

void FurnitureOpener::WhenCreated() {
    if (auto* placeable = GetComponent<Placeable>())
        for (auto* event : {&placeable->OnPlaced, &placeable->OnPlaceCanceled})
            event->AddWhileEnabled(this, &FurnitureOpener::UpdateMaterial);
}

void FurnitureOpener::WhenEnabled() { UpdateMaterial(); }

void FurnitureOpener::LoadMembers(const SaveList& members) {
    // Read in the order in which SaveMembers lists them. The base class reads only the first two,
    // so its LoadMembers isn't called here.
    members.Read(isOpened, furnitureSpecialId, paintName);
    OnGameLoad();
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
    // Checked before the package is hidden: with no player or no record it stays, instead of
    // vanishing with nothing in its place.
    if (!player || !record) return;
    Object().SetActive(false);
    if (auto* arms = player->GetModule<CarryController>()) arms->StopCarry();
    SceneObject& furniture = Unpack(*record->prefab, furnitureSpecialId);
    if (auto* area = furniture.GetComponentInChildren<PaintableArea>(true)) area->Wear(paintName);
    Destroy(&Object());
}

}  // namespace shopfloor
