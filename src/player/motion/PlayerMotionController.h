#pragma once

#include "core/saves/ISaveableComponent.h"
#include "player/input/PlayerMotionInput.h"
#include "player/motion/CharacterControllerMotor.h"

#include <functional>
#include <vector>

namespace player {

enum class MotionStateType { Idle = 0, Walk = 10, Run = 20, Slide = 30, Crouch = 40, Jump = 50, Airborne = 60 };
BOOST_DESCRIBE_ENUM(MotionStateType, Idle, Walk, Run, Slide, Crouch, Jump, Airborne)

class PlayerMotionController;

/// One way to move. The controller has one of these active; it turns the input into a velocity and chooses the next.
class CharacterMotionState : public engine::Component {
public:
    void OnStateInitialized(PlayerMotionController& newController, PlayerMotionInput& newInput,
                            CharacterControllerMotor& newMotor);

    virtual MotionStateType StateType() const = 0;
    virtual float StepCycleLength() const = 0;  // metres of one step
    virtual bool ApplyGravity() const { return false; }
    virtual bool SnapToGround() const { return true; }

    virtual bool IsStateValid() { return true; }
    virtual void OnStateEnter() {}
    virtual void OnStateExit() {}
    virtual engine::Vec3 UpdateVelocity(engine::Vec3 velocity, float delta) = 0;
    virtual void UpdateLogic() = 0;

protected:
    virtual void WhenReady() {}

    engine::Ref<PlayerMotionController> controller;
    engine::Ref<PlayerMotionInput> input;
    engine::Ref<CharacterControllerMotor> motor;

    BOOST_DESCRIBE_CLASS(CharacterMotionState, (engine::Component), (), (), ())
};

/// Decides how the player moves: holds the movement states, of which one is active, and the cycle of steps that drives
/// footsteps and the head's bobbing.
class PlayerMotionController : public CharacterBehaviour, public core::ISaveableComponent {
public:
    bool noSlide = false;
    float VelocityMod = 1;  // by what is carried, and hunger

    engine::Event<> onStepCycleEnded, onStateChanged;
    engine::Event<MotionStateType> onStateEntered, onStateLeft;

    MotionStateType ActiveStateType() const;
    MotionStateType PrevStateType() const;
    CharacterMotionState* ActiveState() const { return m_ActiveState; }
    float StepCycle() const { return m_StepCycle; }  // 0..1 through the current step

    bool TrySetState(CharacterMotionState* state);
    bool TrySetState(MotionStateType type);
    void ResetController();
    CharacterMotionState* GetStateOfMotionType(MotionStateType type) const;
    template <class T>
    T* GetStateOfType() const {
        for (CharacterMotionState* state : m_States)
            if (state && typeid(*state) == typeid(T)) return static_cast<T*>(state);
        return nullptr;
    }

    /// While a type has lockers none of its states is entered. Each is taken back by one call, or goes with its owner.
    void AddStateLocker(const engine::Referable* locker, MotionStateType type);
    void RemoveStateLocker(const engine::Referable* locker, MotionStateType type);
    bool IsStateLocked(MotionStateType type) const;

    SaveList SaveMembers() override { return {ActiveStateType()}; }
    void LoadMembers(const SaveList& members) override;

protected:
    void OnInitialized() override;

private:
    void Move(engine::Vec3& velocity, bool& applyGravity, bool& snapToGround);
    void AdvanceStepCycle(float delta);
    void Enter(CharacterMotionState* state);

    MotionStateType m_DefaultState = MotionStateType::Idle;
    float m_StepLerpSpeed = 1;  // how fast the step's length follows the state's, metres a second

    engine::Ref<PlayerMotionInput> m_InputHandler;
    engine::Ref<CharacterControllerMotor> m_CMotor;
    std::vector<engine::Ref<CharacterMotionState>> m_States;
    engine::Ref<CharacterMotionState> m_ActiveState, m_PrevState;
    struct Locker {
        engine::Ref<const engine::Referable> owner;
        MotionStateType type;
    };
    std::vector<Locker> m_StateLockers;
    float m_DistMovedSinceLastCycleEnded = 0, m_CurrentStepLength = 1, m_StepCycle = 0;

    BOOST_DESCRIBE_CLASS(PlayerMotionController, (CharacterBehaviour), (noSlide), (), (m_DefaultState, m_StepLerpSpeed))
};

}  // namespace player
