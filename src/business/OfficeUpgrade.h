#pragma once

#include "core/Singletons.h"
#include "core/saves/ISaveableComponent.h"
#include "engine/object/object.h"
#include "engine/time/Routine.h"

namespace business {

/// A part of the building that can be added to the shop or the warehouse.
struct Areas {
    int unlockLevel = 0;                    // of the player
    int unlockPrice = 0;                    // dollars
    int xSize = 0, zSize = 0;               // metres
    engine::Ref<engine::SceneObject> area;  // closes it off until it is bought
    engine::Ref<engine::SceneObject> logo;  // seen from then on
    engine::Ref<engine::Transform> door, door2, door3;
    std::vector<engine::Ref<engine::SceneObject>> garageDoor;

    BOOST_DESCRIBE_CLASS(Areas, (),
                         (unlockLevel, unlockPrice, xSize, zSize, area, logo, door, door2, door3, garageDoor), (), ())
};

/// How far the shop and its warehouse have grown.
class OfficeUpgrade : public core::pinnacrest::Singleton<OfficeUpgrade>, public core::ISaveableComponent {
public:
    int shopAreaLevel = 0, warehouseAreaLevel = 0;  // how many areas are bought
    std::vector<Areas> shopAreas, warehouseAreas;   // in the order in which they are sold

    /// Opens what is bought.
    void RefreshUpgradeAreas();
    /// One more, opened behind a short fade. Does nothing once everything is bought.
    void ShopAreaLevelUpgraded() { Upgrade(shopAreaLevel, shopAreas); }
    void WarehouseAreaLevelUpgraded() { Upgrade(warehouseAreaLevel, warehouseAreas); }

    // For developers.
    void UpgradeAllAreas();  // but for the last of each kind, which can still be bought
    void AdminDownArea();    // closes all of the shop, then opens what is bought

    SaveList SaveMembers() override { return {warehouseAreaLevel, shopAreaLevel}; }
    void LoadMembers(const SaveList& members) override;

protected:
    void WhenCreated() override;

private:
    void Upgrade(int& level, const std::vector<Areas>& areas);
    engine::Routine OpenBehindCover();

    BOOST_DESCRIBE_CLASS(OfficeUpgrade, (engine::Component),
                         (shopAreas, warehouseAreas, RefreshUpgradeAreas, ShopAreaLevelUpgraded,
                          WarehouseAreaLevelUpgraded, UpgradeAllAreas, AdminDownArea),
                         (), ())
};

}  // namespace business
