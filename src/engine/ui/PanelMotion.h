#pragma once

#include "engine/object/Component.h"
#include "engine/sound/SoundClip.h"

namespace engine {

/// Opens and closes what it stands on, in the motion that the theme has for it. It takes clicks from its first frame,
/// and moves in real time. Switching the object on opens it, too; switching it off closes it at once.
class PanelMotion : public Component {
public:
    Event<> onOpened, onClosed;

    void Open();   // switches the object on
    void Close();  // switches the object off at the end
    void Switch() { isOpen ? Close() : Open(); }
    bool IsOpen() const { return isOpen; }

    /// Of the theme's `motion`: panel, scrim, message, prompt, badge or dropdown.
    std::string motion = "panel";
    SoundClip openSound = "ui/panel_open", closeSound = "ui/panel_close";  // "" for none
    float delay = 0;  // seconds before it opens: list entries follow each other

protected:
    void WhenEnabled() override;
    void WhenDisabled() override;

private:
    float Value(std::initializer_list<const char*> names, float fallback) const;
    std::string Curve(std::initializer_list<const char*> names) const;
    void Show(Vec2 shift, Vec2 scale, float alpha);
    void PlayOpening();

    bool isOpen = false;

    BOOST_DESCRIBE_CLASS(PanelMotion, (Component),
                         (onOpened, onClosed, Open, Close, Switch, motion, openSound, closeSound, delay), (), ())
};

}  // namespace engine
