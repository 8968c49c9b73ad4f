#pragma once

#include "core/catalogue/BaseSkillDataSO.h"
#include "engine/sound/SoundClip.h"
#include "engine/time/Routine.h"
#include "race/table/CarController.h"

namespace race {

class BaseSkillController;

/// One use of a trick: a mine on the road, a bubble round a car, a spell on the rival. A car is under one trick at a
/// time; the newest replaces the one before. When it ends, by its time, by another trick or with the race, it leaves
/// the car as it was.
class BaseSkillEffectController : public engine::Component {
public:
    void Begin(CarController& newUser, BaseSkillController& newController);
    int SkillObjectID() const { return skillObjectID; }
    /// Until the race of its user ends.
    bool IsNeeded() const { return user && user->IsRacing(); }

    /// It has reached a car.
    void InvulnerableChecker(CarController& car);
    void RemoveSkillEffect(CarController& car);       // its time is over
    void QuickRemoveSkillEffect(CarController& car);  // another trick takes its place

protected:
    /// Goes to its place and lies in wait, or acts at once.
    virtual void Init() = 0;
    /// Acts on a car. An override calls this one first.
    virtual void SkillEffect(CarController& car);
    virtual void InvulnerableEffect(CarController&) { Leave(); }
    /// Makes a car as it was before; `atOnce`: without any motion.
    virtual void Restore(CarController& car, bool atOnce);

    /// In whose colour it is outlined.
    virtual const CarController& Owner() const { return *user; }
    CarController& Rival() const { return *user->opponentCarController; }
    const core::BaseSkillDataSO& Data() const;
    void HangOn(CarController& car);
    /// Once it is at its place: sparks and dust fly there, and not where it was made.
    void PlayParticles();
    /// Ends the trick that a car is under.
    void TakeOver(CarController& car);
    void RemoveSkillWithDuration(CarController& car);
    /// Touches nobody any more.
    void Disarm();
    /// Shrinks away while its last smoke drifts off.
    void Leave();
    void WhenDestroyed() override;

    engine::Ref<CarController> user;
    engine::Ref<BaseSkillController> controller;
    bool effectUsed = false;

private:
    engine::Routine WaitForEnd(engine::Ref<CarController> car);

    engine::Ref<engine::Model> rendererSkill;  // gets a line in the colour of its owner; may be none
    engine::SoundClip sound;                   // when it begins
    engine::Ref<CarController> held;           // whom it has to restore
    int skillObjectID = -1;

    BOOST_DESCRIBE_CLASS(BaseSkillEffectController, (engine::Component), (), (), (rendererSkill, sound))
};

}  // namespace race
