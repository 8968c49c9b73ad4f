#pragma once

#include "shopfloor/areas/PlaceableInteractInfoBase.h"

namespace shopfloor {

class InteractProductsHandler;

/// One way to hold products in the player's hands; each family of products has its own.
class ProductCarry : public PlaceableInteractInfoBase {
public:
    engine::Ref<InteractProductsHandler> handler;  // whose hands

    ProductsInfoBase* SpawnProduct(int specialId, int pointIndex) override;
    virtual void OnUpdate() {}  // each frame

    SaveList SaveMembers() override;
    void LoadMembers(const SaveList& members) override;
    void OnGameLoad() override;

private:
    BOOST_DESCRIBE_CLASS(ProductCarry, (PlaceableInteractInfoBase), (), (), ())
};

}  // namespace shopfloor
