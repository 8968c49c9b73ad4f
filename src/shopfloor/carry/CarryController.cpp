#include "shopfloor/carry/CarryController.h"

#include "core/platform/SteamAchievementsAndStats.h"
#include "core/record/PlayerDatabase.h"
#include "engine/data/describe.h"
#include "engine/input/Input.h"
#include "engine/sound/Sound.h"
#include "engine/text/Texts.h"
#include "player/KeyboardUI.h"
#include "shopfloor/carry/Openable.h"
#include "shopfloor/furniture/CardboardBoxInteract.h"
#include "shopfloor/placing/Placeable.h"
#include "ui/PoppupManager.h"
#include "ui/TutorialGuide.h"

namespace shopfloor {

using namespace engine;
using core::InputKeyType;
using core::InputManager;
using ui::MobileInputTypes;

REGISTER_COMPONENT(CarryController)

void CarryController::WhenCreated() {
    ui::MobileInputListener::OnButtonPress.AddWhileEnabled(this, &CarryController::Touched);
    OnSellStatusChanged.AddWhileEnabled(this, &CarryController::ShowPrompts);
}

core::PlayerActionType CarryController::CurrentCarryObjectType() const {
    return currentCarryable ? currentCarryable->playerActionType : core::PlayerActionType::Normal;
}

// Taking up and letting go

void CarryController::CarryObject(Carryable& thing) {
    CarryControllerBase::CarryObject(thing);
    F_ButtonLastDowntime = Time::now;
    ShowPrompts();
    OnCarry.Raise(&thing);
    if (thing.playerActionType == core::PlayerActionType::ProductBox)
        ui::TutorialGuide::QuestTriggerEvent.Raise(ui::PlayerTutorialActionType::TakedProductsFromCargoBox);
}

void CarryController::EndCarry() {
    ShowPrompts();
    OnCaryEnd.Raise();
    if (auto* input = InputManager::Instance()) input->ResetInputs(true);
}

void CarryController::ThrowCarryObject() {
    CarryControllerBase::ThrowCarryObject();
    EndCarry();
    if (!throwSound.Empty()) Sound::Play(throwSound);
}

void CarryController::StopCarry() {
    CarryControllerBase::StopCarry();
    EndCarry();
}

void CarryController::StartPlaceable() {
    Carryable* thing = LetGo();
    if (!thing) return;
    thing->CarryStop();
    ShowPrompts();
    OnCaryEnd.Raise();
    thing->placeable->StartMove(true);  // which enters the mode for building
}

void CarryController::OpenClose() {
    if (!currentCarryable || !currentCarryable->openable) return;
    (currentCarryable->openable->isOpened ? OnCloseBox : OnOpenBox).Raise();
    CarryControllerBase::OpenClose();
    ShowPrompts();
    ui::TutorialGuide::TutorialGuideButtonOnClicked.Raise(ui::HightLighterType::OpenProductBox);
}

// Selling

void CarryController::SellQuestion() {
    F_ButtonLastDowntime = Time::now;
    if (!currentCarryable || !currentCarryable->CardBoardInteract) return SellCarryObject();
    ui::PoppupManager::OpenPopup(Texts::Get("General4", "Question_Sell"), "", "", "", true)->OnClickYesButton([this] {
        SellCarryObject();
    });
}

void CarryController::SellCarryObject() {
    const Ref<Carryable> thing = currentCarryable;
    if (!thing) return;
    if (CardboardBoxInteract* package = thing->CardBoardInteract) {
        if (!package->SellFurniture()) return;
    } else {
        core::SteamAchievementsAndStats::AddStatInt("q2", 1);
        core::PlayerDatabase::Instance()->UpdatePocketMoneyCount(Money(1), true);
        Destroy(&thing->Object());
    }
    StopCarry();
    ui::TutorialGuide::TutorialGuideButtonOnClicked.Raise(ui::HightLighterType::SellCargoBox);
}

// Keys

void CarryController::EachFrame() {
    constexpr float pause = 0.3f;  // seconds from one key to the next
    const InputManager* input = InputManager::Instance();
    if (!Moving || !currentCarryable || !input || input->GamePaused || !Time::Reached(F_ButtonLastDowntime + pause))
        return;
    const Carryable& thing = *currentCarryable;
    const auto pressed = [&](InputKeyType type) { return Input::WentDown(input->GetInputKeycodeByType(type)); };
    if (pressed(InputKeyType::Throw) && thing.canBeThrow) ThrowCarryObject();
    else if (pressed(InputKeyType::StartPlaceModeAndCarryButton) && thing.CanPlaceable) StartPlaceable();
    else if (pressed(InputKeyType::CarryOpenCloseObject) && thing.CanOpenable) OpenClose();
    else if (pressed(InputKeyType::FurnitureSellButton) && thing.CanSell) return SellQuestion();
    else return;
    F_ButtonLastDowntime = Time::now;
}

void CarryController::Touched(MobileInputTypes button) {
    if (!currentCarryable) return;
    switch (button) {
        case MobileInputTypes::CarryStartPlaceable:
            return StartPlaceable();
        case MobileInputTypes::CarryThrow:
            return ThrowCarryObject();
        case MobileInputTypes::CarryOpenBox:
        case MobileInputTypes::CarryCloseBox:
            return OpenClose();
        case MobileInputTypes::CarrySell:
            return SellQuestion();
        default:
            return;
    }
}

void CarryController::ShowPrompts() {
    const Carryable* thing = currentCarryable;
    const bool opens = thing && thing->openable, isOpen = opens && thing->openable->isOpened;
    const CardboardBoxInteract* package = thing ? thing->CardBoardInteract.Get() : nullptr;
    player::KeyboardUI::Show("carryObjectUI_OpenBox", opens && !isOpen);
    player::KeyboardUI::Show("carryObjectUI_CloseBox", isOpen);
    player::KeyboardUI::Show("carryObjectUI_ActivePlaceableMode", thing && thing->CanPlaceable);
    player::KeyboardUI::Show("carryObjectUI_SellButton", thing && thing->CanSell,
                             package ? package->GetSellButtonText()
                                     : Phrase("{sell}: $1", {{"sell", Phrase::Entry("KeyboardManagement/Sell")}}));
    player::KeyboardUI::Show("carryObjectUiThrowButton", thing && thing->canBeThrow);
}

}  // namespace shopfloor
