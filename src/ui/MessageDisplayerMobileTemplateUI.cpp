#include "ui/MessageDisplayerMobileTemplateUI.h"

#include "engine/data/describe.h"

namespace ui {

REGISTER_COMPONENT(MessageDisplayerMobileTemplateUI)

void MessageDisplayerMobileTemplateUI::WhenEnabled() {
    MessageDisplayerUI::onCenterMessage.Add(this, &MessageDisplayerMobileTemplateUI::Show);
}
void MessageDisplayerMobileTemplateUI::WhenDisabled() {
    MessageDisplayerUI::onCenterMessage.Remove(this, &MessageDisplayerMobileTemplateUI::Show);
}

void MessageDisplayerMobileTemplateUI::Show(std::string message, MessageDisplayerColorType color) {
    hiding.Stop();
    text->SetText(std::move(message));
    const bool isWarning = color == MessageDisplayerColorType::Red;
    icon->SetPicture(isWarning ? "icon:warn" : color == MessageDisplayerColorType::Green ? "icon:check" : "icon:info");
    icon->plate = isWarning ? "tomato" : color == MessageDisplayerColorType::Green ? "leaf" : "sun";
    row->Object().SetActive(false);  // a new message comes in anew
    row->Open();
    hiding = StartRoutine(Hide());
}

engine::Routine MessageDisplayerMobileTemplateUI::Hide() {
    co_await engine::RealSeconds{engine::Theme::Number("motion.message.holdSeconds")};
    row->Close();
}

}  // namespace ui
