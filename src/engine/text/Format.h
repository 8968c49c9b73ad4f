#pragma once

#include "engine/base/Money.h"

#include <chrono>
#include <string>
#include <string_view>

namespace engine {

// How numbers and dates are written somewhere: "en-US", "tr-TR", or any other code of a language and a country. The
// digits are Western ones everywhere.
namespace culture {
constexpr std::string_view us = "en-US";      // 1,234.50
constexpr std::string_view turkey = "tr-TR";  // 1.234,50
constexpr std::string_view invariant = us;    // for what is stored: never that of the player's desktop
}  // namespace culture

/// Formats: "F2" has two decimals, "N2" also groups thousands, "D2" fills up with zeros to two digits; or a pattern
/// such as "#,##0.00", "0.0#" or "00". Halves are rounded away from zero.
std::string FormatNumber(double value, std::string_view format = "N0", std::string_view culture = culture::us);

/// Sums as players read them, with cents and without: "$1,234.50", "-$3".
std::string FormatMoney(Money sum);
std::string FormatDollars(Money sum);
template <class Number>
std::string FormatMoney(Number sum) {
    return FormatMoney(Money(sum));
}
template <class Number>
std::string FormatDollars(Number sum) {
    return FormatDollars(Money(sum));
}

/// Reads "1.234,50" as the culture writes it; blanks round it are allowed, groups may be left out. False, and `out`
/// unchanged, when the text is anything else.
bool ParseNumber(std::string_view text, double& out, std::string_view culture = culture::us);
/// The same without rounding; "$" before it is allowed.
bool ParseMoney(std::string_view text, Money& out, std::string_view culture = culture::us);

/// By a pattern such as "d MMMM yyyy, HH:mm", with names of months and days in the culture's language, in local time.
std::string FormatDate(std::chrono::system_clock::time_point time, std::string_view pattern,
                       std::string_view culture = culture::us);

}  // namespace engine
