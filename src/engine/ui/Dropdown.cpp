/*
 * Shows the chosen option and, while open, a list built anew as a tree of objects below its own: a
 * canvas with a card, a scrolling window in it, and a column of rows. The focus stays with the
 * dropdown, which moves the mark by keys, while rows report the pointer to it. Choosing closes the
 * list and then sets the value. Losing the focus, being disabled or getting new options closes it
 * as well.
 */
#include "engine/ui/Dropdown.h"

#include "engine/data/describe.h"
#include "engine/input/Input.h"
#include "engine/object/World.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Brush.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Layout.h"
#include "engine/ui/PanelMotion.h"
#include "engine/ui/Scroll.h"
#include "engine/ui/Stage.h"
#include "engine/ui/Surface.h"

#include <algorithm>

namespace engine {

/// One line of an open list.
class DropdownRow final : public Control {
public:
    // Set before the row is made active; the row's methods use it unchecked.
    Ref<Dropdown> owner;
    int index = 0;

    void PointerPressed(const PointerEvent&) override {}  // the focus stays with the dropdown
    void PointerClicked(const PointerEvent& e) override {
        // Choose() closes the list and destroys it, this row included, so nothing of the row may
        // be used afterwards.
        if (e.button == 0) owner->Choose(index);
    }
    void PointerEntered(const PointerEvent& e) override {
        Control::PointerEntered(e);
        // Pointer and keys share one mark, so arrow keys go on from the row last pointed at.
        owner->marked = index;
    }
    std::string ShownText() const override { return Block().Content().Plain(); }
    Vec2 PreferredSize(float) const override { return {Block().Fit(-1).size.x + 60, Theme::Number("dropdown.row")}; }
    void Paint(Brush& brush, Vec2 size) const override {
        if (owner->marked == index)
            brush.Box({0, 0, size.x, size.y}, 10, Theme::GetColor(Theme::Word("dropdown.rowHover")));
        Block().Paint(brush, {12, 0, size.x - 50, size.y}, {{0, 0.5f}, {0, 0.5f}}, Theme::GetColor("ink"));
        const float mark = 22;
        if (owner->Value() == index)
            brush.Icon("check", {brush.IsMirrored() ? 12 : size.x - mark - 12, (size.y - mark) / 2, mark, mark},
                       Theme::GetColor("leaf"));
    }

private:
    const TextBlock& Block() const {
        const Theme::Type& type = Theme::GetType("body");
        block.Set(owner->Options()[static_cast<std::size_t>(index)].Now(), {.size = type.size, .line = type.line});
        return block;
    }
    mutable TextBlock block;

    BOOST_DESCRIBE_CLASS(DropdownRow, (Control), (), (), ())
};

REGISTER_COMPONENT(Dropdown, -900)
REGISTER_COMPONENT(DropdownRow, -900)

void Dropdown::SetQuietly(int index) {
    // An empty list is handled apart, because clamp must not be given an upper end of -1.
    value = options.empty() ? 0 : std::clamp(index, 0, static_cast<int>(options.size()) - 1);
    Stage::Touch();
}

void Dropdown::SetValue(int index) {
    const int before = value;
    SetQuietly(index);
    if (value != before) onChange.Raise(value);
}

void Dropdown::SetOptions(std::vector<Phrase> values) {
    // Rows look up their words by index in `options`, so they have to be gone before it is
    // replaced.
    Close();
    options = std::move(values);
    // Brings the index back into range without raising onChange: 4 becomes 2 when three options
    // are left.
    SetQuietly(value);
}

void Dropdown::Choose(int index) {
    Sound::Play("ui/press");
    // Closed before the value changes, so listeners to onChange already find it shut and may set
    // new options.
    Close();
    SetValue(index);
}

void Dropdown::Open() {
    if (list || options.empty() || !IsInteractable()) return;
    marked = value;
    const Element& element = Need<Element>();
    const Canvas* canvas = element.GetCanvas();
    if (!canvas) return;
    const float gap = Theme::Number("dropdown.listGap") * 2, inset = Theme::Number("space.tight");
    const float wanted = Theme::Number("dropdown.row") * static_cast<float>(options.size()) + 2 * inset;
    const float unit = canvas->PixelsPerUnit(), low = element.ToScreen(Vec2(0)).y / unit;
    // Room in canvas units on either side of the element.
    const float below = low - gap, above = canvas->Size().y - low - element.Size().y - gap;
    // Down is preferred when the list fits there or has at least as much room as above. With 190
    // below, 460 above and 240 wanted it opens upwards; with 300 below it would open downwards.
    const bool opensDown = below >= wanted || below >= above;

    // Inactive until all parts are in place, so that nothing of it starts half built.
    SceneObject& made = World::Get().CreateInactive("List", &GetTransform());
    list = &made;
    // A canvas of its own with a high order lifts the list over what else lies on the sheet.
    made.AddComponent<Canvas>().order = 10000;
    Element& place = made.AddComponent<Element>();
    // Spans the dropdown's width at its lower or upper edge; the pivot puts the list's near edge
    // there, so that it grows away from the dropdown.
    place.SetAnchor(opensDown ? Anchor{{0, 0}, {1, 0}} : Anchor{{0, 1}, {1, 1}});
    place.SetPivot({0.5f, opensDown ? 1 : 0});
    place.SetPosition({0, opensDown ? -gap : gap});
    // No higher than its rows need, and otherwise cut to the room, but not below 100: with 240
    // wanted and room for 60 it becomes 100, and the rest is reached by scrolling.
    place.SetHeight(std::min(wanted, std::max(opensDown ? below : above, 100.0f)));
    Surface& surface = made.AddComponent<Surface>();
    surface.kind = SurfaceKind::Card;
    surface.border = Theme::Number("dropdown.border");
    surface.radius = Theme::Number("dropdown.radius");
    surface.shadow = "popup";
    PanelMotion& motion = made.AddComponent<PanelMotion>();
    motion.motion = "dropdown";
    motion.openSound = motion.closeSound = "";

    SceneObject& window = World::Get().CreateObject("Window", &made.GetTransform());
    Element& inside = window.AddComponent<Element>();
    inside.SetAnchor({{0, 0}, {1, 1}});
    inside.SetMargin({inset, inset, inset, inset});
    window.AddComponent<Scroll>();
    SceneObject& rows = World::Get().CreateObject("Rows", &window.GetTransform());
    rows.AddComponent<Element>();
    rows.AddComponent<Column>();
    for (int i = 0; i < static_cast<int>(options.size()); ++i) {
        // Each row waits until it knows its owner and index.
        SceneObject& row = World::Get().CreateInactive("Option " + std::to_string(i), &rows.GetTransform());
        row.AddComponent<Element>();
        DropdownRow& component = row.AddComponent<DropdownRow>();
        component.owner = this;
        component.index = i;
        row.SetActive(true);
    }
    made.SetActive(true);
    // Enter and the arrow keys have to arrive here; the loss of this focus is also what closes the
    // list.
    Focus();
    Input::TakeEscape(this, [this] { Close(); });
}

void Dropdown::Close() {
    // Several ways of closing can follow one another, so a second call must do nothing.
    if (!list) return;
    World::Get().DestroyNow(list);
    list = nullptr;
    Input::LeaveEscape(this);
}

void Dropdown::FocusChanged(bool on) {
    if (!on) Close();
}

void Dropdown::WhenDisabled() {
    // Closes first; if the base class then gives up the focus, the Close() that may follow finds
    // no list.
    Close();
    Control::WhenDisabled();
}

void Dropdown::PointerClicked(const PointerEvent& e) {
    if (e.button == 0) Submit();
}

void Dropdown::Submit() {
    if (!IsInteractable()) return;
    Sound::Play("ui/press");
    if (!list) Open();
    else if (Input::WentDown(Key::Enter) || Input::WentDown(Key::Space)) Choose(marked);
    else Close();
}

bool Dropdown::Step(Int2 way) {
    // While closed, arrows are left to move the focus; while open, sideways ones are swallowed so
    // that the focus doesn't leave and close the list.
    if (!list || way.y == 0) return list;
    // Rows count against way.y: a step of 1 goes from row 2 to row 1. It stops at both ends.
    marked = std::clamp(marked - way.y, 0, static_cast<int>(options.size()) - 1);
    if (Scroll* scroll = list->GetComponentInChildren<Scroll>())
        for (const DropdownRow* row : list->GetComponentsInChildren<DropdownRow>())
            if (row->index == marked) scroll->Show(row->Need<Element>());
    return true;
}

const TextBlock& Dropdown::Block() const {
    const Theme::Type& type = Theme::GetType("body");
    const auto index = static_cast<std::size_t>(value);
    // Checks the index first: without options `value` is 0, which is not below a size of 0.
    block.Set(index < options.size() ? options[index].Now() : "", {.size = type.size, .line = type.line, .lines = 1});
    return block;
}

Vec2 Dropdown::PreferredSize(float width) const { return {width >= 0 ? width : 340, Theme::Number("dropdown.height")}; }

void Dropdown::Paint(Brush& brush, Vec2 size) const {
    const float radius = Theme::Number("dropdown.radius"), alpha = GetColor().a;
    const Rect area{0, 0, size.x, size.y};
    const bool usable = IsInteractable();
    brush.Box(area, radius, Theme::GetColor(usable ? "card" : "disabled").WithAlpha(alpha),
              Theme::Number(list ? "dropdown.borderOpen" : "dropdown.border"),
              Theme::GetColor(list ? "focus" : "line").WithAlpha(alpha));
    // An open dropdown shows its state by the border in the focus colour instead of the ring.
    if (!list) PaintFocus(brush, area, radius);
    const Color ink = Theme::GetColor(usable ? "ink" : "disabledText").WithAlpha(alpha);
    const float sign = 26, inset = 16;
    const bool mirrored = brush.IsMirrored();
    // At a width of 340 the words get 266 units: from 16, with the arrow at 298, or mirrored from
    // 58, with the arrow at 16.
    Block().Paint(brush, {mirrored ? sign + 2 * inset : inset, 0, size.x - sign - 3 * inset, size.y},
                  {{0, 0.5f}, {0, 0.5f}}, ink);
    const Rect arrow{mirrored ? inset : size.x - inset - sign, (size.y - sign) / 2, sign, sign};
    brush.Icon("down", arrow, Theme::GetColor("inkSoft").WithAlpha(alpha), list);
}

}  // namespace engine
