#pragma once

#include "core/saves/ISaveableComponent.h"
#include "engine/sound/SoundClip.h"
#include "engine/time/Routine.h"
#include "player/Interactable.h"

namespace engine {
class CapsuleMover;
class NavAgent;
}  // namespace engine

namespace world {

/// Swings open away from whoever uses it, and shut the next time; rattles when it is locked. It may have two leaves:
/// the other one, or a button on the wall, calls OpenClose. People who walk by themselves open it on their way and let
/// it fall shut behind them; for that, each leaf has a NavObstacle that is switched off. The player is never held up by
/// an open leaf.
class Door : public player::Interactable, public core::ISaveableComponent {
public:
    bool IsLocked = false;

    bool IsOpen() const;
    void LockDoor();  // shuts it at once, and nobody can use it
    /// For whoever isn't at the door itself. It doesn't ask for the lock.
    void OpenClose(engine::Component* openerPeople);

    void OnInteract(player::ICharacter& character) override;

    SaveList SaveMembers() override;
    void LoadMembers(const SaveList& members) override;

protected:
    void WhenCreated() override;
    void WhenStarted() override;
    void EachFrame() override;
    void Shut();  // at once

    engine::SoundClip m_DoorOpen = "shop/door_open", m_DoorClose = "shop/door_close", m_DoorLocked = "shop/door_locked";
    engine::SoundClip m_Bell;  // rings when it opens for somebody who comes from behind it, as customers do

private:
    struct Leaf {
        engine::Ref<engine::Transform> m_Model;   // turns about its own origin
        engine::Vec3 m_OpenRotation{0, -100, 0};  // degrees, for those who look along its forward direction
        engine::Quat closed = engine::noTurn;

        engine::Quat OpenTurn(float side) const;
        bool IsAt(engine::Quat turn) const;
        void Shut() const;
        void SetSolid(bool solid) const;
        void SetInTheWay(bool inTheWay) const;  // of people who walk by themselves
        BOOST_DESCRIBE_CLASS(Leaf, (), (m_Model, m_OpenRotation), (), ())
    };
    void Start(engine::Routine routine);
    engine::Routine Swing(engine::Vec3 opener);  // where whoever uses it stands
    engine::Routine Rattle();
    const engine::NavAgent* WhoWantsThrough() const;
    void LetPeopleThrough();
    void LetPlayerThrough();

    std::vector<Leaf> leaves;
    engine::Phrase m_Name = engine::Phrase::Entry("General/Door");
    float m_AnimationSpeed = 6;               // see engine::Share
    float m_InteractionThreshold = 0.5f;      // seconds until it can be used again
    float m_LockedAnimationDuration = 0.35f;  // seconds
    float m_LockedAnimationRange = 1.5f;      // degrees
    bool opensForPeople = true;

    double m_NextTimeCanInteract = 0;
    bool swings = false;
    engine::Bounds doorway;          // with a step before and behind it
    bool letsPeopleThrough = false;  // and falls shut behind them
    double lastWanted = 0;           // when somebody last went through
    engine::RoutineRef moving;
    engine::Ref<engine::CapsuleMover> passing;  // the player, while it is open

    BOOST_DESCRIBE_CLASS(Door, (player::Interactable), (IsLocked, LockDoor, OpenClose), (),
                         (leaves, m_Name, m_AnimationSpeed, m_InteractionThreshold, m_LockedAnimationDuration,
                          m_LockedAnimationRange, opensForPeople, m_DoorOpen, m_DoorClose, m_DoorLocked, m_Bell))
};

}  // namespace world
