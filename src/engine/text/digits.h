#pragma once

#include <array>
#include <string_view>

namespace engine {

/// The digit on the key that writes this letter on French and Belgian keyboards, where digits need Shift: "é" is on the
/// 2. Empty for all others. Ask only where nothing but a number can be meant.
constexpr std::string_view DigitBelow(std::string_view letter) {
    constexpr std::array<std::array<std::string_view, 3>, 10> keys{
        {{"à"}, {"&"}, {"é"}, {"\""}, {"'"}, {"("}, {"-", "§"}, {"è"}, {"_", "!"}, {"ç"}}};
    for (std::size_t digit = 0; digit < keys.size(); digit++)
        for (const std::string_view known : keys[digit])
            if (!letter.empty() && letter == known) return std::string_view("0123456789").substr(digit, 1);
    return {};
}

}  // namespace engine
