/*
 * Finds a brand's saved record by its name in the player's database; without a database the answer
 * is null.
 */
#include "core/catalogue/BrandsData.h"

#include "core/record/PlayerDatabase.h"
#include "engine/data/describe.h"

namespace core {

REGISTER_ASSET(ProductsOwnedBrandScriptableObjects)
REGISTER_ASSET(BrandsScriptableObjects)
REGISTER_ASSET(BaseBrandsScriptableObjects)

BrandSaveData* BrandsData::brandSaveData() const {
    PlayerDatabase* player = PlayerDatabase::Instance();
    return player ? player->brandsSaveHolder.HasBrand(name) : nullptr;
}

}  // namespace core
