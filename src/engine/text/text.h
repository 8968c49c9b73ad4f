#pragma once
// What the game says, in the player's language.
//
//   Texts.h    the string tables of data/texts, the languages, and which one is chosen
//   Format.h   numbers, money and dates of a named culture, written and read
//   Letters.h  capitals and sorting by the rules of a language
//   Font.h     from a text to letters on the screen
//
// Texts are always in logical order, as they are typed and stored; Font.h alone orders and joins right-to-left scripts.

#include "engine/text/Format.h"
#include "engine/text/Letters.h"
#include "engine/text/Texts.h"
