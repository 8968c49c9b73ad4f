/*
 * Decides whether a product is open for ordering. The player's level and the product's saved state
 * can refuse it first; then the maker that lists it decides.
 */
#include "core/catalogue/ordering.h"

#include "core/catalogue/ContainerManager.h"
#include "core/record/BrandSaveData.h"
#include "core/record/PlayerDatabase.h"

namespace core {

bool CanBeOrdered(const ProductData& product) {
    const ContainerManager& catalogue = *ContainerManager::Instance();
    const PlayerDatabase* player = PlayerDatabase::Instance();
    // Without a player database the level counts as 1.
    const int level = player ? player->level : 1;
    if (product.unlockLevel > level) return false;
    if (const auto* saved = product.productSaveData(); saved && !saved->isUnlocked) return false;
    for (const auto* brands : {&*catalogue.baseBrandsScriptableObjects, &*catalogue.skillBrandsSciprtableObjects})
        for (const auto& asset : brands->allBrandsDataList) {
            const BrandsData& brand = asset->brandsData;
            const auto& made = brand.productsOwnedBrand->productsOwnedBrandList;
            for (std::size_t i = 0; i < made.size(); ++i) {
                // Compares addresses, so callers must pass the catalogue's own ProductData, not a
                // copy.
                if (&made[i]->productData != &product) continue;
                const BrandSaveData* maker = brand.brandSaveData();
                // The first maker found settles it. Its first product needs only the unlocked
                // maker; the one at place 2 also needs the level in entry 4.
                return maker && maker->isUnlocked && (i == 0 || brand.childProductsUnlockLevels[2 * i] <= level);
            }
        }
    // Reached only when no maker lists the product.
    return product.productType == ProductType::Default || product.productType == ProductType::Misc ||
           product.productType == ProductType::RaceTrackBox;
}

}  // namespace core
