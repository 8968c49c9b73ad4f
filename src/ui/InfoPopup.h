#pragma once

#include "engine/text/Texts.h"
#include "engine/ui/Element.h"
#include "engine/ui/Pointer.h"

namespace ui {

/// Explains an element of the screen while the pointer is over it.
class InfoPopup : public engine::Component, public engine::PointerTarget {
public:
    engine::TextEntry infoMessage_LocalizatioEntryName;  // "PoppupMessagesTable/gems"
    engine::Ref<engine::Element> showAbove;              // none: at the pointer

    void Hide();
    void PointerEntered(const engine::PointerEvent&) override;
    void PointerLeft(const engine::PointerEvent&) override { Hide(); }
    bool TakesPress() const override { return false; }

protected:
    void WhenDisabled() override { Hide(); }

private:
    bool popupActive = false;  // the box is shown for this element

    BOOST_DESCRIBE_CLASS(InfoPopup, (engine::Component), (infoMessage_LocalizatioEntryName, showAbove, Hide), (), ())
};

}  // namespace ui
