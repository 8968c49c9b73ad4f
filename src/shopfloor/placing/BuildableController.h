#pragma once

#include "engine/physics/physics.h"
#include "engine/sound/SoundClip.h"
#include "player/Character.h"
#include "ui/MobileInputListener.h"

#include <map>
#include <optional>

namespace shopfloor {

class BuildableGround;
class Placeable;

/// Whoever can move furniture about.
struct IPlaceableController {
    virtual ~IPlaceableController() = default;
    virtual void StartBuildMove(Placeable& thing) = 0;  // called by Placeable::StartMove
};

/// Lets the player move one piece of furniture: it glides after the view, stands close to walls, lines up with its
/// neighbours, turns with the wheel, and stays where the player says so. One of the player's modules.
class BuildableController : public player::CharacterBehaviour, public IPlaceableController {
public:
    static inline engine::Event<Placeable*> OnPlaceableObjectMoveStart;
    static inline engine::Event<> OnPlaceableCancel;     // it went into the hands
    static inline engine::Event<> OnPlaced;              // also when it went back
    static inline engine::Event<Placeable*> OnPlaceEnd;  // either way

    Placeable* BuildableObject() const { return buildableObject; }  // null when none is being moved
    std::vector<engine::Collider*> InOldPlace() const;              // who and what has come there since

    void StartBuildMove(Placeable& thing) override;
    void Place();
    void Cancel();      // back to where it stood
    void CarryStart();  // into the hands
    void RotateInput(float notches);

protected:
    void WhenCreated() override;
    void EachFrame() override;

private:
    /// The ground that the player looks at, and where the thing would stand there.
    struct Spot {
        engine::Vec3 point;
        engine::Ref<BuildableGround> ground;  // none: no place for furniture
    };
    std::optional<Spot> LookForSpot();
    void Follow();
    std::optional<engine::Vec3> TrySnap(engine::Vec3 point) const;
    engine::Vec3 KeepClear(engine::Vec3 point) const;
    bool CheckHitObstacles(const BuildableGround* ground);
    void SayWhatIsInTheWay() const;
    bool IsFlat() const;
    /// What it can't stand in.
    engine::LayerMask Obstacles() const;
    void ReadKeys();
    void Touched(ui::MobileInputTypes button);
    void End();
    void ShowPrompts();

    /// By the fixed step: degrees a notch, 30. When those don't divide 90, furniture never stands straight to a wall.
    float rotateSpeed = 1500;
    float moveSpeed = 15;   // how closely it follows
    float rayDistance = 7;  // metres; shorter than a piece is deep: it stands where the player does
    engine::LayerMask placeableMask, obstacleMask;
    engine::SoundClip placeSound;

    engine::Ref<Placeable> buildableObject;
    engine::Ref<engine::Collider> inTheWay;               // none: it doesn't belong here
    std::map<engine::Collider*, engine::Vec3> wasInside;  // when it was taken up, as a carton below a table
    engine::Vec3 movePos{0};                              // where it glides to
    engine::Quat moveTurn = engine::noTurn;
    double F_ButtonLastDowntime = 0;  // game time of the last key that counted

    BOOST_DESCRIBE_CLASS(BuildableController, (player::CharacterBehaviour), (), (),
                         (rayDistance, placeableMask, obstacleMask, placeSound))
};

}  // namespace shopfloor
