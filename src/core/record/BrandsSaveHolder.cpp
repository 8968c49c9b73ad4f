/*
 * Finds brand records by exact name, going through the list from the front, and adds missing ones
 * at the end.
 */
#include "core/record/BrandsSaveHolder.h"

#include <algorithm>

namespace core {

BrandSaveData* BrandsSaveHolder::HasBrand(std::string_view brandName) {
    const auto found = std::find_if(unlockedBrands.begin(), unlockedBrands.end(),
                                    [&](const BrandSaveData& one) { return one.brandName == brandName; });
    return found == unlockedBrands.end() ? nullptr : &*found;
}

BrandSaveData& BrandsSaveHolder::AddNewBrand(std::string_view brandName) {
    if (BrandSaveData* known = HasBrand(brandName)) return *known;
    // A new record starts locked; appending to a deque leaves references to the others valid.
    return unlockedBrands.emplace_back(BrandSaveData{std::string(brandName)});
}

}  // namespace core
