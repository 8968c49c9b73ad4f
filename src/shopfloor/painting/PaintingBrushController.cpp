#include "shopfloor/painting/PaintingBrushController.h"

#include "core/saves/LevelManager.h"
#include "engine/data/describe.h"
#include "engine/input/Input.h"
#include "engine/physics/physics.h"
#include "engine/time/Tween.h"
#include "player/ComesBack.h"
#include "player/InteractionHandler.h"
#include "player/KeyboardUI.h"
#include "player/Player.h"
#include "shopfloor/carry/CarryController.h"
#include "shopfloor/painting/PaintUI.h"
#include "ui/MessageDisplayerUI.h"
#include "world/day/WorldManager.h"

namespace shopfloor {

using namespace engine;
using core::InputKeyType;
using core::InputManager;
using core::PaintAreaType;
using core::PaintScriptableObject;
using player::KeyboardUI;
using player::Player;

REGISTER_COMPONENT(PaintRollerCarryable)
REGISTER_COMPONENT(PaintingBrushController)

// In the hands

void PaintRollerCarryable::Carry(CarryControllerBase& holder) {
    if (isCurrentlyMoving || holder.currentCarryable) return;
    Carryable::Carry(holder);
    OnPaintRollerCarryStarted.Raise();
}

void PaintRollerCarryable::CarryStop() {
    Carryable::CarryStop();
    OnPaintRollerCarryStop.Raise();
}

void PaintRollerCarryable::Throw() {
    const Player* player = Player::LocalPlayer();
    const Vec3 ahead = player ? player->GetTransform().Forward() : GetTransform().Forward();
    if (player) player::ComesBack::LetGo(Object(), player->GetTransform().Position());
    CarryStop();
    Need<Rigidbody>().AddForce(ahead * 200.0f + up * 100.0f);
    OnCarryThrow.Raise();
}

// The tool

void PaintingBrushController::WhenCreated() {
    FurnitureInteract::WhenCreated();
    PaintableArea::OnPaintableAreaHoverStart.AddWhileEnabled(this,
                                                             [this](PaintableArea* area) { paintableArea = area; });
    PaintableArea::OnPaintableAreaHoverEnd.AddWhileEnabled(this, [this](PaintableArea*) { paintableArea = nullptr; });
    core::LevelManager::onGameLoaded.AddWhileEnabled(this, &PaintingBrushController::ResetPaintBrushPosition);
    world::WorldManager::OnNextDayStarted.AddWhileEnabled(this, &PaintingBrushController::ResetPaintBrushPosition);
    PaintUI::OnClosePaintStore.AddWhileEnabled(this, &PaintingBrushController::SetSelectedPaints);
    PaintRollerCarryable::OnPaintRollerCarryStarted.AddWhileEnabled(this, [this] { ShowPrompts(true); });
    PaintRollerCarryable::OnPaintRollerCarryStop.AddWhileEnabled(this, [this] { ShowPrompts(false); });
}

void PaintingBrushController::OnInteractSecondButton(player::ICharacter& character) {
    if (needLevelForInteract && !IsLevelRequired()) return;
    FurnitureInteract::OnInteractSecondButton(character);
}

void PaintingBrushController::ResetPaintBrushPosition() {
    auto* arms = Player::Module<CarryController>();
    if (arms && carryable && arms->currentCarryable == carryable) arms->StopCarry();
    if (!paintBrushSpawnPosition) return;
    Need<Rigidbody>().SetKinematic(true);  // it hangs there
    GetTransform().SetPosition(paintBrushSpawnPosition->Position());
    GetTransform().SetRotation(paintBrushSpawnPosition->Rotation());
}

void PaintingBrushController::SetSelectedPaints(PaintScriptableObject* wall, PaintScriptableObject* ground) {
    selectedWallPaint = wall;
    selectedGroundPaint = ground;
    // The sleeve shows what was chosen, the wall paint first.
    if (const PaintScriptableObject* shown = wall ? wall : ground)
        brush->SetShape("workshop/roller paint='" + shown->paintData.paintMaterial->Name() + "'");
    constexpr double doubleClick = 0.6;  // seconds, as unhurried as some click; the second one is meant for the window
    lastKeyDownTime = Time::now + doubleClick;
}

void PaintingBrushController::ShowPrompts(bool on) {
    KeyboardUI::Show("paintButton", on);
    KeyboardUI::Show("paintStoreButton", on);
}

bool PaintingBrushController::CanPaint() const {
    constexpr double pause = 0.1;  // seconds from one wall to the next
    const InputManager* input = InputManager::Instance();
    return input && !input->GamePaused && carryable && carryable->isCurrentlyMoving &&
           Time::Reached(lastKeyDownTime + pause);
}

void PaintingBrushController::EachFrame() {
    if (!CanPaint()) return;
    const InputManager& input = *InputManager::Instance();
    if (Input::IsDown(input.GetInputKeycodeByType(InputKeyType::PaintButton))) return Paint();
    if (!Input::WentDown(input.GetInputKeycodeByType(InputKeyType::OpenPaintStoreButton))) return;
    lastKeyDownTime = Time::now;
    PaintUI::OpenPaintStoreEvent.Raise();
}

void PaintingBrushController::Paint() {
    if (!paintableArea) return;
    const bool isWall = paintableArea->paintAreaType == PaintAreaType::Wall;
    const PaintScriptableObject* paint = isWall ? selectedWallPaint : selectedGroundPaint;
    if (!paint) {
        if (!Time::Reached(lastSendMessageTime + 0.5)) return;
        lastSendMessageTime = Time::now;
        return ui::MessageDisplayerUI::ShowMessage_Center(
            Texts::Get("General2", isWall ? "ChooseWallPaintMessage" : "ChooseGroundPaintMessage"), false,
            ui::MessageDisplayerColorType::Red, true);
    }
    lastKeyDownTime = Time::now;
    const Player& player = *Player::LocalPlayer();
    const Transform& eyes = *player.ViewTransform();
    const float distance = player.GetModule<player::InteractionHandler>()->HoveredObjectDistance();
    if (!paintableArea->Painted(paint->paintData, eyes.Position() + eyes.Forward() * distance)) return;
    constexpr float stroke = 20;  // degrees
    Transform& hand = brush->GetTransform();
    Tweens::Stop(hand);
    hand.SetLocalEulerAngles(Vec3(0));
    Tween::TurnLocal(hand, {-stroke, 0, 0}, 0.15f).SetEase(Ease::InOutSine).SetLoops(4, TweenLoop::BackAndForth);
}

}  // namespace shopfloor
