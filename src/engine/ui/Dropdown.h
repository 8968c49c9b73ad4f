#pragma once

#include "engine/ui/Control.h"

namespace engine {

/// One choice out of a list that opens below it, or above it where there is more room.
class Dropdown : public Control {
public:
    Event<int> onChange;

    int Value() const { return value; }
    void SetValue(int index);
    void SetQuietly(int index);
    const std::vector<Phrase>& Options() const { return options; }
    /// The chosen place stays where it is, as far as there are enough options.
    void SetOptions(std::vector<Phrase> values);
    void Open();
    void Close();
    bool IsOpen() const { return list; }

    void PointerClicked(const PointerEvent& e) override;
    std::string ShownText() const override { return Block().Content().Plain(); }
    Vec2 PreferredSize(float width) const override;
    void Paint(Brush& brush, Vec2 size) const override;

protected:
    void Submit() override;
    bool Step(Int2 way) override;
    void FocusChanged(bool on) override;
    void WhenDisabled() override;

private:
    friend class DropdownRow;
    void Choose(int index);
    const TextBlock& Block() const;

    std::vector<Phrase> options;
    int value = 0;
    int marked = 0;  // the row that keys have come to while it is open
    Ref<SceneObject> list;
    mutable TextBlock block;

    BOOST_DESCRIBE_CLASS(Dropdown, (Control), (onChange, SetValue, SetQuietly, Open, Close), (), (options, value))
};

}  // namespace engine
