#include "shopfloor/hands/HeldThings.h"

#include "engine/time/Time.h"
#include "shopfloor/areas/PlaceableAreaRoot.h"
#include "shopfloor/carry/Carryable.h"
#include "shopfloor/carry/Openable.h"

namespace shopfloor {

using engine::Time;

HeldThings::HeldThings(const player::ICharacter& character)
    : arms(character.GetModule<CarryController>()), products(character.GetModule<InteractProductsHandler>()) {}

PlaceableInteractInfoBase* HeldThings::Box() const {
    const auto* places = Thing() ? Thing()->GetComponent<PlaceableAreaRoot>() : nullptr;
    return places && !places->placeableInteractInfoList.empty() ? places->placeableInteractInfoList.front().Get()
                                                                : nullptr;
}

bool HeldThings::IsBoxShut() const { return Box() && Thing()->openable && !Thing()->openable->isOpened; }

void HeldThings::Move(PlaceableInteractInfoBase& from, PlaceableInteractInfoBase& to) const {
    constexpr double letGo = 0.4;  // seconds without another attempt
    double& refusedAt = products->refusedAt;
    const bool asksAgain = Time::now >= refusedAt && Time::now < refusedAt + letGo;
    const int before = from.placedProductsCount;
    if (!asksAgain) from.MoveFromThis(to, true);
    if (from.placedProductsCount == before) refusedAt = Time::now;
}

}  // namespace shopfloor
