/*
 * Both look-ups go through their list in order and return the first material of the given name.
 * They differ in a miss: a brand is reported and gets the first material, a product quietly gets
 * null.
 */
#include "core/catalogue/BasePropertyScriptableObjects.h"

#include "engine/base/log.h"
#include "engine/data/describe.h"

namespace core {

REGISTER_ASSET(BrandsPropertyScriptableObjects)
REGISTER_ASSET(ProductsPropertyScriptableObjects)
REGISTER_ASSET(BasePropertyScriptableObjects)

engine::Material* BrandsPropertyScriptableObjects::GetBrandMaterialByBrandName(std::string_view brandName) const {
    for (const auto& material : materials) {
        // An empty entry is reported, but does not end the search.
        if (!material) engine::LogError("BRAND MATERIAL NULL");
        else if (material->Name() == brandName) return material;
    }
    engine::LogError("BRAND MATERIAL BULUNAMADI: ", brandName);
    return materials.empty() ? nullptr : materials.front().Get();
}

engine::Material* ProductsPropertyScriptableObjects::GetProductPropertyMaterialByProductName(
    std::string_view productName) const {
    for (const auto& material : materials)
        if (material && material->Name() == productName) return material;
    return nullptr;
}

}  // namespace core
