#pragma once

#include "engine/ui/Layout.h"

namespace ui {

/// Places the key prompts: the last one in the lower end corner, the others above it, and what finds no more room there
/// in the next column.
class PromptStack : public engine::Layout {
protected:
    engine::Vec2 Measure(const Children& children, float width) const override;
    void Arrange(const Children& children, engine::Rect area) const override;

private:
    struct Column {
        Children prompts;  // from below
        engine::Vec2 size{0};
    };
    std::vector<Column> Columns(const Children& children) const;  // from the end

    engine::Length gap;
    float height = 0;  // of a column at most

    BOOST_DESCRIBE_CLASS(PromptStack, (engine::Layout), (), (), (gap, height))
};

}  // namespace ui
