#pragma once

#include "engine/input/InputAction.h"
#include "shopfloor/areas/PlaceableInteractInfoBase.h"
#include "shopfloor/furniture/IAimedAt.h"

namespace shopfloor {

/// Takes a shelf board or a whole stand off sale, and puts it back: meanwhile customers leave it alone, and its price
/// tags are gone.
class ShelfSaleControl : public engine::Component, public IAimedAt {
public:
    // The player aims at it, or no longer does.
    void OnHoverStart() override;
    void OnHoverEnd() override;
    void EnableDisableShelfSale();

protected:
    void WhenCreated() override;
    void WhenDisabled() override;

private:
    void Show();
    void ShowPrompts() const;

    engine::Ref<PlaceableInteractInfoBase> placeableInteractInfoBase;  // what it is for
    engine::Ref<engine::InputAction> switchInput;
    bool hoverIsActive = false;

    BOOST_DESCRIBE_CLASS(ShelfSaleControl, (engine::Component), (), (), (placeableInteractInfoBase, switchInput))
};

}  // namespace shopfloor
