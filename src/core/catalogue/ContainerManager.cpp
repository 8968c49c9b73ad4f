#include "core/catalogue/ContainerManager.h"

#include "core/catalogue/BaseOnlineOrderAllDataScriptableObject.h"
#include "core/catalogue/BasePropertyScriptableObjects.h"
#include "core/catalogue/TrackDataSO.h"
#include "core/record/BrandSaveData.h"
#include "core/record/PlayerDatabase.h"
#include "engine/data/describe.h"
#include "engine/graphics/Scenery.h"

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
    const int level = player ? player->level : 1;
    if (product.unlockLevel > level) return false;
    if (const auto* saved = product.productSaveData(); saved && !saved->isUnlocked) return false;
    for (const auto& brands : {baseBrandsScriptableObjects, skillBrandsSciprtableObjects})
        for (const auto& asset : brands->allBrandsDataList) {
            const BrandsData& brand = asset->brandsData;
            const auto& made = brand.productsOwnedBrand->productsOwnedBrandList;
            for (std::size_t i = 0; i < made.size(); ++i) {
                if (&made[i]->productData != &product) continue;
                const BrandSaveData* maker = brand.brandSaveData();
                return maker && maker->isUnlocked && (i == 0 || brand.childProductsUnlockLevels[2 * i] <= level);
            }
        }
    return product.productType == ProductType::Default || product.productType == ProductType::Misc ||
           product.productType == ProductType::RaceTrackBox;
}

void ContainerManager::WhenCreated() {
    if (!instance) instance = this;
    if (baseProductsScriptableObjects) baseProductsScriptableObjects->StartUp();
    engine::Scenery::wantedSoon = {"packs:mega"};
    for (const TrackDataSO* track : engine::Assets::All<TrackDataSO>())
        engine::Scenery::wantedSoon.push_back("prints:race/" + track->Name());
    if (!baseBrandsScriptableObjects) return;
    for (const auto& maker : baseBrandsScriptableObjects->allBrandsDataList)  // the tablet's first page
        if (const auto& boxes = maker->brandsData.productsOwnedBrand)
            for (const auto& box : boxes->productsOwnedBrandList)
                for (const std::string& icon : {box->productData.marketIcon, box->productData.bigBoxMarketIcon})
                    if (!icon.empty()) engine::Scenery::wantedSoon.push_back(icon);
}

}  // namespace core
