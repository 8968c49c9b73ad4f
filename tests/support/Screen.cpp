#include "support/Screen.h"

#include "engine/app/Loop.h"
#include "engine/input/Input.h"
#include "engine/object/World.h"

#include <gtest/gtest.h>

#include <stdexcept>

using namespace engine;

namespace {

void Frame() { Loop::RunFrame(0.02f); }

void MoveTo(Vec2 pixel) {
    Input::MovePointerTo(pixel);
    Frame();
}

}  // namespace

Element& Find(std::string_view name) {
    Interface::Arrange();
    SceneObject* object = World::Get().Find(name);
    if (!object) object = World::Get().FindDeep(name);
    Element* element = object ? object->GetComponent<Element>() : nullptr;
    if (!element) throw std::invalid_argument("there is no element '" + std::string(name) + "' on the screen");
    return *element;
}

void PointAt(std::string_view name) { MoveTo(Find(name).ScreenCenter()); }

void Click(std::string_view name, int button) {
    // A click of its own. Without moving away it might be the second half of a double click.
    if (Input::PointerPosition() == Find(name).ScreenCenter()) MoveTo({0, 0});
    PointAt(name);
    const auto key = static_cast<Key>(static_cast<int>(Key::Mouse0) + button);
    Input::Press(key);
    Frame();
    Input::Release(key);
    Frame();
}

void Drag(Vec2 from, Vec2 to) {
    MoveTo(from);
    Input::Press(Key::Mouse0);
    Frame();
    for (int step = 1; step <= 4; ++step) MoveTo(from + (to - from) * (static_cast<float>(step) / 4));
    Input::Release(Key::Mouse0);
    Frame();
}

void Drag(std::string_view from, std::string_view to) { Drag(Find(from).ScreenCenter(), Find(to).ScreenCenter()); }

void PressKey(Key key) {
    Input::Press(key);
    Frame();
    Input::Release(key);
    Frame();
}

void TypeText(std::string_view text) {
    Input::Type(text);
    Frame();
}

std::string Screen() {
    std::string all;
    for (const std::string& text : Interface::Texts()) all += text + "\n";
    return all;
}
