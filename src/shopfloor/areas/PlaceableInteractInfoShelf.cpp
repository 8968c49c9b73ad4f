#include "shopfloor/areas/PlaceableInteractInfoShelf.h"

#include "engine/base/log.h"
#include "engine/data/describe.h"
#include "engine/graphics/Model.h"
#include "engine/physics/Collider.h"
#include "engine/sound/Sound.h"
#include "player/Interactable.h"
#include "player/OutlinableFerrow.h"
#include "ui/TutorialGuide.h"

namespace shopfloor {

using namespace engine;

REGISTER_COMPONENT(PlaceableInteractInfoShelf)

void PlaceableInteractInfoShelf::WhenCreated() {
    PlaceableInteractInfoBase::WhenCreated();
    if (auto* outline = GetComponent<player::OutlinableFerrow>()) outline->staysGreen = [this] { return showsRoom; };
}

void PlaceableInteractInfoShelf::ShowRoomFor(const ProductsInfoBase* held) {
    const bool before = showsRoom;
    TextEntry reason;
    showsRoom = held && Accepts(*held, reason);
    const bool isEmpty = showsRoom && placedProductsCount == 0, wasEmpty = emptyLine && emptyLine->IsActive();
    if (showsRoom != before || isEmpty != wasEmpty) ShowLines();
}

void PlaceableInteractInfoShelf::ShowLines() {
    const bool isEmpty = showsRoom && placedProductsCount == 0;
    const auto* room = GetComponent<BoxCollider>();
    if (isEmpty && !emptyLine && room) {
        emptyLine = &CreateObject("Line", &GetTransform());
        const Vec3 half = room->Size() / 2.0f;
        emptyLine->GetTransform().SetLocalPosition(room->Center() + Vec3(0, 0.03f - half.y, half.z - 0.02f));
        emptyLine->AddComponent<Model>().SetShape(Text("shop/board_line width=", 2 * half.x));
    }
    if (emptyLine) emptyLine->SetActive(isEmpty);
    const auto* aimedAt = GetComponent<player::Interactable>();
    auto* outline = GetComponent<player::OutlinableFerrow>();
    if (outline && !(aimedAt && aimedAt->HoverActive())) outline->DisableOutline();
}

void PlaceableInteractInfoShelf::MoveProductsToPlaceableArea(ProductsInfoBase& product, bool isPlayer) {
    PlaceableInteractInfoBase::MoveProductsToPlaceableArea(product, isPlayer);
    if (showsRoom) ShowLines();  // round the new one, too
    if (isPlayer) Sound::PlayAt("goods/toy_place", GetTransform().Position());
    ui::TutorialGuide::QuestTriggerEvent.Raise(ui::PlayerTutorialActionType::PlaceProductsOnShelves);
}

}  // namespace shopfloor
