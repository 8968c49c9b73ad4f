#include "shopfloor/areas/PlaceableInteractInfoShelf.h"

#include "engine/data/describe.h"
#include "engine/sound/Sound.h"
#include "screens/tutorial/TutorialController.h"

namespace shopfloor {

REGISTER_COMPONENT(PlaceableInteractInfoShelf)

void PlaceableInteractInfoShelf::MoveProductsToPlaceableArea(ProductsInfoBase& product, bool isPlayer) {
    PlaceableInteractInfoBase::MoveProductsToPlaceableArea(product, isPlayer);
    if (isPlayer) engine::Sound::PlayAt("goods/toy_place", GetTransform().Position());
    screens::TutorialController::QuestTriggerEvent.Raise(screens::PlayerTutorialActionType::PlaceProductsOnShelves);
}

}  // namespace shopfloor
