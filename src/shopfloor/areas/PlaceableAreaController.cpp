#include "shopfloor/areas/PlaceableAreaController.h"

#include "engine/data/describe.h"
#include "shopfloor/areas/PlaceableAreaRoot.h"
#include "shopfloor/areas/PlaceableInteractInfoBase.h"
#include "shopfloor/placing/Placeable.h"
#include "shopfloor/registry/LinnetController.h"

namespace shopfloor {

REGISTER_COMPONENT(PlaceableAreaController)

bool PlaceableAreaController::Is(PlaceableType type) const {
    return std::find(placeableType.begin(), placeableType.end(), type) != placeableType.end();
}

void PlaceableAreaController::WhenCreated() {
    placeable = GetComponentInParent<Placeable>(true);
    placeableAreaRoot = GetComponentInParent<PlaceableAreaRoot>(true);
    if (placeable && !Is(PlaceableType::OnlineOrderBox)) {
        placeable->OnPlaced.AddWhileEnabled(this, &PlaceableAreaController::AddPlaceableAreasList);
        placeable->OnPlaceMoveStart.AddWhileEnabled(this, &PlaceableAreaController::DeletePlaceableAreaFromList);
    }
    if (!placeableInteractInfoList.empty()) return;
    for (auto* area : GetComponentsInChildren<PlaceableInteractInfoBase>(true))
        placeableInteractInfoList.push_back(area);
}

void PlaceableAreaController::WhenStarted() {
    if (!Is(PlaceableType::OnlineOrderBox) && !(placeable && placeable->buildingMoveActive)) AddPlaceableAreasList();
}

void PlaceableAreaController::WhenDisabled() { DeletePlaceableAreaFromList(); }

void PlaceableAreaController::AddPlaceableAreasList() {
    LinnetController* shop = LinnetController::Instance();
    if (!shop || !Is(PlaceableType::Shelf)) return;
    for (const auto& area : placeableInteractInfoList)
        if (area && area->Object().IsActive()) shop->Enter(shop->placeableInteractList, *area);
}

void PlaceableAreaController::DeletePlaceableAreaFromList() {
    LinnetController* shop = LinnetController::Instance();
    if (!shop || !Is(PlaceableType::Shelf)) return;
    for (const auto& area : placeableInteractInfoList)
        if (area) shop->Leave(shop->placeableInteractList, *area);
}

}  // namespace shopfloor
