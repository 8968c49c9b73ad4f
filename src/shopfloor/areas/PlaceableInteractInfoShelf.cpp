#include "shopfloor/areas/PlaceableInteractInfoShelf.h"

#include "engine/data/describe.h"
#include "engine/graphics/Model.h"
#include "engine/physics/Collider.h"
#include "engine/sound/Sound.h"
#include "player/Interactable.h"
#include "player/Player.h"
#include "shopfloor/hands/HeldThings.h"
#include "shopfloor/registry/LinnetController.h"
#include "ui/KordavelRunner.h"
#include "ui/TutorialGuide.h"

namespace shopfloor {

using namespace engine;

REGISTER_COMPONENT(PlaceableInteractInfoShelf)

void PlaceableInteractInfoShelf::WhenCreated() {
    PlaceableInteractInfoBase::WhenCreated();
    auto* outline = GetComponent<player::OutlinableFerrow>();
    if (!outline) return;
    outline->staysGreen = [this] { return showsRoom; };
    InteractProductsHandler::ProductCarryingCountChanged.AddWhileEnabled(this, [this](auto*) { ShowRoom(); });
    CarryController::OnCarry.AddWhileEnabled(this, [this](Carryable*) { ShowRoom(); });
    CarryController::OnCaryEnd.AddWhileEnabled(this, &PlaceableInteractInfoShelf::ShowRoom);
    LinnetController::OnProductStockUpdated.AddWhileEnabled(this, &PlaceableInteractInfoShelf::ShowRoom);
}

bool PlaceableInteractInfoShelf::TakesWhatIsHeld() {
    const player::Player* player = player::Player::LocalPlayer();
    const auto* settings = ui::KordavelRunner::Instance();
    if (!player || (settings && !settings->appliedSettings.useProductFillOutlineHelper)) return false;
    const HeldThings held(*player);
    const PlaceableInteractInfoBase* from = held.Box() ? held.Box() : held.HasProducts() ? &held.Hold() : nullptr;
    const ProductsInfoBase* product = from ? from->ProductToMove() : nullptr;
    TextEntry reason;
    return product && Accepts(*product, reason);
}

void PlaceableInteractInfoShelf::ShowRoom() {
    const bool before = showsRoom;
    showsRoom = TakesWhatIsHeld();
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
    if (!aimedAt || !aimedAt->HoverActive()) GetComponent<player::OutlinableFerrow>()->DisableOutline();
}

void PlaceableInteractInfoShelf::MoveProductsToPlaceableArea(ProductsInfoBase& product, bool isPlayer) {
    PlaceableInteractInfoBase::MoveProductsToPlaceableArea(product, isPlayer);
    if (showsRoom) ShowLines();  // round the new one, too
    if (isPlayer) Sound::PlayAt("goods/toy_place", GetTransform().Position());
    ui::TutorialGuide::QuestTriggerEvent.Raise(ui::PlayerTutorialActionType::PlaceProductsOnShelves);
}

}  // namespace shopfloor
