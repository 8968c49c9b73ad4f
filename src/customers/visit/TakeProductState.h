#pragma once

#include "core/catalogue/ProductData.h"
#include "engine/time/Routine.h"
#include "shopfloor/areas/PlaceableInteractInfoBase.h"

namespace customers {

class CustomerShop;

/// What a customer does at a shelf: takes what is on the buy list from all its boards, and complains about prices.
class TakeProductState {
public:
    explicit TakeProductState(CustomerShop& owner) : customer(owner) {}

    /// The first entry of the buy list that isn't finished. Each take counts against it, whichever product it was, so
    /// that the customer takes as many as were planned of what is met first.
    int modelIdListIndex = 0;

    void EnterState();
    /// What is in the hand falls into the basket.
    void HandAnimationRemoveItemFromHand();
    /// The customer gives up the entry at the cursor.
    void FinishEntry();

private:
    using Area = engine::Ref<shopfloor::PlaceableInteractInfoBase>;
    engine::Routine ForeachInAllPlaceableAreas();
    engine::Routine SearchItemInCurrentPlaceableArea(core::ProductData* product, Area area);
    engine::Routine TakeItemsFromShelfWithAnimation(engine::Ref<shopfloor::ProductsInfoBase> thing, Area area);

    CustomerShop& customer;
    engine::Ref<shopfloor::ProductsInfoBase> inHandModel;  // or about to be taken; it is in the cart already
};

}  // namespace customers
