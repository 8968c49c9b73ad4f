#pragma once

#include "core/input/InputManager.h"
#include "engine/time/Routine.h"
#include "shopfloor/areas/PlaceableInteractInfoBase.h"

namespace shopfloor {

class InteractProductsHandler;

/// One way to hold loose products in the player's hands; each family of products has its own. The last product of the
/// list is in front, on the first place, and is the one that goes next.
class ProductCarry : public PlaceableInteractInfoBase {
public:
    engine::Ref<InteractProductsHandler> handler;  // whose hands

    virtual void OnUpdate() {}  // each frame

    bool Accepts(const ProductsInfoBase& product, engine::TextEntry& reason) override;
    void AddProduct(ProductsInfoBase& product) override;
    void RemoveProduct(ProductsInfoBase& product) override;
    void PlayPlaceAnimation(ProductsInfoBase& product) override;

    SaveList SaveMembers() override;
    void LoadMembers(const SaveList& members) override;

protected:
    void WhenCreated() override;
    virtual void Emptied() {}  // the last one has gone
    /// Lets each one hop to its place; `taken` has just come in.
    void Arrange(const ProductsInfoBase* taken = nullptr);

private:
    engine::Routine TakeInHand();

    core::ProductType carriedAs = core::ProductType::Default;
    core::PlayerActionType inputMode = core::PlayerActionType::ProductCarrying;

    BOOST_DESCRIBE_CLASS(ProductCarry, (PlaceableInteractInfoBase), (), (), (carriedAs, inputMode))
};

}  // namespace shopfloor
