#pragma once

#include "race/skills/RoadSkillController.h"

namespace race {

/// Acts on its own user at once, whatever protects that one.
class SelfSkillController : public BaseSkillEffectController {
    void Init() override;
};

/// Fast, with smoke, flames and a wheelie.
class BoostSmokeController : public SelfSkillController {
    void SkillEffect(CarController& car) override;
    BOOST_DESCRIBE_CLASS(BoostSmokeController, (BaseSkillEffectController), (), (), ())
};

/// Fast, and nothing can touch it.
class GhostController : public SelfSkillController {
    void SkillEffect(CarController& car) override;
    void Restore(CarController& car, bool atOnce) override;

    engine::Ref<engine::Material> GhostMaterial;
    BOOST_DESCRIBE_CLASS(GhostController, (BaseSkillEffectController), (), (), (GhostMaterial))
};

/// A bubble that nothing gets through.
class ShieldController : public SelfSkillController {
    void SkillEffect(CarController& car) override;
    void Restore(CarController& car, bool) override { car.invulnerability = false; }
    BOOST_DESCRIBE_CLASS(ShieldController, (BaseSkillEffectController), (), (), ())
};

/// Its user drives into one portal and comes out of another, further on.
class TeleportController : public RoadSkillController {
    bool IsMeantFor(const CarController& car) const override { return &car == user; }
    void SkillEffect(CarController& car) override;
    void InvulnerableEffect(CarController& car) override { SkillEffect(car); }
    void Restore(CarController& car, bool atOnce) override;
    engine::Routine CarTeleportEffect();
    void Appear();

    engine::Ref<engine::SceneObject> exit;
    bool isAway = false;  // the car
    BOOST_DESCRIBE_CLASS(TeleportController, (RoadSkillController), (), (), ())
};

}  // namespace race
