#include "ui/PlayerUIManager.h"

#include "engine/data/describe.h"

namespace ui {

REGISTER_COMPONENT(PlayerUIManager)

void PlayerUIManager::WhenCreated() {
    if (!instance) instance = this;
}

void PlayerUIManager::TopInfoUiOpenOrClose(bool open) {
    if (open) playerTopInfoUI->OpenUI();
    else playerTopInfoUI->CloseUI();
}

void PlayerUIManager::TopInfoUiOpenOrClose(bool open, bool showCrosshair) {
    TopInfoUiOpenOrClose(open);
    if (showCrosshair) crossHairManagerUI->ActiveCrossHair();
    else crossHairManagerUI->HideCrosshair();
}

}  // namespace ui
