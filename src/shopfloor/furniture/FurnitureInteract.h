#pragma once

#include "player/Interactable.h"

namespace shopfloor {

class Carryable;
class Placeable;
struct IAimedAt;

/// Furniture that stands in the shop: its second button moves it, or takes it up. Base of all furniture that can be
/// used besides.
class FurnitureInteract : public player::Interactable {
public:
    engine::Ref<Carryable> carryable;  // on this object or above it, like the next one
    engine::Ref<Placeable> placeable;
    bool carryOnInteract = false;  // it is taken up at once, without being moved first

    void OnHoverStart(player::ICharacter& character) override;
    void OnHoverEnd(player::ICharacter& character) override;
    void OnInteractSecondButton(player::ICharacter& character) override;
    void Carry();
    void ActiveBuildMove();

protected:
    void WhenCreated() override;
    void WhenStarted() override;
    virtual void ReadKeys();

private:
    engine::Ref<IAimedAt> shelfSaleControl;  // of a stand

    BOOST_DESCRIBE_CLASS(FurnitureInteract, (player::Interactable), (carryOnInteract), (), ())
};

}  // namespace shopfloor
