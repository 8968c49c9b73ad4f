#pragma once

#include "engine/ui/Element.h"

namespace engine {

/// Places the elements right below it, in their order and without those that are switched off:
///
///     "Column": { "padding": "panel", "gap": "gap", "align": "center" }
///
/// Each child gets its own size, or what its content wants. Those that grow share the rest of the room so that they end
/// up equally long, as far as none has to shrink for it; where room is short, they give way first.
class Layout : public Component {
public:
    Margin padding;
    Anchor align{{0, 1}, {0, 1}};  // where the children lie when there is room to spare

    /// Of all children with the padding. `width` is what there is, or below 0 when that is open.
    Vec2 PreferredSize(const Element& element, float width) const;
    void Place(const Element& element) const;

protected:
    using Children = std::vector<const Element*>;
    // The same within the padding.
    virtual Vec2 Measure(const Children& children, float width) const = 0;
    virtual void Arrange(const Children& children, Rect area) const = 0;

    static Vec2 WantedSize(const Element& child, float room) { return child.WantedSize(room); }
    static float HeightFor(const Element& child, float width) { return child.HeightFor(width); }
    static Vec2 OwnSize(const Element& child) { return child.size; }
    static void Put(const Element& child, Rect area) { child.Place({area.x, area.y}, {area.width, area.height}); }
    /// Brings `lengths` to `room` with the gaps between them: those that grow first, else those that may be cut.
    static void Share(const Children& children, std::vector<float>& lengths, float room, float gap,
                      bool (*mayShrink)(const Element&));

private:
    static Children ChildrenOf(const Element& element);
    static void Grow(const Children& children, std::vector<float>& lengths, float left);

    BOOST_DESCRIBE_CLASS(Layout, (Component), (padding, align), (), ())
};

/// Side by side, from the side on which the language begins to read.
class Row : public Layout {
public:
    Length gap;
    bool fill = false;  // children without a height of their own get the whole one

    Row() { align = {{0, 0.5f}, {0, 0.5f}}; }

protected:
    Vec2 Measure(const Children& children, float width) const override;
    void Arrange(const Children& children, Rect area) const override;

private:
    /// Of each child, in a row of this width; below 0: as wide as they want.
    std::vector<float> Widths(const Children& children, float width) const;

    BOOST_DESCRIBE_CLASS(Row, (Layout), (gap, fill), (), ())
};

/// One below the other.
class Column : public Layout {
public:
    Length gap;
    bool fill = true;  // children without a width of their own get the whole one

protected:
    Vec2 Measure(const Children& children, float width) const override;
    void Arrange(const Children& children, Rect area) const override;

    BOOST_DESCRIBE_CLASS(Column, (Layout), (gap, fill), (), ())
};

/// Cells of one size, line by line.
class Grid : public Layout {
public:
    Vec2 cell{100, 100};  // a width of 0 shares out the whole width
    Vec2 gap{0};
    int columns = 0;  // 0: as many as fit

protected:
    Vec2 Measure(const Children& children, float width) const override;
    void Arrange(const Children& children, Rect area) const override;

private:
    int ColumnsIn(float width, int count) const;

    BOOST_DESCRIBE_CLASS(Grid, (Layout), (cell, gap, columns), (), ())
};

}  // namespace engine
