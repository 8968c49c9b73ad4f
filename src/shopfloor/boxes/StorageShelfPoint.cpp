#include "shopfloor/boxes/StorageShelfPoint.h"

#include "core/catalogue/ContainerManager.h"
#include "engine/data/describe.h"
#include "engine/physics/physics.h"
#include "engine/time/Tween.h"
#include "shopfloor/areas/PlaceableInteractInfoBox.h"
#include "shopfloor/boxes/ProductBoxController.h"
#include "shopfloor/boxes/StorageShelf.h"
#include "shopfloor/boxes/StorageShelfSign.h"
#include "shopfloor/carry/BoxOpenClose.h"
#include "shopfloor/carry/CarryController.h"
#include "shopfloor/placing/Placeable.h"
#include "world/sound/AudioManager.h"

namespace shopfloor {

using namespace engine;

REGISTER_COMPONENT(StorageShelfPoint)

void StorageShelfPoint::WhenCreated() {
    interactType = player::InteractionType::StorageShelfPoint;
    boxCollider = &Need<BoxCollider>();
    boxCollider->SetEnabled(false);
    buttons[first].text = {"General7", "Drop Box"};
    if (auto* furniture = GetComponentInParent<Placeable>(true)) itemTakePointData.Init(*this, *furniture);
}

void StorageShelfPoint::Offer(bool toPlayer) {
    playerHolds = toPlayer;
    boxCollider->SetEnabled(toPlayer && !HasAnyStorageBoxInCollider());
}

// What stands here

/// The middle of the room is what counts: a box may lean over the edge of its neighbour's place.
std::vector<Collider*> StorageShelfPoint::FindInside() const {
    const Transform& place = GetTransform();
    auto found =
        Physics::OverlapBox(place.PointToWorld(boxCollider->Center()), boxCollider->Size() * 0.3f, place.Rotation(),
                            LayerMask().Without(LayerMask::Of({"Player", "Customer"})), Triggers::Without);
    std::erase_if(found, [&](const Collider* thing) {
        return thing->GetTransform().IsChildOf(storageShelf->GetTransform()) &&
               !thing->GetComponentInParent<ProductBoxController>();
    });
    return found;
}

bool StorageShelfPoint::HasAnyStorageBoxInCollider() const { return !FindInside().empty(); }

ProductBoxController* StorageShelfPoint::GetProductBoxController() const {
    for (const Collider* thing : FindInside())
        if (auto* box = thing->GetComponentInParent<ProductBoxController>()) return box;
    return nullptr;
}

void StorageShelfPoint::UpdateSign() {
    ProductBoxController* box = GetProductBoxController();
    if (box) Hold(*box);
    if (AssignedSignTag <= 0) return;
    const auto* catalogue = core::ContainerManager::Instance();
    if (auto* product =
            catalogue ? catalogue->baseProductsScriptableObjects->GetProductScriptableObjectBySpecialId(AssignedSignTag)
                      : nullptr)
        sign->SetSign(*product, box ? box->placeableInteractInfoBox->placedProductsCount : 0);
}

// Boxes come and go

void StorageShelfPoint::OnInteract(player::ICharacter& character) {
    if (auto* arms = character.GetModule<CarryController>()) AddBox(*arms, true);
    Interactable::OnInteract(character);
}

void StorageShelfPoint::AddBox(CarryControllerBase& carryController, bool playSound) {
    const Ref<Carryable> thing = carryController.currentCarryable;
    const Ref<ProductBoxController> box = thing ? thing->GetComponent<ProductBoxController>() : nullptr;
    if (!box || HasAnyStorageBoxInCollider()) return;
    Transform& transform = thing->GetTransform();
    const Vec3 held = transform.Position();
    carryController.StopCarry();
    transform.SetPosition(held);  // it flies straight from the hands
    if (playSound) world::AudioManager::PlayEffect2D(21);
    Settle(*box, playSound);
}

void StorageShelfPoint::FindPutDown() {
    ProductBoxController* box = AssignedProductBox ? nullptr : GetProductBoxController();
    if (box && !box->AssignedStorageShelfPoint) Settle(*box, true);
}

/// Shut, straight, and counted as the product that belongs here.
void StorageShelfPoint::Settle(ProductBoxController& box, bool playSound) {
    if (auto* lid = box.carryable->openable.Get(); lid && lid->isOpened) lid->Close(playSound);
    AssignedSignTag = box.placeableInteractInfoBox->lastProductSpecialId;
    Hold(box);
    Transform& transform = box.GetTransform();
    Tweens::Stop(transform);
    Tween::Move(transform, GetTransform().Position(), 0.3f).WhenDone(this, &StorageShelfPoint::UpdateSign);
    Tween::Turn(transform, GetTransform().Rotation(), 0.5f).SetEase(Ease::OutBack);
}

/// From now on the box stands fast here, until somebody takes it.
void StorageShelfPoint::Hold(ProductBoxController& box) {
    AssignedProductBox = &box;
    box.AssignedStorageShelfPoint = this;
    box.carryable->isInStorageShelf = true;
    box.GetComponent<Rigidbody>()->SetKinematic(true);
    boxCollider->SetEnabled(false);
    auto& taken = box.carryable->OnCarryStartedEvent_OnlyForStorageShelf;
    taken.RemoveAll(this);
    taken.Add(this, [this](Carryable* thing) { BoxTaken(*thing); });
}

/// The place keeps its product.
void StorageShelfPoint::BoxTaken(Carryable& thing) {
    thing.OnCarryStartedEvent_OnlyForStorageShelf.RemoveAll(this);
    if (AssignedProductBox && AssignedProductBox->carryable == &thing) {
        AssignedProductBox->AssignedStorageShelfPoint = nullptr;
        AssignedProductBox = nullptr;
    }
    UpdateSign();
    Offer(playerHolds);
}

}  // namespace shopfloor
