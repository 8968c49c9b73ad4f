#include "ui/PromptStack.h"

#include "engine/data/describe.h"

#include <algorithm>

namespace ui {

using engine::Vec2;

REGISTER_COMPONENT(PromptStack)

std::vector<PromptStack::Column> PromptStack::Columns(const Children& children) const {
    std::vector<Column> columns;
    for (auto prompt = children.rbegin(); prompt != children.rend(); ++prompt) {
        const Vec2 wanted = WantedSize(**prompt, -1);
        if (columns.empty() || columns.back().size.y + gap + wanted.y > height) columns.emplace_back();
        Column& column = columns.back();
        column.size = {std::max(column.size.x, wanted.x),
                       column.size.y + (column.prompts.empty() ? 0 : float(gap)) + wanted.y};
        column.prompts.push_back(*prompt);
    }
    return columns;
}

Vec2 PromptStack::Measure(const Children& children, float) const {
    Vec2 size(0);
    for (const Column& column : Columns(children))
        size = {size.x + (size.x > 0 ? float(gap) : 0) + column.size.x, std::max(size.y, column.size.y)};
    return size;
}

void PromptStack::Arrange(const Children& children, engine::Rect area) const {
    float right = area.x + area.width;
    for (const Column& column : Columns(children)) {
        float bottom = area.y;
        for (const engine::Element* prompt : column.prompts) {
            const Vec2 size = WantedSize(*prompt, -1);
            Put(*prompt, {right - size.x, bottom, size.x, size.y});
            bottom += size.y + gap;
        }
        right -= column.size.x + gap;
    }
}

}  // namespace ui
