#pragma once
// The interface as a player uses it: finds things by name, clicks them, types, and reads what is written there.

#include "engine/input/Key.h"
#include "engine/ui/ui.h"

#include <string>
#include <string_view>

/// The element of the first object of that name, or at that path; the test fails when there is none.
engine::Element& Find(std::string_view name);

void PointAt(std::string_view name);
void Click(std::string_view name, int button = 0);
/// Presses on one thing and lets go on another, by way of some steps between them.
void Drag(std::string_view from, std::string_view to);
void Drag(engine::Vec2 from, engine::Vec2 to);
void PressKey(engine::Key key);
void TypeText(std::string_view text);

/// Everything that can be read now, in one line for each text.
std::string Screen();
