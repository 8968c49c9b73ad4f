#pragma once

#include "core/Singletons.h"
#include "core/saves/ISaveableComponent.h"

namespace core {
struct SlotData;
class ProductPaintSettingsScriptableObject;
}  // namespace core

namespace workshop {

/// Keeps which designs of their own the player has bought, and which bag customers get.
class CustomizationSaveData : public core::pinnacrest::Singleton<CustomizationSaveData>,
                              public core::ISaveableComponent {
public:
    bool IsUnlocked(const core::SlotData& slot) const;
    /// For its price, once. False, and nothing changes, while the player's level or money isn't enough.
    bool TryUnlock(const core::SlotData& slot);

    int shoppingBagId = 0;  // of the painting catalogue; 0: the brown one that they always had
    bool isShoppingBagBlack = false;
    /// The shape of a bag; empty when there is none of this id.
    static std::string BagShape(const core::ProductPaintSettingsScriptableObject& catalogue, int id, bool isBlack);
    /// This shape of a bag with the measures and the colour of the one that customers get.
    static std::string BagInUse(const std::string& shape);

    SaveList SaveMembers() override { return {unlockedSlots, shoppingBagId, isShoppingBagBlack}; }
    void LoadMembers(const SaveList& members) override {
        members.Read(unlockedSlots, shoppingBagId, isShoppingBagBlack);
    }

private:
    std::vector<std::string> unlockedSlots;  // by their names

    BOOST_DESCRIBE_CLASS(CustomizationSaveData, (engine::Component), (), (), ())
};

}  // namespace workshop
