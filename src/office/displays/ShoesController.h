#pragma once

#include "engine/time/Routine.h"
#include "player/Interactable.h"

namespace office {

/// A box with a pair of shoes. They hop out before it to be tried on, and back into it; the lid makes room each time.
class ShoesController : public player::Interactable {
public:
    void OnInteract(player::ICharacter& character) override;
    void ShoesMoveToShoesShelf();
    void ShoesMoveStartPos();

protected:
    void WhenCreated() override;

private:
    engine::Routine OpeningCap();

    engine::Ref<engine::Transform> capPivot, leftShoes, rightShoes;
    engine::Vec3 shelf{0, 0, 0.4f};                  // how far from the box they stand, in its own space
    engine::Vec3 leftStartPos{0}, rightStartPos{0};  // in the box
    bool isOut = false;

    BOOST_DESCRIBE_CLASS(ShoesController, (player::Interactable), (), (), (capPivot, leftShoes, rightShoes, shelf))
};

}  // namespace office
