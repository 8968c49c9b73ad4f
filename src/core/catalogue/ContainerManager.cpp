#include "core/catalogue/ContainerManager.h"

#include "core/catalogue/BaseOnlineOrderAllDataScriptableObject.h"
#include "core/catalogue/BasePropertyScriptableObjects.h"
#include "core/record/BrandSaveData.h"
#include "core/record/PlayerDatabase.h"
#include "engine/data/describe.h"

namespace core {
namespace {
engine::Ref<ContainerManager> instance;
}

REGISTER_COMPONENT(ContainerManager, -100)  // all others ask it

ContainerManager* ContainerManager::Instance() { return instance; }

ProductScriptableObjects* ContainerManager::FindProduct(int specialId) {
    return instance ? instance->baseProductsScriptableObjects->GetProductScriptableObjectBySpecialId(specialId)
                    : nullptr;
}

bool ContainerManager::CanBeOrdered(const ProductData& product) const {
    const PlayerDatabase* player = PlayerDatabase::Instance();
    if (product.unlockLevel > (player ? player->level : 1)) return false;
    if (const auto* saved = product.productSaveData(); saved && !saved->isUnlocked) return false;
    for (const auto& brands : {baseBrandsScriptableObjects, skillBrandsSciprtableObjects})
        for (const auto& brand : brands->allBrandsDataList)
            for (const auto& made : brand->brandsData.productsOwnedBrand->productsOwnedBrandList)
                if (&made->productData == &product) {
                    const BrandSaveData* maker = brand->brandsData.brandSaveData();
                    return maker && maker->isUnlocked;
                }
    return product.productType == ProductType::Default || product.productType == ProductType::Misc ||
           product.productType == ProductType::RaceTrackBox;
}

void ContainerManager::WhenCreated() {
    if (!instance) instance = this;
    if (baseProductsScriptableObjects) baseProductsScriptableObjects->StartUp();
}

}  // namespace core
