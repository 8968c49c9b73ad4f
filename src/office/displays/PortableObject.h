#pragma once

#include "office/displays/ListHouseFurnitureItemTypes.h"
#include "shopfloor/placing/Placeable.h"

namespace office {

/// Where a portable thing may stand.
enum class BuildType { Ground, OnTable, GroundAndOnTable, Terrain };
BOOST_DESCRIBE_ENUM(BuildType, Ground, OnTable, GroundAndOnTable, Terrain)

/// A thing of the old office that the player picks up and puts down elsewhere in it. It is moved as the shop's
/// furniture is, but it has its own floor and tables.
class PortableObject : public shopfloor::Placeable {
public:
    void ActiveDragObject() { StartMove(false); }

protected:
    void WhenCreated() override;

private:
    BuildType buildType = BuildType::Ground;
    ListHouseFurnitureItemTypes furnitureItemType = ListHouseFurnitureItemTypes::None;

    BOOST_DESCRIBE_CLASS(PortableObject, (shopfloor::Placeable), (ActiveDragObject), (), (buildType, furnitureItemType))
};

}  // namespace office
