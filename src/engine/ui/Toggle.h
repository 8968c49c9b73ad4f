#pragma once

#include "engine/ui/Control.h"

namespace engine {

class ToggleGroup;

enum class ToggleLook {
    Switch,   // a knob that slides
    Segment,  // one of two or three choices side by side in a well
    Section,  // one of a list at the side, with an icon on a plate
    Tab       // one of a program's pages, in its dark bar
};
BOOST_DESCRIBE_ENUM(ToggleLook, Switch, Segment, Section, Tab)

/// Something that is on or off; in a group only one is on.
class Toggle : public Control {
public:
    Event<bool> onChange;

    bool IsOn() const { return on; }
    void SetOn(bool value);
    void SetQuietly(bool value);  // raises no event
    void SetText(Phrase value);

    void PointerClicked(const PointerEvent& e) override;
    std::string ShownText() const override { return Block().Content().Plain(); }
    Vec2 PreferredSize(float width) const override;
    void Paint(Brush& brush, Vec2 size) const override;

protected:
    void Submit() override;
    void WhenEnabled() override;

private:
    friend class ToggleGroup;
    ToggleGroup* Group() const;
    const TextBlock& Block() const;
    void PaintSwitch(Brush& brush, Vec2 size) const;
    void PaintChoice(Brush& brush, Vec2 size) const;

    bool on = false;
    ToggleLook look = ToggleLook::Switch;
    Phrase text;
    std::string icon, plate = "sky";  // the plate's lacquer, for sections
    Ref<ToggleGroup> group;           // none: the nearest one above it, if there is one
    SoftSwitch slide;
    mutable TextBlock block;

    BOOST_DESCRIBE_CLASS(Toggle, (Control), (onChange, SetOn, SetQuietly, SetText), (),
                         (on, look, text, icon, plate, group))
};

/// Keeps no more than one of its toggles on: those below it in the tree, and those that name it.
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
    /// Switches the others off.
    void SwitchedOn(Toggle& toggle, bool quietly);

    std::vector<Ref<Toggle>> named;

    BOOST_DESCRIBE_CLASS(ToggleGroup, (Component), (onChange, Choose, ChooseQuietly, mayBeEmpty), (), ())
};

}  // namespace engine
