#pragma once

#include "engine/object/Component.h"

namespace engine {

/// Opens and closes what it stands on, in the motion that the theme has for it. It takes clicks from its first frame,
/// and runs in real time.
class PanelMotion : public Component {
public:
    Event<> onOpened, onClosed;

    void Open();   // switches the object on
    void Close();  // switches the object off at the end
    void Switch() { isOpen ? Close() : Open(); }
    bool IsOpen() const { return isOpen; }

    /// Of the theme's `motion`: "panel", "program", "message", "prompt", "badge", "scrim", "dropdown".
    std::string motion = "panel";
    std::string openSound = "ui/panel_open", closeSound = "ui/panel_close";  // "" for none

protected:
    void WhenEnabled() override;

private:
    bool isOpen = false;

    BOOST_DESCRIBE_CLASS(PanelMotion, (Component), (onOpened, onClosed, Open, Close, Switch),
                         (motion, openSound, closeSound), ())
};

}  // namespace engine
