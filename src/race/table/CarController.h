#pragma once

#include "engine/graphics/Model.h"
#include "engine/object/object.h"
#include "engine/time/Spline.h"
#include "engine/time/Tween.h"
#include "race/table/RaceTableController.h"

namespace core {
class CarDataSO;
}
namespace engine {
class AudioSource;
}

namespace race {

class BaseSkillController;
class CarParticleController;
class RaceController;
class WheelController;

/// A toy car in a race. Tricks act on it through its speed, its stun, its invulnerability and its follower only.
class CarController : public engine::Component {
public:
    engine::Event<> OnStunStateChanged;

    engine::Ref<core::CarDataSO> carDataSO;
    engine::Ref<engine::SplineFollower> currentSplineFollower;
    engine::Ref<RaceController> raceController;
    engine::Ref<CarController> opponentCarController;
    race::Gamer GamerInfo;
    bool isPlayerCar = false;
    int usedSkillCount = 0;  // cards played in this race

    // What tricks move and recolour. The pivot hangs at the car's root, the model, in a scale of its own, below it.
    engine::Ref<engine::Transform> carModelPivotTransform, carModelTransform;
    engine::Vec3 modelSize{1};
    engine::Ref<engine::Model> carBodyMeshRenderer;
    engine::Ref<CarParticleController> carParticleController;
    engine::Ref<WheelController> wheelController;

    // The trick at work on this car.
    bool invulnerability = false;
    BaseSkillController* baseSkillController = nullptr;  // belongs to the SkillManager
    int ActiveSkillID = -1;                              // -1: none
    void SetActiveSkill(BaseSkillController& controller, int id);
    void ClearActiveSkill();

    bool IsStunned() const { return isStunned; }
    void SetStunned(bool stunned);  // tells when it changes
    /// Metres a second along the track, at once and until the next curve.
    void UpdateCarSpeed(float speed);
    /// A share of its own speed, in curves, too.
    void SetPace(float share);
    /// Has a bad day: slower than its opponent everywhere.
    void StayBehind();
    float OriginalFollowerSpeed() const;
    /// In curves: half of the original speed with a handling of 3, all of it from 100 on.
    float CurveSpeed() const;
    /// Whether the race that it was made for still runs. A hop that ends after the finish must not send it off again.
    bool IsRacing() const { return racing; }

    int LapCount() const { return lapCount; }
    /// Laps and the share of the next one.
    float trackDistance = 0;
    void UpdateLapCount(bool forward);

    /// For the race.
    void Init();
    void StartRace();
    /// The race is decided: this car has won it.
    void StopCar();
    void Halt();  // it comes to rest where it is, and its tricks end
    void OpenTag();
    void CloseTag();
    void SetupOutlinableFerrow(bool isPlayer);
    /// Of the lines round a car and round its tricks.
    static engine::Color SideColor(bool isPlayer) { return engine::Color::Hex(isPlayer ? 0x3FE08A : 0xFF5A48); }
    engine::Ref<engine::SceneObject> me_PlayerTag;  // over the player's car

protected:
    void LateFrame() override;
    void WhenDestroyed() override;

private:
    void Crossed(const std::string& marker, bool forward);
    void ChangeSpeed(float speed);  // softly
    void Swerve();
    void SwerveBack();

    bool isStunned = false, racing = false;
    int lapCount = 0;
    float pace = 1;
    float splineFollowerOffsetX = 0;  // the lane in which it started
    engine::Tween speedChange, swerve;
    engine::Ref<engine::AudioSource> motor;

    BOOST_DESCRIBE_CLASS(CarController, (engine::Component),
                         (carModelPivotTransform, carModelTransform, carBodyMeshRenderer), (), ())
};

/// Found on a collider that belongs to a car.
class CarCollider : public engine::Component {
public:
    engine::Ref<race::CarController> CarController;

private:
    BOOST_DESCRIBE_CLASS(CarCollider, (engine::Component), (CarController), (), ())
};

}  // namespace race
