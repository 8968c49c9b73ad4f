#include "shopfloor/hands/InteractProductsHandler.h"

#include "engine/data/describe.h"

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

void InteractProductsHandler::EachFrame() {
    for (ProductCarry* hold : {defaultProductCarryController.Get(), carProductCarry.Get(),
                               supriseBoxProductCarryController.Get(), skillSupriseBoxProductCarryController.Get()})
        if (hold->placedProductsCount > 0) hold->OnUpdate();
}

}  // namespace shopfloor
