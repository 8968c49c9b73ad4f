/*
 * Turns furniture into something that the player holds. FurnitureCarryable refuses while a part is
 * in use and otherwise closes the PackFurniture beside it, which makes a loose product or a
 * package and gives it to the player. Both ways end in Replaced, which destroys the furniture; a
 * way that gives up early leaves it standing.
 */
#include "shopfloor/carry/PackFurniture.h"

#include "engine/data/describe.h"
#include "player/Player.h"
#include "shopfloor/areas/ProductsInfoBase.h"
#include "shopfloor/carry/CarryController.h"
#include "shopfloor/carry/FurnitureOpener.h"
#include "shopfloor/carry/IProductHands.h"
#include "shopfloor/carry/IUsedFurniture.h"
#include "shopfloor/furniture/FurnitureInfo.h"
#include "shopfloor/painting/PaintableArea.h"
#include "world/sound/AudioManager.h"

namespace shopfloor {

using namespace engine;

REGISTER_COMPONENT(PackFurniture)
REGISTER_COMPONENT(FurnitureCarryable)

void PackFurniture::Close(bool isPlayer) {
    Openable::Close(isPlayer);
    // A product that is set here comes first; the catalogue is then not asked for a piece of
    // furniture.
    if (productSO) return CarryProduct();
    const auto* info = GetComponent<FurnitureInfo>();
    if (const core::FurnitureData* piece = info ? info->Furniture() : nullptr) ActiveCardboard(piece->specialId);
}

void PackFurniture::ActiveCardboard(int specialId) {
    auto* arms = player::Player::Module<CarryController>();
    // Checked before anything is hidden or made, so that missing or busy arms don't cost the
    // player the furniture.
    if (!arms || arms->Moving) return;
    Object().SetActive(false);
    SceneObject& package = Instantiate(*boxPrefab);
    auto& inside = package.Need<FurnitureOpener>();
    inside.SetFurniture(specialId);
    // The paint travels as a name: the package saves it and puts it on the furniture again when it
    // is opened.
    if (const auto* area = GetComponentInChildren<PaintableArea>(true)) inside.paintName = area->CurrentPaintName();
    package.Need<Carryable>().Carry(*arms);
    // It comes up from below, turned to its side.
    package.GetTransform().SetLocalPosition({0, -0.5f, 0});
    package.GetTransform().SetLocalEulerAngles({0, -90, 0});
    package.GetTransform().SetLocalScale(Vec3(1));
    Replaced();
}

void PackFurniture::CarryProduct() {
    auto* hands = player::Player::Module<IProductHands>();
    ProductsInfoBase* product = hands ? ProductsInfoBase::SpawnProduct(*productSO) : nullptr;
    if (!product) return;
    product->GetTransform().SetPositionAndRotation(GetTransform().Position(), GetTransform().Rotation());
    hands->MoveProduct(*product);
    Replaced();
}

void PackFurniture::Replaced() {
    Object().SetActive(false);
    Destroy(&Object());
    world::AudioManager::PlayEffect2D(0);
}

bool FurnitureCarryable::CanCarry() const {
    const auto parts = GetComponentsInChildren<IUsedFurniture>(true);
    // none_of is true for an empty list, so furniture without such parts can be carried.
    return std::none_of(parts.begin(), parts.end(), [](const auto* part) { return part->IsInUse(); });
}

void FurnitureCarryable::Carry(CarryControllerBase& holder) {
    if (!CanCarry()) return;
    // The holder isn't passed on: PackFurniture looks for the player's arms or hands itself.
    if (auto* packs = GetComponent<PackFurniture>()) packs->Close(true);
    else Carryable::Carry(holder);
}

}  // namespace shopfloor
