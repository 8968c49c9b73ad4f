#include "shopfloor/areas/PlaceableAreaRoot.h"

#include "engine/data/describe.h"
#include "shopfloor/areas/PlaceableInteractInfoBase.h"

namespace shopfloor {

REGISTER_COMPONENT(PlaceableAreaRoot)

void PlaceableAreaRoot::WhenCreated() {
    if (!placeableInteractInfoList.empty()) return;
    for (auto* area : GetComponentsInChildren<PlaceableInteractInfoBase>(true))
        placeableInteractInfoList.push_back(area);
}

bool PlaceableAreaRoot::HasProductInAllPlaceableAreas() const {
    return std::any_of(placeableInteractInfoList.begin(), placeableInteractInfoList.end(),
                       [](const auto& area) { return area && area->placedProductsCount > 0; });
}

}  // namespace shopfloor
