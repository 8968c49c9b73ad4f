/*
 * Registers the sticker and paint-settings assets and finds a shopping bag by searching its list
 * from front to back.
 */
#include "core/catalogue/ProductPaintSettingsScriptableObject.h"

#include "engine/data/describe.h"

#include <algorithm>

namespace core {

REGISTER_ASSET(UnlockableStickerScriptableObject)
REGISTER_ASSET(ProductPaintSettingsScriptableObject)

const PaintableShoppingBagData* ProductPaintSettingsScriptableObject::GetShoppingBagByID(int ID) const {
    const auto& bags = paintableShoppingBagDataList;
    // Should two bags share an ID, the earlier one is returned.
    const auto found = std::find_if(bags.begin(), bags.end(), [&](const auto& bag) { return bag.ID == ID; });
    if (found != bags.end()) return &*found;
    return bags.empty() ? nullptr : &bags.front();
}

}  // namespace core
