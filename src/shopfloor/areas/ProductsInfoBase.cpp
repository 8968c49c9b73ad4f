#include "shopfloor/areas/ProductsInfoBase.h"

#include "core/catalogue/CarDataSO.h"
#include "core/utility.h"
#include "engine/base/log.h"
#include "engine/data/describe.h"
#include "engine/time/Tween.h"
#include "player/OutlinableFerrow.h"

namespace shopfloor {

using namespace engine;

REGISTER_COMPONENT(ProductsInfo)

ProductsInfoBase* ProductsInfoBase::SpawnProduct(core::ProductScriptableObjects& asset, Transform* parent) {
    const core::ProductData& data = asset.productData;
    SceneObject* made = data.productPrefab ? &Instantiate(*data.productPrefab, parent) : nullptr;
    auto* product = made ? made->GetComponent<ProductsInfoBase>() : nullptr;
    if (!product) {
        LogError("The product ", data.specialId, " has no template with a ProductsInfo");
        if (made) Destroy(made);
        return nullptr;
    }
    product->productScriptableObjects = &asset;
    Ref<Model>& look = product->supriseBoxRenderer;
    if (!look) look = made->GetComponentInChildren<Model>(true);
    if (look) product->FitCollider(*look);
    return product;
}

void ProductsInfoBase::FitCollider(const Model& look) {
    if (!productBoxCollider) return;
    const Bounds bounds = look.LocalBounds();
    productBoxCollider->SetCenter(bounds.Center());
    productBoxCollider->SetSize(bounds.Size());
}

void ProductsInfoBase::DestroyProduct() { Destroy(&Object()); }

void ProductsInfoBase::SetupOutlinableFerrow() {
    outlinableFerrow = &core::GetOrAddComponent<player::OutlinableFerrow>(Object());
    outlinableFerrow->SetColorOutline({0, 1, 0, 1});
    outlinableFerrow->DisableOutline();
}

void ProductsInfoBase::ShowPack(bool on) {
    const core::CarDataSO* car = Data().carDataSO;
    if (on && !ToyCarsCardProduct && car && car->plasticCarObject)
        ToyCarsCardProduct = &Instantiate(*car->plasticCarObject, &GetTransform());
    if (!ToyCarsCardProduct) return;
    ToyCarsCardProduct->SetActive(on);
    supriseBoxRenderer->SetEnabled(!on);
    FitCollider(on ? ToyCarsCardProduct->Need<Model>() : *supriseBoxRenderer);
}

void ProductsInfoBase::HideOutline() {
    for (Model* look : GetComponentsInChildren<Model>(true)) look->SetOutline({}, 0);
}

}  // namespace shopfloor
