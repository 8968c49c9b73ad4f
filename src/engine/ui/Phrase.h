#pragma once

#include "engine/data/Type.h"

#include <string>

namespace engine {

/// What a screen says: the text itself, or an entry of a string table, and then always in the player's language. In
/// data "@MainMenu/continue" is the entry `continue` of the table `MainMenu`; anything else is the text.
struct Phrase {
    std::string text;
    bool isEntry = false;  // `text` is "table/key"

    Phrase() = default;
    Phrase(std::string text) : text(std::move(text)) {}
    Phrase(const char* text) : text(text) {}
    static Phrase Entry(std::string tableAndKey);
    std::string Now() const;
};
void ReadData(const Json& value, Phrase& out, DataReader& reader);

}  // namespace engine
