#pragma once

#include <boost/describe/enum.hpp>

namespace office {

/// Under which heading a thing for the house is listed.
enum class ListHouseFurnitureItemTypes { All, Table, Chair, Decoration, Plants, Armchair, Bed, Others, FarmItem, None };
BOOST_DESCRIBE_ENUM(ListHouseFurnitureItemTypes, All, Table, Chair, Decoration, Plants, Armchair, Bed, Others, FarmItem,
                    None)

}  // namespace office
