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
    auto& refused = products->refused;
    const bool asksAgain =
        refused.from == &from && refused.to == &to && Time::now >= refused.at && Time::now < refused.at + letGo;
    const int before = from.placedProductsCount;
    if (!asksAgain) from.MoveFromThis(to, true);
    if (from.placedProductsCount == before) refused = {Time::now, &from, &to};
}

}  // namespace shopfloor
