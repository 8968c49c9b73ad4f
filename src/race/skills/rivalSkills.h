#pragma once

#include "race/skills/RoadSkillController.h"

namespace engine {
class Line;
}

namespace race {

/// Chases the rival, whose car then spins where it is.
class MissileController : public RoadSkillController {
    void SkillEffect(CarController& car) override;
    void InvulnerableEffect(CarController& car) override;
    BOOST_DESCRIBE_CLASS(MissileController, (RoadSkillController), (), (), ())
};

/// Chases the rival, lifts it up and whirls it round.
class WindController : public RoadSkillController {
    void SkillEffect(CarController& car) override;
    void Restore(CarController& car, bool atOnce) override;
    BOOST_DESCRIBE_CLASS(WindController, (RoadSkillController), (), (), ())
};

/// Both cars change places on the track. Each keeps its lane, its speed and its laps.
class SwapController : public BaseSkillEffectController {
    void Init() override;
    void SkillEffect(CarController& car) override;
    void InvulnerableEffect(CarController& car) override;
    void Restore(CarController& car, bool atOnce) override;
    void LateFrame() override;
    engine::Routine Exchange();

    engine::Ref<engine::Template> ring;  // round the other car
    engine::Ref<engine::SceneObject> userRing;
    std::vector<engine::Ref<engine::Line>> ways;  // of light, there and back
    BOOST_DESCRIBE_CLASS(SwapController, (BaseSkillEffectController), (), (), (ring, ways))
};

/// The rival turns round and drives back, over the finish, too. The clock over it has its colour.
class TimeRewindController : public BaseSkillEffectController {
    const CarController& Owner() const override { return Rival(); }
    void Init() override { InvulnerableChecker(Rival()); }
    void SkillEffect(CarController& car) override;
    void Restore(CarController& car, bool atOnce) override;
    BOOST_DESCRIBE_CLASS(TimeRewindController, (BaseSkillEffectController), (), (), ())
};

}  // namespace race
