#include "shopfloor/areas/PlacePoints.h"

#include <algorithm>

namespace shopfloor {

using engine::Vec3;

PlaceableAreaProductPlacePoint PlacePointData::Point(int index) const {
    index = std::clamp(index, 0, std::max(0, Count() - 1));
    const int inGrid = columns * rows * layers;
    if (index >= inGrid) {
        const auto listed = std::size_t(index - inGrid);
        return listed < pointsTransformsArray.size() ? pointsTransformsArray[listed] : PlaceableAreaProductPlacePoint{};
    }
    const Vec3 cell(index % columns, index / (columns * rows), index / columns % rows);
    return {first + step * cell, rotation, scale};
}

const PlacePointData* PlacePointDataHolder::GetPlacePointData(core::ProductPlacePointType productSize) {
    if (const PlacePointData* found = LastProductPlaceProductData(); found && found->productSize == productSize)
        return found;
    for (std::size_t i = 0; i < placePointsData.size(); ++i)
        if (placePointsData[i].productSize == productSize) return &placePointsData[std::size_t(last = int(i))];
    return placePointsData.empty() ? nullptr : &placePointsData.front();
}

bool PlacePointDataHolder::CanPlace(core::ProductPlacePointType productSize) const {
    return std::any_of(placePointsData.begin(), placePointsData.end(),
                       [&](const PlacePointData& set) { return set.productSize == productSize; });
}

}  // namespace shopfloor
