#include "shopfloor/hands/InteractProductsHandler.h"

#include "engine/data/describe.h"
#include "shopfloor/areas/PlaceableInteractInfoShelf.h"
#include "shopfloor/hands/HeldThings.h"
#include "shopfloor/registry/LinnetController.h"
#include "ui/FadeScreenUI.h"
#include "ui/KordavelRunner.h"

namespace shopfloor {

using core::ProductType;

REGISTER_COMPONENT(InteractProductsHandler)

ProductCarry& InteractProductsHandler::GetPlaceableInteractInfoBase(ProductType type) const {
    switch (type) {
        case ProductType::CarSupriseBox:
        case ProductType::MegaSupriseBox:
            return *supriseBoxProductCarryController;
        case ProductType::Car:
            return *carProductCarry;
        case ProductType::SkillSupriseBox:
            return *skillSupriseBoxProductCarryController;
        default:
            return *defaultProductCarryController;
    }
}

void InteractProductsHandler::MoveProduct(ProductsInfoBase& product) {
    GetPlaceableInteractInfoBase(product.Data().productType).MoveProductsToPlaceableArea(product, true);
}

void InteractProductsHandler::MoveFromThis(PlaceableInteractInfoBase& target) {
    GetPlaceableInteractInfoBase(CarryingProductType).MoveFromThis(target, true);
}

void InteractProductsHandler::WhenCreated() {
    ProductCarryingCountChanged.AddWhileEnabled(this, [this](auto*) { ShowRoomOnShelves(); });
    CarryController::OnCarry.AddWhileEnabled(this, [this](Carryable*) { ShowRoomOnShelves(); });
    CarryController::OnCaryEnd.AddWhileEnabled(this, &InteractProductsHandler::ShowRoomOnShelves);
    LinnetController::OnProductStockUpdated.AddWhileEnabled(this, &InteractProductsHandler::ShowRoomOnShelves);
    ui::KordavelRunner::onApplySettings.AddWhileEnabled(this, &InteractProductsHandler::ShowRoomOnShelves);
}

void InteractProductsHandler::ShowRoomOnShelves() {
    const auto* settings = ui::KordavelRunner::Instance();
    const auto* shop = LinnetController::Instance();
    if (!IsInitialized() || !shop) return;
    const HeldThings held(*GetCharacter());
    const PlaceableInteractInfoBase* from = held.Box() ? held.Box() : held.HasProducts() ? &held.Hold() : nullptr;
    const bool isWanted = !settings || settings->appliedSettings.useProductFillOutlineHelper;
    const ProductsInfoBase* next = from && isWanted ? from->ProductToMove() : nullptr;
    if (!std::exchange(showsRoom, next) && !next) return;
    for (const auto& area : shop->placeableInteractList)
        if (auto* board = dynamic_cast<PlaceableInteractInfoShelf*>(area.Get())) board->ShowRoomFor(next);
}

void InteractProductsHandler::EachFrame() {
    if (ui::FadeScreenUI::fadeActive) return;
    for (ProductCarry* hold : {defaultProductCarryController.Get(), carProductCarry.Get(),
                               supriseBoxProductCarryController.Get(), skillSupriseBoxProductCarryController.Get()})
        if (hold->placedProductsCount > 0) hold->OnUpdate();
}

}  // namespace shopfloor
