#pragma once

#include "player/Interactable.h"

namespace shopfloor {

class ProductBoxController;

/// A delivered box that stands somewhere, as the player uses it: filled and emptied by hand or from another box in the
/// arms, and lifted.
class ProductBoxInteractable : public player::Interactable {
public:
    void OnHoverStart(player::ICharacter& character) override;
    void OnInteract(player::ICharacter& character) override;
    void OnInteractSecondButton(player::ICharacter& character) override;
    void OnInteractThirdButton(player::ICharacter& character) override;

protected:
    void WhenCreated() override;

private:
    void UpdateHoverStatus(player::ICharacter& character);

    engine::Ref<ProductBoxController> box;

    BOOST_DESCRIBE_CLASS(ProductBoxInteractable, (player::Interactable), (), (), ())
};

}  // namespace shopfloor
