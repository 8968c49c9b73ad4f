#include "workshop/CustomizationSaveData.h"

#include "core/catalogue/BasePaintSlotScriptableObject.h"
#include "core/catalogue/ProductPaintSettingsScriptableObject.h"
#include "core/record/PlayerDatabase.h"
#include "engine/data/describe.h"
#include "engine/graphics/Model.h"

#include <algorithm>

namespace workshop {

REGISTER_COMPONENT(CustomizationSaveData)

bool CustomizationSaveData::IsUnlocked(const core::SlotData& slot) const {
    return std::find(unlockedSlots.begin(), unlockedSlots.end(), slot.name) != unlockedSlots.end();
}

bool CustomizationSaveData::TryUnlock(const core::SlotData& slot) {
    auto* player = core::PlayerDatabase::Instance();
    if (IsUnlocked(slot) || player->level < slot.unlockLevel) return false;
    if (!player->TryBuy(engine::Money(slot.unlockPrice), true)) return false;
    unlockedSlots.push_back(slot.name);
    return true;
}

std::string CustomizationSaveData::BagShape(const core::ProductPaintSettingsScriptableObject& catalogue, int id,
                                            bool isBlack) {
    const core::PaintableShoppingBagData* bag = id == 0 ? nullptr : catalogue.GetShoppingBagByID(id);
    if (!bag) return "";
    const engine::Material& color = *catalogue.shoppingBagColorMaterialList.at(isBlack ? 1 : 0);
    return bag->prefab->Original().Need<engine::Model>().Shape() + " main='#" + color.GetColor().ToHex() + "'";
}

std::string CustomizationSaveData::BagInUse(const std::string& shape) {
    const CustomizationSaveData* designs = Instance();
    if (!designs) return shape;
    const std::string bag = BagShape(*engine::Assets::Find<core::ProductPaintSettingsScriptableObject>("painting"),
                                     designs->shoppingBagId, designs->isShoppingBagBlack);
    return bag.empty() ? shape : shape + bag.substr(bag.find(' '));
}

}  // namespace workshop
