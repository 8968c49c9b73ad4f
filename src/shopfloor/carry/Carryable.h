#pragma once

#include "core/input/InputManager.h"
#include "core/saves/ISaveableComponent.h"
#include "engine/object/object.h"
#include "engine/sound/SoundClip.h"

namespace engine {
class Collider;
class Rigidbody;
}  // namespace engine

namespace shopfloor {

class CardboardBoxInteract;
class CarryControllerBase;
class Openable;
class Placeable;

/// A whole thing that can be lifted and held before the body: a box, a package, a small piece of furniture.
///
///     box->GetComponent<Carryable>()->Carry(*player->GetModule<CarryController>());
class Carryable : public engine::Component, public core::ISaveableComponent {
public:
    engine::Event<> OnCarryStarting, OnCarryStarted, OnCarryEnd, OnCarryThrow;
    engine::Event<Carryable*> OnCarryStartedEvent_OnlyForStorageShelf;  // the last of a pick-up

    // Beside it, as far as there are any.
    engine::Ref<Placeable> placeable;
    engine::Ref<Openable> openable;
    engine::Ref<CardboardBoxInteract> CardBoardInteract;
    bool CanPlaceable = false, CanOpenable = false, CanSell = false;

    bool canBeThrow = true;
    core::PlayerActionType playerActionType = core::PlayerActionType::Carryable;  // of the player who holds it
    bool isCurrentlyMoving = false;                                               // somebody holds it
    bool isInStorageShelf = false;                                                // it stands on a rack

    virtual bool CanCarry() const { return true; }
    virtual void Carry(CarryControllerBase& holder);
    virtual void CarryStop();  // falls from where it is, or from the nearest place where there is room for it
    virtual void Throw();
    virtual void ResetCarry();

    SaveList SaveMembers() override;
    void LoadMembers(const SaveList& members) override;
    void OnGameLoad();  // physics as saved
    void StandUpright(engine::Vec3 place);

    // For whoever holds it.
    void ScaleForCarrying();
    void ScaleBack();

protected:
    void WhenCreated() override;

private:
    void SetSolid(bool solid);

    engine::Ref<engine::Rigidbody> rigidBody;
    std::vector<engine::Ref<engine::Collider>> colliders;
    engine::Vec3 carryLocalPositionOffset{0}, carryMoveLocalEuler{0};  // at the carry point; degrees
    bool scaleInCarry = false;
    engine::Vec3 carryScale{1}, startScale{1};
    engine::Ref<engine::Transform> carryScaleModel;
    bool awake = false;
    engine::SoundClip carrySound, throwSound;
    float moveCarryPointDuration = 0.2f;  // seconds
    bool isKinematic_Save = false;

    BOOST_DESCRIBE_CLASS(Carryable, (engine::Component),
                         (OnCarryStarting, OnCarryStarted, OnCarryEnd, canBeThrow, playerActionType), (),
                         (carryLocalPositionOffset, carryMoveLocalEuler, scaleInCarry, carryScale, carryScaleModel,
                          carrySound, throwSound, moveCarryPointDuration))
};

/// Where something that this body holds stands in a saved game.
engine::Vec3 StandingPlace(const engine::Transform& thing, const engine::Transform& body);

}  // namespace shopfloor
