#pragma once

#include "core/catalogue/productEnums.h"
#include "player/Character.h"
#include "shopfloor/carry/IProductHands.h"
#include "shopfloor/hands/ProductCarry.h"

namespace shopfloor {

/// The player's hands, as far as they hold loose products. One of the player's modules.
class InteractProductsHandler : public player::CharacterBehaviour, public IProductHands {
public:
    static inline engine::Event<InteractProductsHandler*> ProductCarryingCountChanged;

    core::ProductType CarryingProductType = core::ProductType::None;  // None: empty hands
    engine::Ref<ProductCarry> CurrentProductCarry;                    // where the last product went

    // For each family of products.
    engine::Ref<ProductCarry> defaultProductCarryController, carProductCarry, supriseBoxProductCarryController,
        skillSupriseBoxProductCarryController;

    /// The last product that could not be moved: when, by game time, and from where to where.
    struct Refusal {
        double at = -1;
        engine::Ref<PlaceableInteractInfoBase> from, to;
    };
    Refusal refused;

    bool HasProductInHand() const { return CarryingProductType != core::ProductType::None; }
    /// Where products of this type are held.
    ProductCarry& GetPlaceableInteractInfoBase(core::ProductType type) const;
    /// Takes a product into the hands.
    void MoveProduct(ProductsInfoBase& product) override;
    /// Gives one product away.
    void MoveFromThis(PlaceableInteractInfoBase& target);

protected:
    void WhenCreated() override;
    void EachFrame() override;

private:
    void ShowRoomOnShelves();

    bool showsRoom = false;

    BOOST_DESCRIBE_CLASS(InteractProductsHandler, (player::CharacterBehaviour),
                         (defaultProductCarryController, carProductCarry, supriseBoxProductCarryController,
                          skillSupriseBoxProductCarryController),
                         (), ())
};

}  // namespace shopfloor
