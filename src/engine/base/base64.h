#pragma once
// Bytes as text of letters, digits, '+' and '/', with '=' at the end and no line breaks.

#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

std::string ToBase64(std::span<const std::uint8_t> bytes);
/// Throws std::invalid_argument when the text is anything else.
std::vector<std::uint8_t> FromBase64(std::string_view text);

}  // namespace engine
