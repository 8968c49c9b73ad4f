#include "shopfloor/boxes/ProductBoxController.h"

#include "engine/data/describe.h"
#include "shopfloor/areas/PlaceableInteractInfoBox.h"
#include "shopfloor/boxes/StorageShelfPoint.h"
#include "shopfloor/carry/BoxOpenClose.h"
#include "shopfloor/carry/Carryable.h"
#include "shopfloor/placing/Placeable.h"
#include "shopfloor/registry/LinnetController.h"

namespace shopfloor {

REGISTER_COMPONENT(ProductBoxController)

void ProductBoxController::WhenCreated() {
    placeableInteractInfoBox = GetComponentInChildren<PlaceableInteractInfoBox>(true);
    boxOpenClose = GetComponent<BoxOpenClose>();
    boxCollider = GetComponent<engine::Collider>();
    carryable = GetComponent<Carryable>();
    if (auto* placeable = GetComponent<Placeable>()) itemTakePoint.Init(*this, *placeable);
    carryable->OnCarryStarting.Add(this, [this] { isLeftToStaff = false; });
}

void ProductBoxController::WhenEnabled() {
    if (auto* shop = LinnetController::Instance()) shop->Enter(shop->productBoxesList, *this);
}
void ProductBoxController::WhenDisabled() {
    if (auto* shop = LinnetController::Instance()) shop->Leave(shop->productBoxesList, *this);
}

const ItemTakePointData& ProductBoxController::GetItemTakePoints() const {
    return AssignedStorageShelfPoint ? AssignedStorageShelfPoint->itemTakePointData : itemTakePoint;
}

void ProductBoxController::SetTwitchBox(const std::string& userName, int bitStarId) {
    twitchUserNameText->SetText(userName);
    twitchUserNameParent->SetActive(true);
    const int color = bitStarId - 2;
    if (color < 0 || color >= int(giftColors.size())) return;
    for (engine::Model* part : cardboard->GetComponentsInChildren<engine::Model>(true))
        part->SetColor(giftColors[std::size_t(color)]);
}

}  // namespace shopfloor
