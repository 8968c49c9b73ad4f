#pragma once

#include <boost/describe/enum.hpp>

namespace shopfloor {

/// Grounds that furniture stands on. A surface belongs to some of them; a piece names those that suit it, none for all.
enum class buildArea {
    All = 0,
    StorageArea = 1,
    ShopArea = 2,
    CantBuildArea = 4,
    Stand = 8,
    MannequinStand = 16,
    Computer = 32,
    None = 64,
    StoreFront = 128,
    StorageBoxArea = 256,
    Wall = 512,
    OfficeFloor = 1024,
    OfficeTable = 2048
};
BOOST_DESCRIBE_ENUM(buildArea, All, StorageArea, ShopArea, CantBuildArea, Stand, MannequinStand, Computer, None,
                    StoreFront, StorageBoxArea, Wall, OfficeFloor, OfficeTable)

}  // namespace shopfloor
