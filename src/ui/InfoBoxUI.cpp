#include "ui/InfoBoxUI.h"

#include "core/input/OpenScreens.h"
#include "engine/data/describe.h"

namespace ui {

REGISTER_COMPONENT(InfoBoxUI)

void InfoBoxUI::OpenInfoBoxUI(std::string text) {
    infoText->SetText(std::move(text));
    infoBoxTemplate->Open();
    core::OpenScreens::Open(this, {.freeze = true, .back = [this] { DoneButtonClick(); }});
}

void InfoBoxUI::DoneButtonClick() {
    infoBoxTemplate->Close();
    core::OpenScreens::Close(this);
}

}  // namespace ui
