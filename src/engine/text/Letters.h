#pragma once

#include <string>
#include <string_view>

namespace engine {

/// Capitals by the rules of a language or culture: "i" becomes "İ" in Turkish. Without one, of the player's language.
/// Tags such as <color=sun> stay as they are.
std::string ToUpper(std::string_view text);
std::string ToUpper(std::string_view text, std::string_view language);

/// The order of the player's language, for sorting: std::sort(names.begin(), names.end(), ComesBefore).
bool ComesBefore(std::string_view a, std::string_view b);

}  // namespace engine
