#pragma once

#include "core/catalogue/ProductData.h"
#include "engine/object/object.h"

namespace shopfloor {

class PlaceableInteractInfoBase;

/// Says what a place for products holds: a price tag on a board, the count on a box.
class SignControllerBase : public engine::Component {
public:
    int productSpecialId = -1;
    engine::Ref<core::ProductScriptableObjects> productScriptableObject;
    engine::Ref<PlaceableInteractInfoBase> placeableInteractInfoBase;
    int placedProductCount = 0;

    /// The count may have changed by any number.
    virtual void SetSign(int placedProductCount, int productSpecialId, PlaceableInteractInfoBase& area);
    /// Shows or hides it for its count.
    virtual void ActiveDisable() {}

private:
    BOOST_DESCRIBE_CLASS(SignControllerBase, (engine::Component), (), (), ())
};

}  // namespace shopfloor
