#pragma once

#include "engine/data/Template.h"
#include "shopfloor/areas/PlaceableInteractInfoBase.h"

#include <map>

namespace shopfloor {

/// A stand with one car on each slot. `productsInfoList` has an entry for each slot, none where it is empty.
class PlaceableInteractInfoExhibit : public PlaceableInteractInfoBase {
public:
    /// The player has nothing to put on this slot, and would like to choose a car from the collection.
    static inline engine::Event<PlaceableInteractInfoExhibit&, int> CarWanted;

    int InteractedPointIndex = 0;    // the slot that is being dealt with
    bool activeToyCarsPack = false;  // cars hang there in their packs

    /// Puts a car from the collection on a slot; one that stood there goes back to the collection.
    void AddProductFromCollection(int productSpecialID, int slot);

    bool CapacityFull(core::ProductPlacePointType productSize) override;
    ProductsInfoBase* GetLastProduct(int specialId) override;
    ProductsInfoBase* ProductToMove() const override;
    bool Accepts(const ProductsInfoBase& product, engine::TextEntry& reason) override;
    void AddProduct(ProductsInfoBase& product) override;
    void RemoveProduct(ProductsInfoBase& product) override;
    void PlayPlaceAnimation(ProductsInfoBase& product) override;
    ProductsInfoBase* SpawnProduct(int specialId, int slot) override;
    void SpawnProducts(int count) override { SpawnCars(std::vector<int>(std::size_t(count), lastProductSpecialId)); }

    bool CountForSave(const core::ProductData& product, int slot) override;
    SaveList SaveMembers() override;
    void LoadMembers(const SaveList& members) override;
    void OnGameLoad() override;

protected:
    void WhenCreated() override;
    int* Stock(core::ProductData& product) const override { return &product.ShelfStock; }
    bool ShowsPacks() const override { return activeToyCarsPack; }

private:
    void PutOutStartCars();
    void SpawnCars(const std::vector<int>& ids);
    void ShowSign(int slot);
    void StartTurning(ProductsInfoBase& car, float delay);

    /// What the player aims at: one is made for each slot, in the same order.
    engine::Ref<engine::Template> slotPrefab;
    std::vector<engine::Ref<core::ProductScriptableObjects>> startCars;  // on the first slots when a new game begins
    std::vector<engine::Ref<SignControllerBase>> slotSigns;              // the price tags of the slots; some have none
    std::map<int, int> countedForSave;                                   // cars by their slots
    float secondsPerTurn = 0;                                            // cars turn round slowly; 0: they stand still

    BOOST_DESCRIBE_CLASS(PlaceableInteractInfoExhibit, (PlaceableInteractInfoBase), (activeToyCarsPack), (),
                         (slotPrefab, startCars, secondsPerTurn))
};

}  // namespace shopfloor
