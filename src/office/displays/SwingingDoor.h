#pragma once

#include "engine/sound/SoundClip.h"
#include "engine/time/Routine.h"
#include "player/Interactable.h"

namespace office {

/// A leaf that swings to one side about its own upright axis, open and shut; a locked one shakes and stays shut. It
/// isn't saved, and people who walk by themselves don't open it: for the doors of the shop and the town see
/// world::Door.
class SwingingDoor : public player::Interactable {
public:
    bool isLocked = false;

    bool Open() const { return open; }  // or opening
    void OpenDoor();                    // unless it is locked
    void OnInteract(player::ICharacter& character) override;

protected:
    void WhenStarted() override;

private:
    void Turn(bool opens);
    engine::Routine Swing();
    engine::Routine Shake();

    float smooth = 2;                     // how fast it swings; see engine::Share
    float DoorOpenAngle = 85;             // degrees, within its parent
    float m_InteractionThreshold = 0.3f;  // seconds until it can be used again
    float m_LockedAnimationDuration = 1;  // seconds
    float m_LockedAnimationRange = 18;    // degrees to each side, at first
    engine::SoundClip m_DoorOpen = "shop/door_open", m_DoorLocked = "shop/door_locked";

    bool open = false;
    engine::Quat defaulRot = engine::noTurn, openRot = engine::noTurn;
    double m_NextTimeCanInteract = 0;

    BOOST_DESCRIBE_CLASS(SwingingDoor, (player::Interactable), (isLocked, OpenDoor), (),
                         (smooth, DoorOpenAngle, m_InteractionThreshold, m_LockedAnimationDuration,
                          m_LockedAnimationRange, m_DoorOpen, m_DoorLocked))
};

}  // namespace office
