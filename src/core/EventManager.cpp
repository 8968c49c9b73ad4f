#include "core/EventManager.h"

namespace core {

void EventManager::CloseGameUI(bool closeHUD, bool closeTopUI, bool closeCrosshair) {
    if (closeTopUI) CloseTopInfoUI.Raise();
    if (closeHUD) CloseHudUIEvent.Raise();
    if (closeCrosshair) CloseCrosshairUIEvent.Raise();
}

void EventManager::ActiveGameUI(bool activeHUD, bool activeTopUI, bool activeCrosshair) {
    if (activeTopUI) ActiveTopInfoUI.Raise();
    if (activeHUD) ActiveHudUIEvent.Raise();
    if (activeCrosshair) ActiveCrosshairUIEvent.Raise();
}

}  // namespace core
