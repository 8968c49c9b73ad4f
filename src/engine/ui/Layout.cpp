/*
 * Measures and places the children of an element in a row, a column or a grid. PreferredSize and
 * Place deal with the padding and leave the rest to Measure and Arrange of the derived class. Row
 * and Column collect the lengths that the children want, let Share fit them to the room and put
 * each child in its place, while Grid goes by its cells alone. Nothing is kept between measuring
 * and arranging, so both have to reckon alike.
 */
#include "engine/ui/Layout.h"

#include "engine/data/describe.h"

#include <algorithm>
#include <numeric>

namespace engine {

REGISTER_COMPONENT(Row, -900)
REGISTER_COMPONENT(Column, -900)
REGISTER_COMPONENT(Grid, -900)

Layout::Children Layout::ChildrenOf(const Element& element) {
    Children children;
    for (const Element* child : element.below)
        if (!child->ownPlace) children.push_back(child);
    return children;
}

// A width below 0 means open and is passed on as it is. Any other stops at 0: a width of 10 with
// 16 of padding would otherwise become -6 and count as open.
Vec2 Layout::PreferredSize(const Element& element, float width) const {
    const Vec2 around(padding.left + padding.right, padding.top + padding.bottom);
    return Measure(ChildrenOf(element), width < 0 ? width : std::max(width - around.x, 0.0f)) + around;
}

// Needs the element's laidSize to be set. Children with a place of their own get the whole size,
// padding included.
void Layout::Place(const Element& element) const {
    const Vec2 size = element.laidSize;
    Arrange(ChildrenOf(element), {padding.left, padding.bottom, std::max(size.x - padding.left - padding.right, 0.0f),
                                  std::max(size.y - padding.top - padding.bottom, 0.0f)});
    for (const Element* child : element.below)
        if (child->ownPlace) child->PlaceWithin(size);
}

// With 60 left and lengths of 100, 20 and 30 that grow alike, each part is 70. The 100 is longer
// and drops out, then the other two share 60 + 50 and get 55 each. As `left` is above 0, at least
// one child always remains; the 0.01 keeps rounding from dropping one that fits exactly.
void Layout::Grow(const Children& children, std::vector<float>& lengths, float left) {
    std::vector<std::size_t> growing;
    for (std::size_t i = 0; i < children.size(); ++i)
        if (children[i]->grow > 0) growing.push_back(i);
    // What is longer than its part of the whole keeps its length, and the others share what remains.
    for (bool settled = false; !settled && !growing.empty();) {
        float room = left, shares = 0;
        for (const std::size_t i : growing) room += lengths[i], shares += children[i]->grow;
        const auto part = [&](std::size_t i) { return room * children[i]->grow / shares; };
        settled = std::erase_if(growing, [&](std::size_t i) { return lengths[i] > part(i) + 0.01f; }) == 0;
        if (settled)
            for (const std::size_t i : growing) lengths[i] = part(i);
    }
}

// A lack of room is split by length: 30 too much on 100 and 50 leaves 80 and 40. Children that
// don't grow are cut only if those that do have no length at all.
void Layout::Share(const Children& children, std::vector<float>& lengths, float room, float gap,
                   bool (*mayShrink)(const Element&)) {
    const float used = std::accumulate(lengths.begin(), lengths.end(), 0.0f) +
                       gap * static_cast<float>(std::max<std::size_t>(children.size(), 1) - 1);
    const float left = room - used;
    if (left == 0 || children.empty()) return;
    if (left > 0) return Grow(children, lengths, left);
    const auto share = [&](auto weight) {
        float all = 0;
        for (std::size_t i = 0; i < children.size(); ++i) all += weight(i);
        if (all <= 0) return false;
        for (std::size_t i = 0; i < children.size(); ++i)
            lengths[i] = std::max(lengths[i] + left * weight(i) / all, 0.0f);
        return true;
    };
    if (!share([&](std::size_t i) { return children[i]->grow > 0 ? lengths[i] : 0.0f; }))
        share([&](std::size_t i) { return mayShrink(*children[i]) ? lengths[i] : 0.0f; });
}

std::vector<float> Row::Widths(const Children& children, float width) const {
    std::vector<float> widths;
    for (const Element* child : children) widths.push_back(WantedSize(*child, -1).x);
    if (width >= 0) Share(children, widths, width, gap, [](const Element& child) { return OwnSize(child).x < 0; });
    return widths;
}

// The width is what the children want uncut, but the height comes from the widths they would
// really get, since a narrower text may wrap into more lines.
Vec2 Row::Measure(const Children& children, float width) const {
    float natural = gap * static_cast<float>(std::max<std::size_t>(children.size(), 1) - 1), height = 0;
    for (const Element* child : children) natural += WantedSize(*child, -1).x;
    const std::vector<float> widths = Widths(children, width);
    for (std::size_t i = 0; i < children.size(); ++i) height = std::max(height, HeightFor(*children[i], widths[i]));
    return {natural, height};
}

void Row::Arrange(const Children& children, Rect area) const {
    const std::vector<float> widths = Widths(children, area.width);
    const float used = std::accumulate(widths.begin(), widths.end(), 0.0f) +
                       gap * static_cast<float>(std::max<std::size_t>(children.size(), 1) - 1);
    // The alignment is the part of the spare room that goes in front: 300 wide with 200 used and
    // 0.5 starts 50 in.
    float x = area.x + (area.width - used) * align.min.x;
    for (std::size_t i = 0; i < children.size(); ++i) {
        const Element& child = *children[i];
        const float height = fill && OwnSize(child).y < 0 ? area.height : HeightFor(child, widths[i]);
        Put(child, {x, area.y + (area.height - height) * align.min.y, widths[i], height});
        x += widths[i] + gap;
    }
}

Vec2 Column::Measure(const Children& children, float width) const {
    Vec2 size(0, gap * static_cast<float>(std::max<std::size_t>(children.size(), 1) - 1));
    for (const Element* child : children) {
        const Vec2 wanted = WantedSize(*child, width);
        size = {std::max(size.x, wanted.x), size.y + wanted.y};
    }
    return size;
}

void Column::Arrange(const Children& children, Rect area) const {
    std::vector<float> widths, heights;
    // Widths come first, because a child's height may depend on its width.
    for (const Element* child : children) {
        widths.push_back(fill && OwnSize(*child).x < 0 ? area.width : WantedSize(*child, area.width).x);
        heights.push_back(HeightFor(*child, widths.back()));
    }
    // None may be cut here but those that grow; the others keep their height even if they run over
    // the area.
    Share(children, heights, area.height, gap, [](const Element&) { return false; });
    const float used = std::accumulate(heights.begin(), heights.end(), 0.0f) +
                       gap * static_cast<float>(std::max<std::size_t>(children.size(), 1) - 1);
    // y points up, so this walks down from the upper edge: in a height of 100 with 60 used, an
    // alignment of 1 starts at 100 and 0.5 at 80.
    float top = area.y + area.height - (area.height - used) * (1 - align.min.y);
    for (std::size_t i = 0; i < children.size(); ++i) {
        top -= heights[i];
        Put(*children[i], {area.x + (area.width - widths[i]) * align.min.x, top, widths[i], heights[i]});
        top -= gap;
    }
}

int Grid::ColumnsIn(float width, int count) const {
    if (columns > 0) return columns;
    if (width < 0 || cell.x <= 0) return std::max(count, 1);
    // One more gap makes all columns equally wide: 320 with cells of 100 and gaps of 10 gives
    // 330.5 / 110, so 3. The 0.5 forgives rounding. The result is at least 1, as the callers
    // divide by it.
    return std::max(1, static_cast<int>((width + gap.x + 0.5f) / (cell.x + gap.x)));
}

Vec2 Grid::Measure(const Children& children, float width) const {
    const int count = static_cast<int>(children.size()), across = ColumnsIn(width, count);
    // Rounds up: 7 children in 3 columns take (7 + 2) / 3 = 3 lines.
    const int used = std::min(across, count), lines = (count + across - 1) / across;
    if (count == 0) return Vec2(0);
    return Vec2(used, lines) * (cell + gap) - gap;
}

void Grid::Arrange(const Children& children, Rect area) const {
    const int count = static_cast<int>(children.size()), across = ColumnsIn(area.width, count);
    Vec2 one = cell;
    // The reverse of counting columns: 320 with 3 columns and gaps of 10 gives 330 / 3 - 10 = 100.
    if (cell.x <= 0) one.x = (area.width + gap.x) / static_cast<float>(across) - gap.x;
    const float used = static_cast<float>(std::min(across, count)) * (one.x + gap.x) - gap.x;
    const float left = area.x + (area.width - used) * align.min.x, top = area.y + area.height;
    for (int i = 0; i < count; ++i) {
        const float x = left + static_cast<float>(i % across) * (one.x + gap.x);
        const float y = top - static_cast<float>(i / across) * (one.y + gap.y) - one.y;
        Put(*children[static_cast<std::size_t>(i)], {x, y, one.x, one.y});
    }
}

}  // namespace engine
