#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/Pointer.h"

namespace engine {

/// What the player operates: it can be switched off, hovered, pressed, and reached with keys and pads.
class Control : public Graphic, public PointerTarget {
public:
    /// Switched on itself, and so are all groups round it.
    bool IsInteractable() const;
    void SetInteractable(bool on);
    bool IsHovered() const { return hovered; }
    bool IsPressed() const { return pressed; }
    bool IsFocused() const;
    void Focus();

    Event<> onHover, onFocus, onFocusLost;

    void PointerEntered(const PointerEvent&) override;
    void PointerLeft(const PointerEvent&) override;
    void PointerPressed(const PointerEvent&) override;
    void PointerReleased(const PointerEvent&) override;

protected:
    friend class Interface;

    Control();
    /// Return, space, or the pad's first button while it has the focus.
    virtual void Submit() {}
    /// An arrow key; false moves the focus that way.
    virtual bool Step(Int2) { return false; }
    virtual void FocusChanged(bool) {}
    void WhenDisabled() override;

    /// How far a change of state has come, 0..1, for drawing it.
    struct Change {
        bool on = false;
        double since = -10;
        float from = 0;
        void Set(bool to, const char* motion);
        float Now() const;
        const char* motion = "hover";
    };
    Change hover, press;

private:
    bool interactable = true;
    bool hovered = false, pressed = false;

    BOOST_DESCRIBE_CLASS(Control, (Graphic), (SetInteractable, Focus, onHover, onFocus, onFocusLost), (),
                         (interactable))
};

enum class ButtonSize { Small, Normal, Big };
BOOST_DESCRIBE_ENUM(ButtonSize, Small, Normal, Big)

/// A lacquered button with a thick lower edge. It is as wide as its words need, unless it has a width.
///
///     "Button": { "text": "@Shop/pay", "icon": "check", "lacquer": "sun", "onClick": "/Shop/Cart:Cart.Pay" }
class Button : public Control {
public:
    Event<> onClick;

    void SetText(std::string value) { text = std::move(value); }
    void SetEntry(std::string tableAndKey) { text = Words::Entry(std::move(tableAndKey)); }
    std::string GetText() const { return text.Now(); }
    void SetIcon(std::string name) { icon = std::move(name); }
    /// One yellow button per screen says what to press: "sun". All others are "milk", or say what they do by colour.
    void SetLacquer(std::string name) { lacquer = std::move(name); }
    /// As if the player had clicked it; nothing happens while it can't be used.
    void Click();

    Button();
    ~Button() override;
    void PointerClicked(const PointerEvent& e) override;
    Vec2 PreferredSize(float width) const override;
    void Paint(Brush& brush, Vec2 size) const override;

protected:
    void Submit() override { Click(); }

private:
    Words text;
    std::string icon;  // of the theme
    std::string lacquer = "milk";
    ButtonSize size = ButtonSize::Normal;
    Anchor align;  // of icon and words; "left" for menus
    std::string sound = "ui/press";
    mutable std::unique_ptr<TextBlock> block;

    BOOST_DESCRIBE_CLASS(Button, (Control), (onClick, SetText, SetEntry, SetIcon, SetLacquer, Click), (),
                         (text, icon, lacquer, size, align, sound))
};

class ToggleGroup;

enum class ToggleLook {
    Switch,   // a knob that slides
    Segment,  // one of two or three choices side by side in a well
    Section,  // one of a list at the side, with an icon on a plate
    Tab       // one of a program's pages, in its bar
};
BOOST_DESCRIBE_ENUM(ToggleLook, Switch, Segment, Section, Tab)

/// Something that is on or off; in a group only one is on.
class Toggle : public Control {
public:
    Event<bool> onChange;

    bool IsOn() const { return on; }
    void SetOn(bool value);
    void SetQuietly(bool value);  // raises no event
    void SetText(std::string value) { text = std::move(value); }

    Toggle();
    ~Toggle() override;
    void PointerClicked(const PointerEvent& e) override;
    Vec2 PreferredSize(float width) const override;
    void Paint(Brush& brush, Vec2 size) const override;

protected:
    void Submit() override;

private:
    friend class ToggleGroup;
    void Show(bool value);

    bool on = false;
    ToggleLook look = ToggleLook::Switch;
    Words text;
    std::string icon, plate = "sky";  // the plate's lacquer, for sections
    Ref<ToggleGroup> group;           // none: the one on a parent, if there is one
    Change slide;
    mutable std::unique_ptr<TextBlock> block;

    BOOST_DESCRIBE_CLASS(Toggle, (Control), (onChange, SetOn, SetQuietly, SetText), (),
                         (on, look, text, icon, plate, group))
};

/// Keeps one toggle at most of those below it on.
class ToggleGroup : public Component {
public:
    Event<int> onChange;  // the one that was switched on, counted in the order of the tree

    bool mayBeEmpty = false;  // the chosen one can be switched off again

    Toggle* Chosen() const;
    int ChosenIndex() const;  // -1: none
    void Choose(int index);
    void ChooseQuietly(int index);

private:
    friend class Toggle;
    std::vector<Toggle*> Members() const;
    void Changed(Toggle& toggle, bool quietly);

    BOOST_DESCRIBE_CLASS(ToggleGroup, (Component), (onChange, Choose, ChooseQuietly), (mayBeEmpty), ())
};

/// A number between two ends.
class Slider : public Control {
public:
    Event<float> onChange;

    float Value() const { return value; }
    void SetValue(float v);
    void SetQuietly(float v);
    void SetRange(float from, float to);

    float least = 0, most = 1;
    bool whole = false;       // whole numbers only
    bool showsValue = false;  // beside it
    std::string unit;         // behind the shown value: "%"

    Slider();
    ~Slider() override;
    void PointerPressed(const PointerEvent& e) override;
    void Dragged(const PointerEvent& e) override;
    bool TakesDrag() const override { return true; }
    Vec2 PreferredSize(float width) const override;
    void Paint(Brush& brush, Vec2 size) const override;

protected:
    bool Step(Int2 way) override;

private:
    void Follow(Vec2 pixel);
    float Track(float width) const;  // its length

    float value = 0;
    mutable std::unique_ptr<TextBlock> block;

    BOOST_DESCRIBE_CLASS(Slider, (Control), (onChange, SetValue, SetQuietly), (least, most, whole, showsValue, unit),
                         (value))
};

/// One choice out of a list that opens below it, or above where there is more room.
class Dropdown : public Control {
public:
    Event<int> onChange;

    int Value() const { return value; }
    void SetValue(int index);
    void SetQuietly(int index);
    const std::vector<Words>& Options() const { return options; }
    /// Keeps the chosen place where it still exists.
    void SetOptions(std::vector<Words> values);
    void Open();
    void Close();
    bool IsOpen() const { return list; }

    Dropdown();
    ~Dropdown() override;
    void PointerClicked(const PointerEvent& e) override;
    Vec2 PreferredSize(float width) const override;
    void Paint(Brush& brush, Vec2 size) const override;

protected:
    void Submit() override;
    bool Step(Int2 way) override;
    void WhenDisabled() override;

private:
    std::vector<Words> options;
    int value = 0;
    Ref<SceneObject> list;
    mutable std::unique_ptr<TextBlock> block;

    BOOST_DESCRIBE_CLASS(Dropdown, (Control), (onChange, SetValue, SetQuietly, Open, Close), (), (options, value))
};

/// What may be typed into a text field.
enum class TextKind { Any, Whole, Decimal, Letters, Secret };  // Secret is shown as dots
BOOST_DESCRIBE_ENUM(TextKind, Any, Whole, Decimal, Letters, Secret)

/// A line that the player types: with selection, clipboard and a limit.
class TextField : public Control {
public:
    Event<std::string> onChange;  // with each letter
    Event<std::string> onSubmit;  // Return
    Event<std::string> onEnd;     // Return, Escape, or a click elsewhere

    const std::string& GetText() const { return text; }
    void SetText(std::string value);
    void SetQuietly(std::string value);
    void SelectAll();

    int limit = 0;  // letters at most; 0: any number
    TextKind kind = TextKind::Any;
    Words hint;  // shown while it is empty

    TextField();
    ~TextField() override;
    void PointerPressed(const PointerEvent& e) override;
    void Dragged(const PointerEvent& e) override;
    bool TakesDrag() const override { return true; }
    Vec2 PreferredSize(float width) const override;
    void Paint(Brush& brush, Vec2 size) const override;

protected:
    friend class Interface;
    void Submit() override;
    bool Step(Int2 way) override;
    void FocusChanged(bool on) override;

private:
    std::string text;
    std::string style = "body";
    Anchor align{{0, 0.5f}, {0, 0.5f}};
    int caret = 0, other = 0;  // bytes; what lies between them is selected
    mutable std::unique_ptr<TextBlock> block;

    BOOST_DESCRIBE_CLASS(TextField, (Control), (onChange, onSubmit, onEnd, SetText, SetQuietly, SelectAll),
                         (limit, kind, hint), (text, style, align))
};

/// A colour by hue, strength and brightness.
class ColorPicker : public Control {
public:
    Event<Color> onChange;

    Color Value() const;
    void SetValue(Color color);
    void SetQuietly(Color color);

    void PointerPressed(const PointerEvent& e) override;
    void Dragged(const PointerEvent& e) override;
    bool TakesDrag() const override { return true; }
    Vec2 PreferredSize(float width) const override;
    void Paint(Brush& brush, Vec2 size) const override;

protected:
    bool Step(Int2 way) override;

private:
    Vec3 hsv{0, 1, 1};
    bool onHue = false;  // the hand is on the strip of hues

    BOOST_DESCRIBE_CLASS(ColorPicker, (Control), (onChange, SetValue, SetQuietly), (), ())
};

}  // namespace engine
