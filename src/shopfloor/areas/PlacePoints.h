#pragma once

#include "shopfloor/areas/SignControllerBase.h"

#include <boost/describe/class.hpp>

#include <vector>

namespace shopfloor {

/// Where one product stands, in the space of the object whose products these are.
struct PlaceableAreaProductPlacePoint {
    engine::Vec3 position{0};
    engine::Vec3 rotation{0};  // degrees
    float scale = 1;           // of the product, where it would be too large

    BOOST_DESCRIBE_CLASS(PlaceableAreaProductPlacePoint, (), (position, rotation, scale), (), ())
};

/// The places for products of one size, in the order in which they fill. Rows of equal things are given as a grid,
/// which fills along x, then z, then upwards; it comes before the points that are listed.
struct PlacePointData {
    core::ProductPlacePointType productSize = core::ProductPlacePointType::Normal;
    engine::Vec3 first{0};  // of the grid
    engine::Vec3 step{0};   // metres between neighbours
    int columns = 0, rows = 1, layers = 1;
    engine::Vec3 rotation{0};  // degrees, of all in the grid
    float scale = 1;           // of all in the grid
    std::vector<PlaceableAreaProductPlacePoint> pointsTransformsArray;

    int Count() const { return columns * rows * layers + int(pointsTransformsArray.size()); }
    /// The place of this number; beyond the last one, the last.
    PlaceableAreaProductPlacePoint Point(int index) const;

    BOOST_DESCRIBE_CLASS(PlacePointData, (),
                         (productSize, first, step, columns, rows, layers, rotation, scale, pointsTransformsArray), (),
                         ())
};

/// All sets of places of one area. The first also serves sizes that have none of their own; CanPlace tells them apart.
struct PlacePointDataHolder {
    std::vector<PlacePointData> placePointsData;

    const PlacePointData* LastProductPlaceProductData() const {
        return last < 0 ? nullptr : &placePointsData[std::size_t(last)];
    }
    /// Null only when there are no sets at all.
    const PlacePointData* GetPlacePointData(core::ProductPlacePointType productSize);
    bool CanPlace(core::ProductPlacePointType productSize) const;

private:
    int last = -1;  // the set that was found last
    BOOST_DESCRIBE_CLASS(PlacePointDataHolder, (), (placePointsData), (), ())
};

}  // namespace shopfloor
