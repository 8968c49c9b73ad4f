#pragma once

#include "engine/sound/SoundClip.h"
#include "engine/ui/Control.h"

namespace engine {

enum class ButtonSize { Small, Normal, Big, Tile };  // Tile: a program on the desktop
BOOST_DESCRIBE_ENUM(ButtonSize, Small, Normal, Big, Tile)

/// A lacquered button with a thick lower edge, which hangs below its element. It is as large as its words need, unless
/// it has a size of its own.
///
///     "Button": { "text": "@Shop/pay", "icon": "check", "lacquer": "sun", "onClick": "/Shop/Cart:Cart.Pay" }
class Button : public Control {
public:
    Event<> onClick;

    void SetText(Phrase value);
    void SetEntry(std::string tableAndKey);
    std::string GetText() const { return text.Now(); }
    void SetIcon(std::string name);
    /// One yellow button per screen says what to press: "sun". All others are "milk", or say what they do by colour.
    void SetLacquer(std::string name) { lacquer = std::move(name); }
    /// As if the player had clicked it; nothing happens while it can't be used.
    void Click();

    void PointerClicked(const PointerEvent& e) override;
    std::string ShownText() const override { return Block().Content().Plain(); }
    Vec2 PreferredSize(float width) const override;
    void Paint(Brush& brush, Vec2 size) const override;

protected:
    void Submit() override { Click(); }

private:
    const TextBlock& Block() const;
    float Measure(const char* name) const;  // of the theme, for this size of button

    Phrase text;
    std::string icon;  // of the theme
    std::string lacquer = "milk";
    ButtonSize size = ButtonSize::Normal;
    Anchor align;  // of icon and words; "left" for menus
    SoundClip sound = "ui/press";
    mutable TextBlock block;

    BOOST_DESCRIBE_CLASS(Button, (Control), (onClick, SetText, SetEntry, SetIcon, SetLacquer, Click), (),
                         (text, icon, lacquer, size, align, sound))
};

}  // namespace engine
