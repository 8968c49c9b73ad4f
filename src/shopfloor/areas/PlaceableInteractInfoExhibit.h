#pragma once

#include "engine/data/Template.h"
#include "shopfloor/areas/PlaceableInteractInfoBase.h"

namespace shopfloor {

/// A stand with one car on each slot. `productsInfoList` has an entry for each slot, none where it is empty.
class PlaceableInteractInfoExhibit : public PlaceableInteractInfoBase {
public:
    int InteractedPointIndex = 0;    // the slot that is being dealt with
    bool activeToyCarsPack = false;  // cars stand on cards
    engine::Ref<engine::Template> carToyCarProductPrefab;

    /// Puts a car from the collection on a slot; one that stood there goes back to the collection.
    void AddProductFromCollection(int productSpecialID, int slot);

    bool CapacityFull(core::ProductPlacePointType productSize) override;
    ProductsInfoBase* GetLastProduct(int specialId) override;
    void MoveFromThis(PlaceableInteractInfoBase& target, bool isPlayer) override;
    void MoveProductsToPlaceableArea(ProductsInfoBase& product, bool isPlayer) override;
    void AddProduct(ProductsInfoBase& product) override;
    void RemoveProduct(ProductsInfoBase& product) override;
    ProductsInfoBase* SpawnProduct(int specialId, int slot) override;

    SaveList SaveMembers() override;
    void LoadMembers(const SaveList& members) override;
    void OnGameLoad() override;

private:
    BOOST_DESCRIBE_CLASS(PlaceableInteractInfoExhibit, (PlaceableInteractInfoBase),
                         (activeToyCarsPack, carToyCarProductPrefab), (), ())
};

}  // namespace shopfloor
