#pragma once

#include "core/saves/ISaveableComponent.h"
#include "shopfloor/areas/PlacePoints.h"
#include "shopfloor/areas/ProductsInfoBase.h"

namespace shopfloor {

/// An open crate with goods of one kind that somebody left behind. They are sold once they have been sorted into a box;
/// the crate goes with the last of them.
class ProductCargoBox : public engine::Component, public core::ISaveableComponent {
public:
    std::vector<engine::Ref<engine::Transform>> itemTakePoints;  // where people stand to unpack it

    /// The next one; null when it is empty.
    ProductsInfoBase* GetProduct() const;
    ProductsInfoBase* TakeProduct_AI();

    SaveList SaveMembers() override { return {productId, productCount}; }
    void LoadMembers(const SaveList& members) override { members.Read(productId, productCount); }

protected:
    void WhenCreated() override;

private:
    void SpawnProductsOnGameLoad();

    int productId = 0, productCount = 0;
    PlacePointData places;
    std::vector<engine::Ref<ProductsInfoBase>> productObject;

    BOOST_DESCRIBE_CLASS(ProductCargoBox, (engine::Component), (itemTakePoints), (), (productId, productCount, places))
};

}  // namespace shopfloor
