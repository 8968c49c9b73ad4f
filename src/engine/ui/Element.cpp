#include "engine/ui/Element.h"

#include "engine/base/log.h"
#include "engine/data/describe.h"
#include "engine/object/Transform.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Stage.h"

#include <nlohmann/json.hpp>

#include <algorithm>
#include <sstream>

namespace engine {

REGISTER_COMPONENT(Element, -1000)

void ReadData(const Json& value, Anchor& out, DataReader& reader) {
    if (value.is_array()) {
        std::vector<float> numbers;
        ReadData(value, numbers, reader);
        if (numbers.size() == 2) out = {{numbers[0], numbers[1]}, {numbers[0], numbers[1]}};
        else if (numbers.size() == 4) out = {{numbers[0], numbers[1]}, {numbers[2], numbers[3]}};
        else reader.Problem("expected two or four numbers");
        return;
    }
    if (!value.is_string()) return reader.Problem("expected words such as \"top left\"");
    Anchor anchor;
    std::istringstream words(value.get<std::string>());
    for (std::string word; words >> word;) {
        const auto set = [&](int axis, float from, float to) {
            anchor.min[axis] = from;
            anchor.max[axis] = to;
        };
        if (word == "left") set(0, 0, 0);
        else if (word == "right") set(0, 1, 1);
        else if (word == "wide") set(0, 0, 1);
        else if (word == "top") set(1, 1, 1);
        else if (word == "bottom") set(1, 0, 0);
        else if (word == "tall") set(1, 0, 1);
        else if (word == "all") anchor = {{0, 0}, {1, 1}};
        else if (word != "center")
            return reader.Problem("expected left, center, right or wide, and top, center, bottom or tall; or all");
    }
    out = anchor;
}

void Element::WhenEnabled() { Stage::Touch(); }
void Element::WhenDisabled() { Stage::Touch(); }

void Element::SetPosition(Vec2 value) {
    if (position == value) return;  // lists say it in every frame
    position = value;
    Stage::Touch();
}
void Element::SetSize(Vec2 value) {
    if (size == value) return;
    size = value;
    Stage::Touch();
}
void Element::SetAnchor(Anchor value) {
    anchor = value;
    Stage::Touch();
}
void Element::SetPivot(Vec2 value) {
    pivot = value;
    Stage::Touch();
}
void Element::SetMargin(Margin value) {
    margin = value;
    Stage::Touch();
}

Vec2 Element::Size() const {
    Stage::Refresh();
    return laidSize;
}

Vec2 Element::PreferredSize(float width) const {
    Stage::Refresh();
    return ContentSize(width);
}

Vec2 Element::ContentSize(float room) const {
    Vec2 content = layout ? layout->PreferredSize(*this, room) : Vec2(0);
    for (const Graphic* graphic : graphics) content = glm::max(content, graphic->PreferredSize(room));
    return content;
}

Vec2 Element::WantedSize(float room) const {
    if (size.x >= 0) room = size.x;
    else if (maxWidth > 0) room = room < 0 ? maxWidth : std::min(room, maxWidth);
    for (const Measured& m : measured)
        if (m.pass == Stage::Pass() && m.room == room) return m.size;
    Vec2 wanted = size;
    if (size.x < 0 || size.y < 0) {
        const Vec2 content = ContentSize(room);
        if (size.x < 0) wanted.x = room >= 0 ? std::min(content.x, room) : content.x;
        if (size.y < 0) wanted.y = content.y;
    }
    measured[1] = measured[0];
    measured[0] = {Stage::Pass(), room, wanted};
    return wanted;
}

float Element::HeightFor(float width) const {
    if (size.y >= 0) return size.y;
    const bool hasGrown = size.x >= 0 && size.x != width;  // or shrunk, in a row
    return hasGrown ? ContentSize(width).y : WantedSize(width).y;
}

void Element::PlaceWithin(Vec2 parentSize) const {
    const Vec2 from = anchor.min * parentSize, to = anchor.max * parentSize;
    const Vec2 low(margin.left, margin.bottom), high(margin.right, margin.top);
    const bool wide = anchor.max.x > anchor.min.x, tall = anchor.max.y > anchor.min.y;
    Vec2 extent(wide ? to.x - from.x - low.x - high.x : WantedSize(parentSize.x).x, 0);
    extent.y = tall ? to.y - from.y - low.y - high.y : HeightFor(extent.x);
    extent = glm::max(extent, Vec2(0));
    Vec2 corner = position + from;
    for (const int axis : {0, 1}) {
        const bool stretched = anchor.max[axis] > anchor.min[axis];
        if (!stretched) corner[axis] -= (pivot ? (*pivot)[axis] : anchor.min[axis]) * extent[axis];
        if (stretched || anchor.min[axis] == 0) corner[axis] += low[axis];
        else if (anchor.min[axis] == 1) corner[axis] -= high[axis];
    }
    Place(corner, extent);
}

void Element::Place(Vec2 corner, Vec2 newSize) const {
    laidCorner = corner;
    laidSize = newSize;
    if (layout) return layout->Place(*this);
    for (const Element* child : below) child->PlaceWithin(newSize);
}

Canvas* Element::GetCanvas() const {
    Stage::Refresh();
    return canvas;
}

Vec2 Element::FromScreen(Vec2 pixel) const {
    const Canvas* on = GetCanvas();
    Vec2 point(0);
    if (!on || !on->FromScreen(pixel, point)) return point;
    return TransformPoint(glm::inverse(toCanvas), Vec3(point, 0));
}

Vec2 Element::ToScreen(Vec2 point) const {
    const Canvas* on = GetCanvas();
    return on ? on->ToScreen(TransformPoint(toCanvas, Vec3(point, 0))) : Vec2(0);
}

void Element::MoveToScreen(Vec2 pixel) {
    const Vec2 at = FromScreen(pixel);
    const Transform& place = GetTransform();
    const Vec3 inside(at - pivot.value_or(Vec2(0.5f)) * laidSize, 0);
    Vec2 way = place.LocalRotation() * (place.LocalScale() * inside);  // it may be turned
    if (isMirrored) way.x = -way.x;
    SetPosition(position + way);
}

Element& Element::Of(SceneObject& object) {
    if (Element* element = object.GetComponent<Element>()) return *element;
    Element& made = object.AddComponent<Element>();
    made.anchor = {{0, 0}, {1, 1}};
    return made;
}

}  // namespace engine
