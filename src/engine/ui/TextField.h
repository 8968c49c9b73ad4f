#pragma once

#include "engine/ui/Control.h"

namespace engine {

/// What may be typed into a text field.
enum class TextKind { Any, Whole, Decimal, Price, Letters, Secret };  // Secret is shown as dots
BOOST_DESCRIBE_ENUM(TextKind, Any, Whole, Decimal, Price, Letters, Secret)

/// A line that the player types: with selection, clipboard and a limit.
class TextField : public Control {
public:
    Event<std::string> onChange;  // with each letter
    Event<std::string> onSubmit;  // Enter
    Event<std::string> onEnd;     // Enter, Escape, or the focus went elsewhere

    const std::string& GetText() const { return text; }
    void SetText(std::string value);
    void SetQuietly(std::string value);
    void SelectAll();

    int limit = 0;                  // letters at most; 0: any number
    bool staysAfterSubmit = false;  // in use: the next key begins a new text
    TextKind kind = TextKind::Any;
    Phrase hint;  // shown while it is empty

    void PointerPressed(const PointerEvent& e) override;
    void DragBegan(const PointerEvent& e) override;
    void Dragged(const PointerEvent& e) override;
    void DragEnded(const PointerEvent& e) override;
    bool TakesDrag() const override { return true; }
    std::string ShownText() const override;
    Vec2 PreferredSize(float width) const override;
    void Paint(Brush& brush, Vec2 size) const override;

protected:
    void Submit() override;
    void FocusChanged(bool on) override;
    void EachFrame() override;

private:
    void Insert(std::string_view typed);
    void Press(const struct Keystroke& stroke);
    bool IsNumber() const { return kind == TextKind::Whole || kind == TextKind::Decimal || kind == TextKind::Price; }
    bool Allows(const std::string& whole) const;
    using Control::Step;
    int Step(int from, int way) const;  // one letter further
    int At(Vec2 pixel) const;           // the place between letters nearest to a pixel
    float PlaceOf(int byte) const;      // of the caret, from the text's left end
    float TextStart(float width) const;
    const TextBlock& Block() const;

    std::string text;
    std::string style = "body";
    Anchor align{{0, 0.5f}, {0, 0.5f}};
    int caret = 0, other = 0;  // bytes; what lies between them is selected
    bool editing = false;
    double lastTyped = 0;     // real time: the caret stays on while typing
    double pressedSince = 0;  // by the pointer; real time
    mutable TextBlock block;

    BOOST_DESCRIBE_CLASS(TextField, (Control),
                         (onChange, onSubmit, onEnd, SetText, SetQuietly, SelectAll, limit, staysAfterSubmit, kind,
                          hint),
                         (), (text, style, align))
};

}  // namespace engine
