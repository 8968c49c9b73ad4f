#pragma once

#include "core/catalogue/ProductData.h"
#include "engine/graphics/Model.h"
#include "engine/physics/Collider.h"

namespace player {
class OutlinableFerrow;
}

namespace shopfloor {

/// One thing for sale in the world: a box on a shelf, a car on a stand, what a customer carries to the till. The place
/// that holds it owns it; it is never saved by itself.
class ProductsInfoBase : public engine::Component {
public:
    engine::Ref<core::ProductScriptableObjects> productScriptableObjects;  // what it is
    engine::Ref<engine::BoxCollider> productBoxCollider;                   // off while it stands in a place
    engine::Ref<player::OutlinableFerrow> outlinableFerrow;                // see SetupOutlinableFerrow
    engine::Ref<engine::Model> supriseBoxRenderer;                         // what is seen of it
    int bandIndex = 0;                                                     // its place on the till's belt
    float CurrentPlayerSellPrice = 0;                                      // dollars, as when the customer took it
    engine::Ref<engine::SceneObject> ToyCarsCardProduct;                   // a car's pack, see ShowPack

    /// A new one of its kind, not yet placed or counted. Null, with a line in the log, when its template is no product.
    static ProductsInfoBase* SpawnProduct(core::ProductScriptableObjects& asset, engine::Transform* parent = nullptr);
    virtual void DestroyProduct();
    /// Gives it a green line that can be switched on while it is scanned.
    void SetupOutlinableFerrow();
    /// Shows a car in its pack in place of the loose one. Other products look as always.
    void ShowPack(bool on);
    /// Takes away the line of the board that it stood on.
    void HideOutline();

    core::ProductData& Data() const { return productScriptableObjects->productData; }
    int SpecialId() const { return Data().specialId; }

private:
    void FitCollider(const engine::Model& look);

    BOOST_DESCRIBE_CLASS(ProductsInfoBase, (engine::Component),
                         (productScriptableObjects, productBoxCollider, supriseBoxRenderer), (), ())
};

/// What the templates of products carry.
class ProductsInfo : public ProductsInfoBase {
    BOOST_DESCRIBE_CLASS(ProductsInfo, (ProductsInfoBase), (), (), ())
};

}  // namespace shopfloor
