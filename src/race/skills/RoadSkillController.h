#pragma once

#include "race/skills/BaseSkillEffectController.h"

namespace race {

/// Stands on the road, or drives along it, until it touches a car.
class RoadSkillController : public BaseSkillEffectController {
protected:
    void Init() override;
    void SkillEffect(CarController& car) override;  // stuns
    void WhenTriggerEntered(engine::Collider& other) override;
    virtual bool IsMeantFor(const CarController& car) const { return &car != user; }

    /// With a flash and a bang where `place` is, its model is gone.
    void Explode(const engine::Transform& place, float size);

    engine::Ref<engine::SplineFollower> splineFollower;

private:
    engine::Routine WaitForLifeTime();

    float ahead = 0;       // of its user, as a share of the track
    float pace = 0;        // as a share of the rival's speed; 0: stands
    float growing = 0.1f;  // seconds
    engine::Ref<engine::SceneObject> model;
    engine::Ref<engine::Template> explosionParticle;

    BOOST_DESCRIBE_CLASS(RoadSkillController, (BaseSkillEffectController), (), (),
                         (ahead, pace, growing, model, explosionParticle))
};

}  // namespace race
