#include "engine/input/Keyboard.h"

#include <SDL2/SDL.h>
#include <unicode/uchar.h>
#include <unicode/utf8.h>

#include <algorithm>

namespace engine {
namespace {

constexpr std::pair<Key, SDL_Scancode> signs[] = {
    {Key::Digit0, SDL_SCANCODE_0},
    {Key::Minus, SDL_SCANCODE_MINUS},
    {Key::Equals, SDL_SCANCODE_EQUALS},
    {Key::LeftBracket, SDL_SCANCODE_LEFTBRACKET},
    {Key::RightBracket, SDL_SCANCODE_RIGHTBRACKET},
    {Key::Backslash, SDL_SCANCODE_BACKSLASH},
    {Key::Semicolon, SDL_SCANCODE_SEMICOLON},
    {Key::Quote, SDL_SCANCODE_APOSTROPHE},
    {Key::Backquote, SDL_SCANCODE_GRAVE},
    {Key::Comma, SDL_SCANCODE_COMMA},
    {Key::Period, SDL_SCANCODE_PERIOD},
    {Key::Slash, SDL_SCANCODE_SLASH},
};

constexpr int Steps(Key from, Key to) { return static_cast<int>(to) - static_cast<int>(from); }
constexpr Key Counted(Key first, int steps) { return static_cast<Key>(static_cast<int>(first) + steps); }

SDL_Scancode ScancodeOf(Key place) {
    if (place >= Key::A && place <= Key::Z) return static_cast<SDL_Scancode>(SDL_SCANCODE_A + Steps(Key::A, place));
    if (place >= Key::Digit1 && place <= Key::Digit9)
        return static_cast<SDL_Scancode>(SDL_SCANCODE_1 + Steps(Key::Digit1, place));
    const auto* found =
        std::find_if(std::begin(signs), std::end(signs), [&](const auto& sign) { return sign.first == place; });
    return found == std::end(signs) ? SDL_SCANCODE_UNKNOWN : found->second;
}

}  // namespace

Key Keyboard::FromScancode(int scancode) {
    if (scancode >= SDL_SCANCODE_A && scancode <= SDL_SCANCODE_Z) return Counted(Key::A, scancode - SDL_SCANCODE_A);
    if (scancode >= SDL_SCANCODE_1 && scancode <= SDL_SCANCODE_9)
        return Counted(Key::Digit1, scancode - SDL_SCANCODE_1);
    const auto* found =
        std::find_if(std::begin(signs), std::end(signs), [&](const auto& sign) { return sign.second == scancode; });
    return found == std::end(signs) ? Key::None : found->first;
}

std::string Keyboard::Print(Key place) {
    const SDL_Scancode scancode = ScancodeOf(place);
    if (scancode == SDL_SCANCODE_UNKNOWN) return {};
    constexpr UChar32 lastLatin = 0x24F, dotlessI = 0x131, dottedCapitalI = 0x130;
    UChar32 sign = SDL_GetKeyFromScancode(scancode);
    // Keys for other scripts have the English letter beside their own, and the French ones their digit.
    const bool isDigit = place >= Key::Digit0 && place <= Key::Digit9;
    if (isDigit || sign <= ' ' || sign > lastLatin) sign = static_cast<UChar32>(place);
    const bool isTurkish = SDL_GetScancodeFromKey(dotlessI) != SDL_SCANCODE_UNKNOWN;
    sign = sign == 'i' && isTurkish ? dottedCapitalI : u_toupper(sign);
    char bytes[U8_MAX_LENGTH];
    int length = 0;
    U8_APPEND_UNSAFE(bytes, length, sign);
    return {bytes, static_cast<std::size_t>(length)};
}

Key Keyboard::PlaceOf(Key letter) {
    const Key place = FromScancode(SDL_GetScancodeFromKey(static_cast<SDL_Keycode>(letter)));
    return place == Key::None ? letter : place;
}

Key Keyboard::LetterAt(Key place) {
    const auto letter = static_cast<Key>(SDL_GetKeyFromScancode(ScancodeOf(place)));
    return letter >= Key::A && letter <= Key::Z ? letter : place;
}

}  // namespace engine
