#include "ui/InfoPopup.h"

#include "engine/data/describe.h"
#include "ui/InfoPopupController.h"

namespace ui {

REGISTER_COMPONENT(InfoPopup)

void InfoPopup::PointerEntered(const engine::PointerEvent&) {
    popupActive = true;
    InfoPopupController::ShowInfo(infoMessage_LocalizatioEntryName.Get(), showAbove);
}

void InfoPopup::Hide() {
    if (std::exchange(popupActive, false)) InfoPopupController::HideInfo();
}

}  // namespace ui
