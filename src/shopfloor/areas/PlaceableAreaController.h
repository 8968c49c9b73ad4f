#pragma once

#include "engine/object/object.h"

namespace player {
class OutlinableFerrow;
}

namespace shopfloor {

class Placeable;
class PlaceableAreaRoot;
class PlaceableInteractInfoBase;

/// What a piece with places for products is. Several may hold at once.
enum class PlaceableType {
    None = 0,
    Mannequin = 1,
    Shelf = 2,
    StorageBox = 4,
    Shoes = 8,
    Hat = 16,
    StorageShelf = 32,
    PlaceableAndCarryable = 64,
    OnlineOrderBox = 128,
    Box = 256
};
BOOST_DESCRIBE_ENUM(PlaceableType, None, Mannequin, Shelf, StorageBox, Shoes, Hat, StorageShelf, PlaceableAndCarryable,
                    OnlineOrderBox, Box)

/// The places of one piece of furniture. Customers and workers know them while it stands; see LinnetController.
class PlaceableAreaController : public engine::Component {
public:
    std::vector<PlaceableType> placeableType;
    engine::Ref<Placeable> placeable;
    engine::Ref<PlaceableAreaRoot> placeableAreaRoot;
    std::vector<engine::Ref<PlaceableInteractInfoBase>> placeableInteractInfoList;  // none given: all below

    std::vector<engine::Ref<engine::Transform>> itemTakePoints;  // for all places that have none of their own

    bool Is(PlaceableType type) const;
    void AddPlaceableAreasList();
    void DeletePlaceableAreaFromList();

protected:
    void WhenCreated() override;
    void WhenStarted() override;
    void WhenDisabled() override;

private:
    BOOST_DESCRIBE_CLASS(PlaceableAreaController, (engine::Component),
                         (placeableType, placeableInteractInfoList, itemTakePoints), (), ())
};

}  // namespace shopfloor
