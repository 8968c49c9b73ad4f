#pragma once

#include "core/saves/ISaveableComponent.h"
#include "shopfloor/areas/ItemTakePointData.h"
#include "shopfloor/areas/PlacePoints.h"
#include "shopfloor/areas/PlaceableAreaController.h"
#include "shopfloor/areas/ProductsInfoBase.h"

namespace shopfloor {

/// How high customers reach for what stands here.
enum class TakeItemType { Down, Mid, Up, High };
BOOST_DESCRIBE_ENUM(TakeItemType, Down, Mid, Up, High)

/// A place that holds products: a shelf board, a delivered box, a stand for cars, the player's hands. Products move
/// between two of them one at a time:
///
///     box->MoveFromThis(board, true);  // says why, when it isn't allowed
///
/// It owns its products, which are children of its object, and saves what and how many they are.
class PlaceableInteractInfoBase : public engine::Component, public core::ISaveableComponent {
public:
    std::vector<engine::Ref<ProductsInfoBase>> productsInfoList;  // in the order in which they were placed
    PlacePointDataHolder placePointData;
    int placedProductsCount = 0;
    engine::Ref<SignControllerBase> signController;  // may be missing
    ItemTakePointData itemTakePointsData;
    TakeItemType takeItemAnimType = TakeItemType::Mid;
    int lastProductSpecialId = -1;                                 // what it holds, or held last; -1: nothing yet
    engine::Ref<PlaceableAreaController> placeableAreaController;  // of its furniture; may be missing
    bool isShelfDisabledForSale = false;                           // customers leave it alone

    // What it holds.
    int PlaceableAreaCapacity(core::ProductPlacePointType productSize);
    virtual bool CapacityFull(core::ProductPlacePointType productSize);
    /// Whether more of the same would fit.
    bool HasEmptPoint() const;
    /// Null when there is none of this kind.
    ProductsInfoBase* HasProduct(int specialId) const;
    virtual ProductsInfoBase* GetLastProduct(int specialId);

    // Moving one product from here. `isPlayer`: a refusal is explained on the screen.
    virtual void MoveFromThis(PlaceableInteractInfoBase& target, bool isPlayer);
    virtual bool CanMoveProduct(PlaceableInteractInfoBase& target, bool isPlayer);
    /// Takes over what another place has just given away.
    virtual void MoveProductsToPlaceableArea(ProductsInfoBase& product, bool isPlayer);
    /// The product belongs to the customer from now on.
    virtual void CustomerTakedProduct(ProductsInfoBase& product) { RemoveProduct(product); }

    // Book-keeping of one product: list, count, sign and stock. The product doesn't move.
    virtual void AddProduct(ProductsInfoBase& product);
    virtual void RemoveProduct(ProductsInfoBase& product);
    virtual void PlayPlaceAnimation(ProductsInfoBase& product);

    // New products, without flying in.
    virtual ProductsInfoBase* SpawnProduct(int specialId, int pointIndex);
    virtual void SpawnProducts(int count);

    /// Furniture that holds something can't be lifted into the hands.
    void CheckCarryButton();

    SaveList SaveMembers() override;
    void LoadMembers(const SaveList& members) override;
    virtual void OnGameLoad();

protected:
    void WhenCreated() override;

private:
    BOOST_DESCRIBE_CLASS(PlaceableInteractInfoBase, (engine::Component),
                         (placePointData, signController, itemTakePointsData, takeItemAnimType,
                          placeableAreaController),
                         (), ())
};

}  // namespace shopfloor
