#pragma once

#include "core/saves/ISaveableComponent.h"
#include "engine/object/object.h"
#include "engine/sound/SoundClip.h"
#include "shopfloor/build/PlaceableBorderLine.h"
#include "shopfloor/build/PlaceableColliders.h"
#include "shopfloor/build/buildArea.h"

#include <optional>
#include <vector>

namespace engine {
class BoxCollider;
class Collider;
class Rigidbody;
}  // namespace engine
namespace player {
class MaterialChanger;
}

namespace shopfloor {

class Carryable;

/// Furniture and boxes that the player can put anywhere. While it is moved, it is a red or green shape without
/// colliders; see BuildableController for the moving.
class Placeable : public engine::Component, public core::ISaveableComponent {
public:
    std::vector<buildArea> buildAreas;  // where it may stand; none: anywhere that isn't forbidden
    bool isPlaced = false;
    bool buildingMoveActive = false;                  // the player is looking for a new place for it
    bool CanPlace = false;                            // it may stand where it is now
    bool DisableCarryButtonOnPlaceableStart = false;  // something stands on it: it can't be lifted into the hands
    engine::Event<> OnPlaceMoveStarting, OnPlaceMoveStart, OnPlaced, OnPlaceCanceled;
    engine::Ref<Carryable> carryable;  // may be missing

    // The place that it left.
    engine::Vec3 LastPlacedPosition{0}, LastPlacedEuler{0};
    bool HasLastPosition = false;  // it can go back there

    // How it moves; see BuildableController.
    bool gridSystem = false;
    float gridSize = 0.05f;  // metres
    engine::Vec3 buildOffset{0};
    bool snapToPivotSystem = false, wallPlaceable_SnapRotation = false;

    // What must be free, and what must not; see obstacles in BuildableController.
    std::vector<engine::Ref<engine::BoxCollider>> boxColliders;
    std::vector<engine::Ref<PlaceableColliders>> requiredColliderEnter;
    bool usePlaceableBorderLine = false;
    engine::Ref<PlaceableBorderLine> placeableBorderLine;

    bool CanCarry() const { return carryable && !DisableCarryButtonOnPlaceableStart; }

    // An override calls these first.
    /// The player begins to look for a new place. With `resetLastPosition` there is no way back to the old one.
    virtual void StartMove(bool resetLastPosition);
    virtual void OnPlace();          // it is put down
    virtual void PlaceableCancel();  // it is lifted into the hands instead
    virtual void PlaceOperation();   // stands where it is now; also after a load
    virtual void ResetPlaceable();

    void ActiveRedHologram() { ShowHologram(false); }
    void ActiveGreenHologram() { ShowHologram(true); }

    SaveList SaveMembers() override;
    void LoadMembers(const SaveList& members) override;
    virtual void OnGameLoad();

protected:
    void WhenCreated() override;
    void WhenEnabled() override;
    void WhenDisabled() override;

    engine::Ref<engine::Rigidbody> rigidBody;
    engine::Ref<player::MaterialChanger> materialChanger;
    std::vector<std::pair<engine::Ref<engine::Collider>, bool>> AllCollidersDictionary;  // and whether they were on
    engine::SoundClip placeSound, placeStartSound;

private:
    void ShowHologram(bool canPlace);
    void GiveBackColliders();

    bool awake = false;
    std::optional<bool> hologram;  // green or red, while it is shown

    BOOST_DESCRIBE_CLASS(Placeable, (engine::Component),
                         (buildAreas, isPlaced, gridSystem, gridSize, buildOffset, snapToPivotSystem,
                          wallPlaceable_SnapRotation, requiredColliderEnter, usePlaceableBorderLine,
                          placeableBorderLine),
                         (placeSound, placeStartSound), ())
};

}  // namespace shopfloor
