#pragma once

#include "engine/ui/Label.h"
#include "shopfloor/areas/SignControllerBase.h"

namespace shopfloor {

/// The price tag of a shelf board. It appears with the first product, and stays on an empty board so that the board
/// remembers what belongs there; see ShelfSignInteractable.
class SignControllerShelf : public SignControllerBase {
public:
    /// The player has changed the price of a product; all its tags show the new one.
    static inline engine::Event<core::ProductData*> OnModelPriceChangedAction;

    void SetSign(int placedProductCount, int productSpecialId, PlaceableInteractInfoBase& area) override;
    void ActiveDisable() override;
    void UpdatePrice();

protected:
    void WhenCreated() override;
    void WhenEnabled() override;

private:
    engine::Ref<engine::Label> priceText;
    bool closeSignIfProductCountZero = false;

    BOOST_DESCRIBE_CLASS(SignControllerShelf, (SignControllerBase), (), (), (priceText, closeSignIfProductCountZero))
};

}  // namespace shopfloor
