#pragma once

#include "core/saves/ISaveableComponent.h"
#include "engine/object/object.h"

namespace computer {

/// A part of the building that can be added to the shop or the warehouse.
struct Areas {
    engine::Ref<engine::SceneObject> area;  // closes it off until it is bought
    engine::Ref<engine::SceneObject> logo;  // seen from then on
    engine::Ref<engine::Transform> door, door2, door3;
    std::vector<engine::Ref<engine::SceneObject>> garageDoor;

    BOOST_DESCRIBE_CLASS(Areas, (), (area, logo, door, door2, door3, garageDoor), (), ())
};

/// How far the shop and its warehouse have grown.
class OfficeUpgrade : public engine::Component, public core::ISaveableComponent {
public:
    int shopAreaLevel = 0, warehouseAreaLevel = 0;  // how many areas are bought
    std::vector<Areas> shopAreas, warehouseAreas;   // in the order in which they are sold

    /// Opens what is bought.
    void RefreshUpgradeAreas();

    SaveList SaveMembers() override { return {warehouseAreaLevel, shopAreaLevel}; }
    void LoadMembers(const SaveList& members) override;

private:
    BOOST_DESCRIBE_CLASS(OfficeUpgrade, (engine::Component), (shopAreas, warehouseAreas, RefreshUpgradeAreas), (), ())
};

}  // namespace computer
