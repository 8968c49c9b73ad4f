#pragma once

#include "engine/physics/Collider.h"
#include "player/Interactable.h"
#include "shopfloor/areas/ItemTakePointData.h"

namespace shopfloor {

class CarryControllerBase;
class ProductBoxController;
class StorageShelf;
class StorageShelfSign;

/// One place of a rack.
class StorageShelfPoint : public player::Interactable {
public:
    engine::Ref<StorageShelf> storageShelf;
    engine::Ref<StorageShelfSign> sign;
    ItemTakePointData itemTakePointData;  // where people stand to bring or fetch a box
    engine::Ref<engine::BoxCollider> boxCollider;
    int AssignedSignTag = -1;                                 // the product that belongs here
    engine::Ref<ProductBoxController> AssignedProductBox;     // the box that stands here
    engine::Ref<engine::SceneObject> isAnyWorkerGoingToThis;  // who has it in mind; none: free

    void OnInteract(player::ICharacter& character) override;
    /// Takes over the box that somebody holds.
    void AddBox(CarryControllerBase& carryController, bool playSound);
    bool HasAnyStorageBoxInCollider() const;
    ProductBoxController* GetProductBoxController() const;
    void UpdateSign();

protected:
    void WhenCreated() override;
    void WhenStarted() override;

private:
    BOOST_DESCRIBE_CLASS(StorageShelfPoint, (player::Interactable), (sign, itemTakePointData, boxCollider), (), ())
};

}  // namespace shopfloor
