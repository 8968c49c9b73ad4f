/*
 * Lets the player sell a package of furniture with the third button. UpdateSellInfo works out the
 * price and the button's text, at the start and again whenever carrying starts. The button only
 * opens a question; a yes leads to SellFurniture, which pays, counts the sale and destroys the
 * package.
 */
#include "shopfloor/furniture/CardboardBoxInteract.h"

#include "core/catalogue/ContainerManager.h"
#include "core/input/InputManager.h"
#include "core/platform/SteamAchievementsAndStats.h"
#include "core/record/PlayerDatabase.h"
#include "engine/data/describe.h"
#include "engine/text/Texts.h"
#include "shopfloor/carry/CarryController.h"
#include "shopfloor/carry/FurnitureOpener.h"
#include "shopfloor/furniture/FurnitureInfo.h"
#include "ui/PoppupManager.h"

namespace shopfloor {

using namespace engine;

REGISTER_COMPONENT(CardboardBoxInteract)

void CardboardBoxInteract::WhenCreated() {
    FurnitureInteract::WhenCreated();
    cardboardOpener = GetComponent<FurnitureOpener>();
    if (carryable) carryable->OnCarryStarting.AddWhileEnabled(this, &CardboardBoxInteract::UpdateSellInfo);
}

void CardboardBoxInteract::WhenStarted() {
    FurnitureInteract::WhenStarted();
    UpdateSellInfo();
}

void CardboardBoxInteract::ReadKeys() {
    FurnitureInteract::ReadKeys();
    if (const auto* input = core::InputManager::Instance())
        buttons[third].key = input->GetInputKeycodeByType(core::InputKeyType::FurnitureSellButton);
}

void CardboardBoxInteract::UpdateSellInfo() {
    const core::FurnitureData* furniture = cardboardOpener ? cardboardOpener->Furniture() : nullptr;
    // Whole dollars: a price of 75 gives 37. Without furniture it is 0.
    sellPrice = furniture ? furniture->unitPrice / 2 : 0;
    SetHasButton(true, third);
    SetInteractionText(GetSellButtonText(), third);
}

Phrase CardboardBoxInteract::GetSellButtonText() const {
    // Only the word for selling is looked up; the price is already in the pattern, as in "{sell}:
    // $37".
    return {"{sell}: $" + std::to_string(sellPrice), {{"sell", Phrase::Entry("KeyboardManagement/Sell")}}};
}

void CardboardBoxInteract::OnInteractThirdButton(player::ICharacter& character) {
    Interactable::OnInteractThirdButton(character);
    // The answer comes later, so the callback keeps a Ref to the package and not a bare `this`.
    ui::PoppupManager::OpenPopup(Texts::Get("General4", "Question_Sell"), "", "", "", true)
        ->OnClickYesButton([package = Ref(this)] { package->SellFurniture(); });
}

bool CardboardBoxInteract::SellFurniture() {
    constexpr double pause = 0.2;
    // Despite its name this holds the time from which the next sale is allowed. A sale at 10.0
    // sets it to 10.2, so a second yes at 10.1 is refused. It is shared by all packages.
    if (!Time::Reached(CarryController::lastFurnitureSellTime)) return false;
    CarryController::lastFurnitureSellTime = Time::now + pause;
    SetInteractionEnabled(false);
    core::PlayerDatabase::Instance()->UpdatePocketMoneyCount(Money(sellPrice), true);
    core::SteamAchievementsAndStats::AddStatInt("q2", 1);
    Destroy(&Object());
    return true;
}

void CardboardBoxInteract::ResetWhenSendingPool() {
    SetInteractionEnabled(false);
    ResetMovable(Object());
}

}  // namespace shopfloor
