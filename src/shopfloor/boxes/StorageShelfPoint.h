#pragma once

#include "engine/physics/Collider.h"
#include "player/Interactable.h"
#include "shopfloor/areas/ItemTakePointData.h"

namespace shopfloor {

class Carryable;
class CarryControllerBase;
class ProductBoxController;
class StorageShelf;
class StorageShelfSign;

/// One place of a rack. Its collider fills the room for a box and stands on the board.
class StorageShelfPoint : public player::Interactable {
public:
    engine::Ref<StorageShelf> storageShelf;
    engine::Ref<StorageShelfSign> sign;
    ItemTakePointData itemTakePointData;  // where people stand to bring or fetch a box
    engine::Ref<engine::BoxCollider> boxCollider;
    int AssignedSignTag = -1;                                 // the product that belongs here; -1: any
    engine::Ref<ProductBoxController> AssignedProductBox;     // the box that stands here
    engine::Ref<engine::SceneObject> isAnyWorkerGoingToThis;  // who has it in mind; none: free

    void OnInteract(player::ICharacter& character) override;
    /// Takes over the box that somebody holds. Refuses anything else, and when there is something already.
    void AddBox(CarryControllerBase& carryController, bool playSound);
    /// Takes over a box that was put down here by hand, like furniture.
    void FindPutDown();
    bool HasAnyStorageBoxInCollider() const;
    ProductBoxController* GetProductBoxController() const;
    /// Looks which box stands here, and shows what belongs here and how many there are.
    void UpdateSign();
    /// Whether the player can aim at it. An occupied place never offers itself.
    void Offer(bool toPlayer);

protected:
    void WhenCreated() override;

private:
    std::vector<engine::Collider*> FindInside() const;
    void Settle(ProductBoxController& box, bool playSound);
    void Hold(ProductBoxController& box);
    void BoxTaken(Carryable& box);

    bool playerHolds = false;  // something that may belong here

    BOOST_DESCRIBE_CLASS(StorageShelfPoint, (player::Interactable), (sign, itemTakePointData, AssignedSignTag), (), ())
};

}  // namespace shopfloor
