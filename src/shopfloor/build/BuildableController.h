#pragma once

#include "player/Character.h"

namespace shopfloor {

class Placeable;

/// Whoever can move furniture about.
struct IPlaceableController {
    virtual ~IPlaceableController() = default;
    virtual void StartBuildMove(Placeable& thing) = 0;  // called by Placeable::StartMove
};

/// Lets the player move one piece of furniture: it follows the view, snaps to its neighbours, turns with the wheel, and
/// stands where the player says so. One of the player's modules.
class BuildableController : public player::CharacterBehaviour, public IPlaceableController {
public:
    static inline engine::Event<Placeable*> OnPlaceableObjectMoveStart;
    static inline engine::Event<> OnPlaceableCancel;     // it went into the hands
    static inline engine::Event<> OnPlaced;              // also when it went back
    static inline engine::Event<Placeable*> OnPlaceEnd;  // either way

    Placeable* BuildableObject() const { return buildableObject; }  // null when none is being moved

    void StartBuildMove(Placeable& thing) override;
    void Place();
    void Cancel();      // back to where it stood
    void CarryStart();  // into the hands
    void RotateInput(float notches);

private:
    engine::Ref<Placeable> buildableObject;

    BOOST_DESCRIBE_CLASS(BuildableController, (player::CharacterBehaviour), (), (), ())
};

}  // namespace shopfloor
