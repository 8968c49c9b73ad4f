#pragma once

#include "core/saves/ISaveableComponent.h"
#include "engine/object/object.h"
#include "engine/sound/SoundClip.h"
#include "shopfloor/placing/buildArea.h"

#include <optional>
#include <vector>

namespace engine {
class Rigidbody;
}  // namespace engine
namespace player {
class MaterialChanger;
}

namespace shopfloor {

class Carryable;
class PlaceableBorderLine;
class PlaceableColliders;

/// Furniture and boxes that the player can put anywhere. While it is moved, it is a red or green shape without
/// colliders; see BuildableController for the moving.
class Placeable : public engine::Component, public core::ISaveableComponent {
public:
    std::vector<buildArea> buildAreas;  // where it may stand; none: anywhere that isn't forbidden
    bool isPlaced = false;
    bool buildingMoveActive = false;  // the player is looking for a new place for it
    bool CanPlace = false;            // it may stand where the player wants it now
    engine::Event<> OnPlaceMoveStarting, OnPlaceMoveStart, OnPlaced, OnPlaceCanceled;
    engine::Ref<Carryable> carryable;  // may be missing

    // The place that it left.
    engine::Vec3 LastPlacedPosition{0}, LastPlacedEuler{0};
    bool HasLastPosition = false;  // it can go back there

    // How it moves; see BuildableController.
    bool gridSystem = false;
    float gridSize = 0.05f;       // metres
    engine::Vec3 buildOffset{0};  // from the place that the player looks at
    bool snapToPivotSystem = false, wallPlaceable_SnapRotation = false;

    // Where people stand or look on when they use it. It keeps so far from walls that there is room.
    std::vector<engine::Ref<engine::Transform>> usedFrom;

    engine::Bounds form;                                   // the room that it takes up, in its own space; when moved
    engine::Ref<PlaceableBorderLine> placeableBorderLine;  // lines up with its neighbours; may be missing
    std::vector<engine::Ref<PlaceableColliders>> requiredColliderEnter;  // those below it: each must touch

    /// Whether it can be lifted into the hands now.
    bool CanCarry() const;

    // An override calls these first.
    /// The player begins to look for a new place. With `resetLastPosition` there is no way back to the old one.
    virtual void StartMove(bool resetLastPosition);
    virtual void OnPlace();          // it is put down
    virtual void PlaceableCancel();  // it is lifted into the hands instead
    virtual void PlaceOperation();   // stands where it is now; also after a load
    virtual void ResetPlaceable();

    void ActiveRedHologram() { ShowHologram(false); }
    void ActiveGreenHologram() { ShowHologram(true); }

    /// Place and Euler angles that it gets in a saved game while it is being moved.
    std::pair<engine::Vec3, engine::Vec3> SavedPlace() const;
    SaveList SaveMembers() override;
    void LoadMembers(const SaveList& members) override;
    virtual void OnGameLoad();

protected:
    void WhenCreated() override;

    engine::Ref<engine::Rigidbody> rigidBody;
    engine::Ref<player::MaterialChanger> materialChanger;
    engine::SoundClip placeSound, placeStartSound;

private:
    void ShowHologram(bool canPlace);
    /// Nothing of it blocks, cuts the walkable ground or is for sale while it is moved.
    void SwitchOff();
    void SwitchOn();

    bool awake = false;
    std::optional<bool> hologram;                     // green or red, while it is shown
    std::vector<engine::Ref<engine::Component>> off;  // what is switched off at present
    std::vector<engine::Ref<engine::SceneObject>> offObjects;

    BOOST_DESCRIBE_CLASS(Placeable, (engine::Component),
                         (buildAreas, isPlaced, gridSystem, gridSize, buildOffset, snapToPivotSystem,
                          wallPlaceable_SnapRotation, usedFrom),
                         (placeSound, placeStartSound), ())
};

}  // namespace shopfloor
