#pragma once

#include "engine/time/Routine.h"
#include "shopfloor/areas/PlaceableInteractInfoBase.h"
#include "shopfloor/carry/Openable.h"

namespace shopfloor {

/// What a viewer of a live stream sends along with a box.
struct TwitchProductInfo {
    std::string username;
    int spawnProductCount = 0;
    int bitStar = 0;  // how generous they were

    BOOST_DESCRIBE_CLASS(TwitchProductInfo, (), (username, spawnProductCount, bitStar), (), ())
};

/// The inside of a delivered box. Its products are seen while the lid is open.
class PlaceableInteractInfoBox : public PlaceableInteractInfoBase {
public:
    engine::Ref<Openable> boxOpenable;
    engine::Ref<engine::SceneObject> pointsParent;  // holds the products

    /// Fills a new box, as full as it gets or as the gift says, and shuts it.
    void FillProducts(core::ProductData& product, const TwitchProductInfo* gift = nullptr);
    /// An empty box can be sold, a full one can't.
    void UpdateSellButton();

    void MoveFromThis(PlaceableInteractInfoBase& target, bool isPlayer) override;
    void MoveProductsToPlaceableArea(ProductsInfoBase& product, bool isPlayer) override;
    void PlayPlaceAnimation(ProductsInfoBase& product) override;
    void SpawnProducts(int count) override;
    void OnGameLoad() override;

protected:
    void WhenCreated() override;
    engine::Transform& PlacesParent() const override;
    int* Stock(core::ProductData& product) const override { return &product.StorageStock; }
    bool ShowsPacks() const override { return true; }
    const char* FullText() const override { return "Box full!"; }

private:
    void BoxOnOpen();
    void BoxOnClose();
    engine::Routine HideProducts(float delay);

    engine::RoutineRef hiding;

    BOOST_DESCRIBE_CLASS(PlaceableInteractInfoBox, (PlaceableInteractInfoBase), (boxOpenable, pointsParent), (), ())
};

}  // namespace shopfloor
