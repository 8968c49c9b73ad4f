#pragma once

#include "markets/ToyCarsPackInteractable.h"
#include "shopfloor/areas/ItemTakePointData.h"

namespace markets {

/// A table of the hunt house.
class HuntHouseShelf : public engine::Component {
public:
    std::vector<engine::Ref<engine::Transform>> points;             // a pack stands on each
    shopfloor::ItemTakePointData itemTakePointsData;                // where visitors stand
    std::vector<engine::Ref<ToyCarsPackInteractable>> ToyCarsList;  // that nobody has taken yet

    BOOST_DESCRIBE_CLASS(HuntHouseShelf, (engine::Component), (), (), (points, itemTakePointsData))
};

}  // namespace markets
