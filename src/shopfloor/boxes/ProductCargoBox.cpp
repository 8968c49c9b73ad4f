#include "shopfloor/boxes/ProductCargoBox.h"

#include "core/catalogue/ContainerManager.h"
#include "core/saves/LevelManager.h"
#include "engine/data/describe.h"

namespace shopfloor {

using namespace engine;

REGISTER_COMPONENT(ProductCargoBox)

void ProductCargoBox::WhenCreated() {
    core::LevelManager::onGameLoaded.AddWhileEnabled(this, &ProductCargoBox::SpawnProductsOnGameLoad);
}

void ProductCargoBox::SpawnProductsOnGameLoad() {
    const auto* catalogue = core::ContainerManager::Instance();
    auto* asset = catalogue ? catalogue->baseProductsScriptableObjects->GetProductScriptableObjectBySpecialId(productId)
                            : nullptr;
    for (int i = int(productObject.size()); asset && i < productCount; ++i) {
        ProductsInfoBase* product = ProductsInfoBase::SpawnProduct(*asset, &GetTransform());
        if (!product) return;
        const PlaceableAreaProductPlacePoint place = places.Point(i);
        product->GetTransform().SetLocalPosition(place.position);
        product->GetTransform().SetLocalEulerAngles(place.rotation);
        if (product->productBoxCollider) product->productBoxCollider->SetEnabled(false);
        productObject.emplace_back(product);
    }
}

ProductsInfoBase* ProductCargoBox::GetProduct() const {
    return productObject.empty() ? nullptr : productObject.back().Get();
}

ProductsInfoBase* ProductCargoBox::TakeProduct_AI() {
    ProductsInfoBase* product = GetProduct();
    if (!product) return nullptr;
    productObject.pop_back();
    product->GetTransform().SetParent(nullptr);
    if (--productCount <= 0) Destroy(&Object());
    return product;
}

}  // namespace shopfloor
