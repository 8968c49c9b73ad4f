#pragma once

#include "engine/object/object.h"
#include "shopfloor/carry/IUsedFurniture.h"

namespace shopfloor {

class PlaceableInteractInfoBase;

/// On furniture and boxes that hold products: knows all their places.
class PlaceableAreaRoot : public engine::Component, public IUsedFurniture {
public:
    std::vector<engine::Ref<PlaceableInteractInfoBase>> placeableInteractInfoList;  // none given: all below

    /// Whether any of them holds something.
    bool HasProductInAllPlaceableAreas() const;
    bool IsInUse() const override { return HasProductInAllPlaceableAreas(); }

protected:
    void WhenCreated() override;

private:
    BOOST_DESCRIBE_CLASS(PlaceableAreaRoot, (engine::Component), (placeableInteractInfoList), (), ())
};

}  // namespace shopfloor
