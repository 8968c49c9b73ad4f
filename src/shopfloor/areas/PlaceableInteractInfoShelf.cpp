#include "shopfloor/areas/PlaceableInteractInfoShelf.h"

#include "engine/data/describe.h"
#include "engine/sound/Sound.h"
#include "ui/TutorialGuide.h"

namespace shopfloor {

REGISTER_COMPONENT(PlaceableInteractInfoShelf)

void PlaceableInteractInfoShelf::MoveProductsToPlaceableArea(ProductsInfoBase& product, bool isPlayer) {
    PlaceableInteractInfoBase::MoveProductsToPlaceableArea(product, isPlayer);
    if (isPlayer) engine::Sound::PlayAt("goods/toy_place", GetTransform().Position());
    ui::TutorialGuide::QuestTriggerEvent.Raise(ui::PlayerTutorialActionType::PlaceProductsOnShelves);
}

}  // namespace shopfloor
