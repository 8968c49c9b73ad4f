#pragma once

#include "race/skills/RoadSkillController.h"

namespace race {

/// A mine: the car flies up, turns over, and drives on in a daze.
class BombController : public RoadSkillController {
    void SkillEffect(CarController& car) override;
    void InvulnerableEffect(CarController& car) override;
    BOOST_DESCRIBE_CLASS(BombController, (RoadSkillController), (), (), ())
};

/// The car slips and shivers on slowly.
class IceController : public RoadSkillController {
    void SkillEffect(CarController& car) override;
    void InvulnerableEffect(CarController& car) override { QuickRemoveSkillEffect(car); }
    BOOST_DESCRIBE_CLASS(IceController, (RoadSkillController), (), (), ())
};

/// The car bounces off and waits until the rock has sunk into the ground.
class RockController : public RoadSkillController {
    void SkillEffect(CarController& car) override;
    void InvulnerableEffect(CarController& car) override;
    void Restore(CarController& car, bool atOnce) override;
    void RockEffect();
    BOOST_DESCRIBE_CLASS(RockController, (RoadSkillController), (), (), ())
};

/// Comes up under its own user and tosses it.
class SharkyController : public BaseSkillEffectController {
    void Init() override;
    void SkillEffect(CarController& car) override;
    void InvulnerableEffect(CarController& car) override { RemoveSkillWithDuration(car); }
    BOOST_DESCRIBE_CLASS(SharkyController, (BaseSkillEffectController), (), (), ())
};

/// A place on the track where a shark waits for cars that drive into it.
class SharkyCollider : public engine::Component {
    void WhenTriggerEntered(engine::Collider& other) override;
    BOOST_DESCRIBE_CLASS(SharkyCollider, (engine::Component), (), (), ())
};

}  // namespace race
