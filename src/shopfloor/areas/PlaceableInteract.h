#pragma once

#include "shopfloor/areas/PlaceableInteractBase.h"

namespace shopfloor {

/// A shelf board as the player uses it: filled from the hands or from the box in the arms, and emptied into them.
class PlaceableInteract : public PlaceableInteractBase {
public:
    void OnInteract(player::ICharacter& character) override;
    void OnInteractSecondButton(player::ICharacter& character) override;

protected:
    void WhenCreated() override;
    void UpdateHoverStatus(player::ICharacter& character) override;

private:
    BOOST_DESCRIBE_CLASS(PlaceableInteract, (PlaceableInteractBase), (), (), ())
};

}  // namespace shopfloor
