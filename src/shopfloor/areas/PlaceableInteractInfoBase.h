#pragma once

#include "core/saves/ISaveableComponent.h"
#include "engine/text/Texts.h"
#include "engine/time/Ease.h"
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
    TakeItemType takeItemAnimType = TakeItemType::Mid;             // by its height
    int lastProductSpecialId = -1;                                 // what it holds, or held last; -1: nothing yet
    engine::Ref<PlaceableAreaController> placeableAreaController;  // of its furniture; may be missing
    bool isShelfDisabledForSale = false;                           // customers leave it alone

    // For furniture of the scene: what it holds when a new game begins.
    engine::Ref<core::ProductScriptableObjects> startProduct;
    int startCount = 0;

    // What it holds.
    int PlaceableAreaCapacity(core::ProductPlacePointType productSize);
    virtual bool CapacityFull(core::ProductPlacePointType productSize);
    /// Whether more of the same would fit.
    bool HasEmptPoint();
    /// Null when there is none of this kind.
    ProductsInfoBase* HasProduct(int specialId) const;
    virtual ProductsInfoBase* GetLastProduct(int specialId);

    // Moving one product from here. `isPlayer`: a refusal is explained on the screen.
    virtual void MoveFromThis(PlaceableInteractInfoBase& target, bool isPlayer);
    virtual bool CanMoveProduct(PlaceableInteractInfoBase& target, bool isPlayer);
    /// The one that goes next; null when there is none.
    virtual ProductsInfoBase* ProductToMove() const;
    /// Whether this product may come here. If not, `reason` gets the text that tells the player why; it may stay empty.
    virtual bool Accepts(const ProductsInfoBase& product, engine::TextEntry& reason);
    /// Takes over what another place has just given away.
    virtual void MoveProductsToPlaceableArea(ProductsInfoBase& product, bool isPlayer);
    /// The product belongs to the customer from now on.
    virtual void CustomerTakedProduct(ProductsInfoBase& product) { RemoveProduct(product); }

    // Book-keeping of one product: list, count, sign and stock. The product doesn't move.
    virtual void AddProduct(ProductsInfoBase& product);
    virtual void RemoveProduct(ProductsInfoBase& product);
    virtual void PlayPlaceAnimation(ProductsInfoBase& product);

    // New products, without flying in.
    /// Books neither the count nor the sign. Null when it can't be made.
    virtual ProductsInfoBase* SpawnProduct(int specialId, int pointIndex);
    /// So many of lastProductSpecialId, or as many as there are places, in place of all that it held.
    virtual void SpawnProducts(int count);

    /// Counts one more to it in the game that is being saved, at its old place if there are any. False when there is no
    /// room for it.
    virtual bool CountForSave(const core::ProductData& product, int index);

    SaveList SaveMembers() override;
    void LoadMembers(const SaveList& members) override;
    /// Sets up what follows from the loaded values.
    virtual void OnGameLoad();

protected:
    void WhenCreated() override;

    /// Whose space the places are in, and whose children the products are.
    virtual engine::Transform& PlacesParent() const { return GetTransform(); }
    /// The count of this product that this place is part of; null when it is part of none.
    virtual int* Stock(core::ProductData&) const { return nullptr; }
    /// Cars are here in their packs, not loose.
    virtual bool ShowsPacks() const { return false; }
    void CountStock(core::ProductData& product, int change);
    /// What players read when nothing more fits; in the table General5.
    virtual const char* FullText() const { return "The shelf is full!"; }
    /// At its place, but in no list.
    ProductsInfoBase* MakeProduct(int specialId, int pointIndex);
    void UpdateSign();
    /// Flies it from where it is to its place.
    struct Flight {
        float height, seconds;
        engine::Ease ease = engine::Ease::OutSine;
    };
    void Fly(ProductsInfoBase& product, int pointIndex, Flight flight);

private:
    void PutOutStartProducts();

    int countedForSave = 0;

    BOOST_DESCRIBE_CLASS(PlaceableInteractInfoBase, (engine::Component),
                         (placePointData, signController, itemTakePointsData, placeableAreaController, startProduct,
                          startCount),
                         (), ())
};

}  // namespace shopfloor
