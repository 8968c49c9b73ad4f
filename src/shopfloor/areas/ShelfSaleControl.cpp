#include "shopfloor/areas/ShelfSaleControl.h"

#include "core/saves/LevelManager.h"
#include "engine/data/describe.h"
#include "engine/sound/Sound.h"
#include "player/KeyboardUI.h"
#include "ui/MobileInputListener.h"

namespace shopfloor {

using ui::MobileInputListener;
using ui::MobileInputTypes;

REGISTER_COMPONENT(ShelfSaleControl)

void ShelfSaleControl::WhenCreated() {
    core::LevelManager::onGameLoaded.AddWhileEnabled(this, &ShelfSaleControl::Show);
}

void ShelfSaleControl::WhenDisabled() { OnHoverEnd(); }

void ShelfSaleControl::OnHoverStart() {
    if (std::exchange(hoverIsActive, true)) return;
    MobileInputListener::OnButtonPress.Add(this, [this](MobileInputTypes button) {
        if (button == MobileInputTypes::ShelfEnableDisableSale) EnableDisableShelfSale();
    });
    switchInput->started.Add(this, [](engine::InputAction*) {
        MobileInputListener::OnButtonPress.Raise(MobileInputTypes::ShelfEnableDisableSale);
    });
    ShowPrompts();
}

void ShelfSaleControl::OnHoverEnd() {
    if (!std::exchange(hoverIsActive, false)) return;
    MobileInputListener::OnButtonPress.RemoveAll(this);
    switchInput->started.RemoveAll(this);
    ShowPrompts();
}

void ShelfSaleControl::EnableDisableShelfSale() {
    bool& isOff = placeableInteractInfoBase->isShelfDisabledForSale;
    isOff = !isOff;
    engine::Sound::Play("goods/price_tag");
    Show();
    ShowPrompts();
}

void ShelfSaleControl::Show() {
    const bool isOff = placeableInteractInfoBase->isShelfDisabledForSale;
    for (SignControllerBase* tag : placeableInteractInfoBase->GetComponentsInChildren<SignControllerBase>(true))
        if (isOff) tag->Object().SetActive(false);
        else tag->ActiveDisable();
}

void ShelfSaleControl::ShowPrompts() const {
    const bool isOff = placeableInteractInfoBase->isShelfDisabledForSale;
    player::KeyboardUI::Show("EnableSaleButton", hoverIsActive && isOff);
    player::KeyboardUI::Show("DisableSaleButton", hoverIsActive && !isOff);
}

}  // namespace shopfloor
