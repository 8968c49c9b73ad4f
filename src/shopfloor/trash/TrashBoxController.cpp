/*
 * Throws away what the player carries, or lets the bin itself be moved when they hold no rubbish.
 * Hovering chooses which of the two buttons is shown; the first leads through OnInteract, which
 * may ask for confirmation, to SendBoxToTrash. There the thing leaves the hands, the save and the
 * physics, loses its products, and is handed to Swallow, which destroys it after its flight while
 * a second routine moves the lid. What is held is looked up anew on hover, on interaction and on
 * throwing.
 */
#include "shopfloor/trash/TrashBoxController.h"

#include "core/input/KeybindsUI.h"
#include "core/saves/SaveableObject.h"
#include "engine/data/describe.h"
#include "engine/physics/physics.h"
#include "engine/sound/Sound.h"
#include "engine/text/Texts.h"
#include "engine/time/Tween.h"
#include "player/Player.h"
#include "shopfloor/areas/PlaceableAreaRoot.h"
#include "shopfloor/areas/PlaceableInteractInfoBase.h"
#include "shopfloor/carry/CarryController.h"
#include "shopfloor/placing/Placeable.h"
#include "ui/PoppupManager.h"

namespace shopfloor {

using namespace engine;
using core::PlayerActionType;

REGISTER_COMPONENT(TrashBoxController)

namespace {

CarryController* Arms() { return player::Player::Module<CarryController>(); }

/// None for what is no rubbish, such as a tool.
Carryable* HeldRubbish() {
    const CarryController* arms = Arms();
    const PlayerActionType type = arms ? arms->CurrentCarryObjectType() : PlayerActionType::Normal;
    const bool isRubbish = type == PlayerActionType::ProductBox || type == PlayerActionType::Carryable;
    // Without arms the type above is Normal, so isRubbish is false and the null pointer is never
    // followed.
    return isRubbish ? arms->currentCarryable.Get() : nullptr;
}

}  // namespace

void TrashBoxController::WhenCreated() {
    core::KeybindsUI::OnKeybindChanged.AddWhileEnabled(this, &TrashBoxController::ReadKeys);
    placeable = GetComponent<Placeable>();
}

void TrashBoxController::WhenStarted() {
    Interactable::WhenStarted();
    ReadKeys();
    // The gray lid jumps aside and needs this place to return to, so it is read before any throw
    // has moved it.
    capStartPos = capPivot->LocalPosition();
    SetInteractionText(Phrase::Entry("General2/Throw it in the trash"));
    SetInteractionText(Phrase::Entry("General/Carry"), second);
}

void TrashBoxController::ReadKeys() {
    if (const auto* input = core::InputManager::Instance())
        buttons[second].key = input->GetInputKeycodeByType(core::InputKeyType::StartPlaceModeAndCarryButton);
}

void TrashBoxController::OnHoverStart(player::ICharacter& character) {
    Interactable::OnHoverStart(character);
    const bool hasRubbish = HeldRubbish();
    SetHasButton(hasRubbish, first);
    SetHasButton(!hasRubbish, second);
    OnHoverTrashStart.Raise(hasRubbish);
}

void TrashBoxController::OnHoverEnd(player::ICharacter& character) {
    Interactable::OnHoverEnd(character);
    OnHoverTrashEnd.Raise();
}

void TrashBoxController::OnInteractSecondButton(player::ICharacter& character) {
    Interactable::OnInteractSecondButton(character);
    // The second button does nothing on a bin without a Placeable, or while the arms are already
    // moving something.
    if (const CarryController* arms = Arms(); placeable && !(arms && arms->Moving)) placeable->StartMove(false);
}

void TrashBoxController::OnInteract(player::ICharacter& character) {
    Interactable::OnInteract(character);
    const Carryable* thing = HeldRubbish();
    const auto* areas = thing ? thing->GetComponent<PlaceableAreaRoot>() : nullptr;
    // Empty hands and things without product areas take this way too; SendBoxToTrash itself
    // returns when nothing is held.
    if (!areas || !areas->HasProductInAllPlaceableAreas()) return SendBoxToTrash();
    // The answer comes later, and yes throws what is held at that moment, not what was held when
    // the question was put.
    ui::PoppupManager::OpenPopup(Texts::Get("General2", "Box Full Warning Message Body"),
                                 Texts::Get("General2", "HEY, ATTENTION!"), "", "", true)
        ->OnClickYesButton([bin = Ref(this)] { bin->SendBoxToTrash(); });
}

void TrashBoxController::SendBoxToTrash() {
    // Taken before StopCarry, since HeldRubbish finds the thing only through what the arms are
    // carrying.
    const Ref<Carryable> thing = HeldRubbish();
    if (!thing) return;
    // An earlier throw must not shut the lid on this one: a green lid begins to close 0.7 seconds
    // after its throw, which for a second throw 0.3 seconds later would fall into the new opening.
    cap.Stop();
    cap = StartRoutine(trashBoxTpye == TrashBoxTpye::GreenModel ? GreenTrashBoxCap() : GrayTrashBoxCap());

    Arms()->StopCarry();
    // Swallow jumps to a position local to the bin, so the bin has to be the parent before that
    // starts.
    thing->GetTransform().SetParent(&GetTransform());
    // The object lives on until Swallow destroys it, and should not be saved in that time.
    if (auto* saved = thing->GetComponent<core::SaveableObject>()) saved->UnRegisterSaveable();
    for (Collider* collider : thing->GetComponentsInChildren<Collider>(true)) collider->SetEnabled(false);
    if (auto* body = thing->GetComponent<Rigidbody>()) body->SetKinematic(true);

    // Products go one by one from the back through RemoveProduct. The loop relies on each call
    // shortening the list, and tests area again each time.
    if (const auto* areas = thing->GetComponent<PlaceableAreaRoot>())
        for (const auto& area : areas->placeableInteractInfoList)
            while (area && !area->productsInfoList.empty()) area->RemoveProduct(*area->productsInfoList.back());
    StartRoutine(Swallow(thing));
}

Routine TrashBoxController::Swallow(Ref<Carryable> thing) {
    Transform& transform = thing->GetTransform();
    Tween::JumpLocal(transform, trashPoint->LocalPosition(), 0.2f, 1, 0.4f).SetEase(Ease::Linear);
    // Shrinking starts 0.1 seconds late and takes 0.3, so it ends together with the jump at 0.4
    // seconds, well within the wait of 0.9.
    Tween::Scale(transform, transform.LocalScale() * 0.4f, 0.3f).SetEase(Ease::Linear).SetDelay(0.1f);
    co_await Seconds(0.9f);
    // The thing may have been destroyed elsewhere during the wait, hence the test.
    if (thing) Destroy(&thing->Object());
}

/// Shut at 175 degrees, open at 215.
Routine TrashBoxController::GreenTrashBoxCap() {
    if (!trashSound.Empty()) Sound::Play(trashSound);
    co_await Seconds(0.1f);
    Tween::TurnFullyLocal(*capPivot, {0, 0, 215}, 0.5f).SetEase(Ease::OutBack);
    // Opening takes 0.5 seconds, so the lid rests open for another 0.1 before it closes.
    co_await Seconds(0.6f);
    Tween::TurnFullyLocal(*capPivot, {0, 0, 175}, 0.5f).SetEase(Ease::InCubic);
}

/// It hangs at the side of the bin while that is open.
Routine TrashBoxController::GrayTrashBoxCap() {
    if (!trashSound.Empty()) Sound::Play(trashSound);
    Tweens::Stop(*capPivot);
    Tween::TurnFullyLocal(*capPivot, {0, 0, 90}, 0.6f).SetEase(Ease::OutBack);
    Tween::JumpLocal(*capPivot, {-0.23f, 0.5f, 0}, 0.15f, 1, 0.6f).SetEase(Ease::OutBack);
    co_await Seconds(0.6f);
    Tween::TurnFullyLocal(*capPivot, Vec3(0), 0.5f).SetEase(Ease::InCubic);
    // The goal is the stored start and not a step back, so repeated or interrupted throws don't
    // make the lid drift.
    Tween::JumpLocal(*capPivot, capStartPos, 0.15f, 1, 0.5f).SetEase(Ease::InCubic);
}

}  // namespace shopfloor
