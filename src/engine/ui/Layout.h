#pragma once

#include "engine/ui/Element.h"

namespace engine {

/// Places the elements right below it, in their order and without those that are switched off:
///
///     "Column": { "padding": "panel", "gap": "gap", "align": "center" }
///
/// Each child gets its own size, or what its content wants; room that is left over goes to those that grow.
class Layout : public Component {
public:
    Margin padding;
    /// Where the children lie when there is room to spare; along a row or column and across it.
    Anchor align{{0, 1}, {0, 1}};

    virtual Vec2 PreferredSize(float width) const = 0;  // width: what there is, or below 0 when that is open
    virtual void Place(Vec2 size) const = 0;

protected:
    void WhenEnabled() override;
    void WhenDisabled() override;

    BOOST_DESCRIBE_CLASS(Layout, (Component), (), (padding, align), ())
};

/// Side by side, from the side on which the language begins to read.
class Row : public Layout {
public:
    Length gap;
    bool fill = false;  // children get the row's whole height

    Vec2 PreferredSize(float width) const override;
    void Place(Vec2 size) const override;

    BOOST_DESCRIBE_CLASS(Row, (Layout), (gap, fill), (), ())
};

/// One below the other.
class Column : public Layout {
public:
    Length gap;
    bool fill = true;  // children get the column's whole width

    Vec2 PreferredSize(float width) const override;
    void Place(Vec2 size) const override;

    BOOST_DESCRIBE_CLASS(Column, (Layout), (gap, fill), (), ())
};

/// Cells of one size, row by row.
class Grid : public Layout {
public:
    Vec2 cell{100, 100};
    Vec2 gap{0};
    int columns = 0;  // 0: as many as fit

    Vec2 PreferredSize(float width) const override;
    void Place(Vec2 size) const override;

private:
    int ColumnsIn(float width) const;

    BOOST_DESCRIBE_CLASS(Grid, (Layout), (cell, gap, columns), (), ())
};

}  // namespace engine
