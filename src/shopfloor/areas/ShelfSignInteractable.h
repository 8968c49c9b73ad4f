#pragma once

#include "player/Interactable.h"
#include "shopfloor/areas/SignControllerShelf.h"

namespace shopfloor {

/// The price tag as the player uses it: sets the price, and takes the tag off an empty board.
class ShelfSignInteractable : public player::Interactable {
public:
    void OnHoverStart(player::ICharacter& character) override;
    void OnInteract(player::ICharacter& character) override;
    void OnInteractSecondButton(player::ICharacter& character) override;

protected:
    void WhenCreated() override;

private:
    engine::Ref<SignControllerShelf> signControllerShelf;

    BOOST_DESCRIBE_CLASS(ShelfSignInteractable, (player::Interactable), (), (), ())
};

}  // namespace shopfloor
