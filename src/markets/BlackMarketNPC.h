#pragma once

#include "engine/animation/Animator.h"
#include "markets/HagglingUI.h"
#include "markets/PackSeller.h"

namespace markets {

/// The trader of the black market with his cart. He pushes it folded up, and unfolds it where he stops.
class BlackMarketNPC : public PackSeller {
public:
    /// Folds up first; what he hasn't sold vanishes, from the player's hand, too.
    void StartPush();
    void StopPush();
    void FillMarketPackage();

protected:
    void EachFrame() override;
    void WhenTaken() override;
    engine::Money Price() const override { return haggling->Price(); }
    void LetGo() override;
    void LeavePackage() override;

private:
    std::vector<engine::Ref<engine::Transform>> createPoints;  // each first of five has one of the rarest cars
    engine::Ref<HagglingUI> haggling;
    engine::Ref<engine::SceneObject> unfolded, folded;
    engine::Ref<engine::Animator> trader;
    engine::Ref<engine::Transform> pushingPlace, sellingPlace;  // where he stands
    std::vector<engine::Ref<engine::Transform>> wheels;
    engine::Vec3 lastPlace{0};

    BOOST_DESCRIBE_CLASS(BlackMarketNPC, (PackSeller), (), (),
                         (createPoints, haggling, unfolded, folded, trader, pushingPlace, sellingPlace, wheels))
};

}  // namespace markets
