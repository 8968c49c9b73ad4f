/*
 * Moves a pair of shoes out of their box and back, in turn, at each use. OnInteract flips isOut,
 * restarts the lid's routine and starts the matching move of both shoes. The lid opens and shuts
 * again each time, whichever way the shoes go.
 */
#include "office/displays/ShoesController.h"

#include "engine/data/describe.h"
#include "engine/sound/Sound.h"
#include "engine/time/Tween.h"

namespace office {

using namespace engine;

REGISTER_COMPONENT(ShoesController)

void ShoesController::WhenCreated() {
    // Both moves are reckoned from these places, so a move that is broken off doesn't shift the
    // next.
    leftStartPos = leftShoes->LocalPosition();
    rightStartPos = rightShoes->LocalPosition();
    SetInteractionText(Phrase::Entry("KeyboardManagement/OpenBox"));
}

void ShoesController::OnInteract(player::ICharacter& character) {
    Interactable::OnInteract(character);
    isOut = !isOut;
    // An earlier lid routine that still waits would shut the lid while the new one opens it.
    StopAllRoutines();
    StartRoutine(OpeningCap());
    isOut ? ShoesMoveToShoesShelf() : ShoesMoveStartPos();
    SetInteractionText(Phrase::Entry(isOut ? "KeyboardManagement/PutBack" : "KeyboardManagement/OpenBox"));
}

void ShoesController::ShoesMoveToShoesShelf() {
    const auto hop = [this](Transform& shoe, Vec3 start) {
        Tweens::Stop(shoe);
        // The way back ends by hiding the shoe.
        shoe.Object().SetActive(true);
        Tween::JumpLocal(shoe, start + shelf, 0.3f, 1, 0.45f);
    };
    hop(*leftShoes, leftStartPos);
    hop(*rightShoes, rightStartPos);
}

void ShoesController::ShoesMoveStartPos() {
    const auto slip = [](Transform& shoe, Vec3 start) {
        Tweens::Stop(shoe);
        // 0.1 s of delay and 0.1 s of movement end at 0.2 s, just when OpeningCap begins to shut
        // the lid.
        Tween::MoveLocal(shoe, start, 0.1f).SetEase(Ease::Linear).SetDelay(0.1f).WhenDone([&shoe] {
            shoe.Object().SetActive(false);
        });
    };
    slip(*leftShoes, leftStartPos);
    slip(*rightShoes, rightStartPos);
}

Routine ShoesController::OpeningCap() {
    Sound::PlayAt("goods/box_open", GetTransform().Position());
    Tweens::Stop(*capPivot);
    Tween::TurnLocal(*capPivot, Vec3(-145, 0, 0), 0.2f).SetEase(Ease::OutBack);
    co_await Seconds(0.2f);
    Tweens::Stop(*capPivot);
    Tween::TurnLocal(*capPivot, Vec3(0), 0.2f).SetEase(Ease::InCubic);
}

}  // namespace office
