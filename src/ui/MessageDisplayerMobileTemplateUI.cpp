/*
 * Shows the centre messages in one row, which each new message takes over from the one before.
 * Show fills the row, places it and opens it, then starts Hide, which waits and closes it.
 */
#include "ui/MessageDisplayerMobileTemplateUI.h"

#include "engine/data/describe.h"
#include "engine/input/Input.h"

namespace ui {

REGISTER_COMPONENT(MessageDisplayerMobileTemplateUI)

void MessageDisplayerMobileTemplateUI::WhenCreated() {
    MessageDisplayerUI::onCenterMessage.AddWhileEnabled(this, &MessageDisplayerMobileTemplateUI::Show);
}

void MessageDisplayerMobileTemplateUI::Show(std::string message, MessageDisplayerColorType color) {
    // Otherwise the wait of the message before would go on and close this one too early.
    hiding.Stop();
    text->SetText(std::move(message));
    const bool isWarning = color == MessageDisplayerColorType::Red;
    icon->SetPicture(isWarning ? "icon:warn" : color == MessageDisplayerColorType::Green ? "icon:check" : "icon:info");
    icon->plate = isWarning ? "tomato" : color == MessageDisplayerColorType::Green ? "leaf" : "sun";
    row->Object().SetActive(false);  // a new message comes in anew
    // Where the pointer is at work, the lower half is full of things to click.
    const bool onTop = engine::Input::IsPointerShown();
    auto& element = row->Need<engine::Element>();
    element.SetAnchor(onTop ? engine::Anchor{{0.5f, 1}, {0.5f, 1}} : engine::Anchor{{0.5f, 0}, {0.5f, 0}});
    // The pivot moves with the anchor: at the top the row hangs 108 below the edge, at the bottom
    // it stands 132 above it.
    element.SetPivot({0.5f, onTop ? 1.0f : 0.0f});
    element.SetPosition({0, onTop ? -108.0f : 132.0f});
    row->Open();
    hiding = StartRoutine(Hide());
}

engine::Routine MessageDisplayerMobileTemplateUI::Hide() {
    // Real time, so the row also goes away while the game is paused.
    co_await engine::RealSeconds{engine::Theme::Number("motion.message.holdSeconds")};
    row->Close();
}

}  // namespace ui
