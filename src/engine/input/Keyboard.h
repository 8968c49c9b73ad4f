#pragma once

#include "engine/input/Key.h"

namespace engine {

/// Which letters the player's keyboard has at which places: on a French one Key::W is the key that says Z. Without a
/// window it is an English one.
class Keyboard {
public:
    /// What is printed on a key that writes a letter, a digit or a sign; empty for all others.
    static std::string Print(Key place);
    // Shortcuts such as Ctrl+C go by the letter, not by the place.
    static Key PlaceOf(Key letter);
    static Key LetterAt(Key place);

    /// The key at one of SDL's scancodes; None for those that write nothing, and for the space bar.
    static Key FromScancode(int scancode);
};

}  // namespace engine
