#pragma once

#include <string>
#include <string_view>

namespace engine {

/// Capitals by the rules of a language or culture: "i" becomes "İ" in Turkish. Without one, of the player's language.
/// Tags such as <color=sun> stay as they are.
std::string ToUpper(std::string_view text);
std::string ToUpper(std::string_view text, std::string_view language);

/// Whether a list by name has the one before the other, in the player's language: "Émile" stands beside "Emil".
bool IsBefore(std::string_view name, std::string_view other);

}  // namespace engine
