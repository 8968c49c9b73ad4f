/*
 * Counts money in whole units of a ten-thousandth of a dollar, so that adding and subtracting are
 * exact. Results that don't fit throw, whereas Parse returns false for text it can't take.
 * Floating-point input and factors are rounded to the nearest unit.
 */
#include "engine/base/Money.h"

#include <charconv>
#include <cmath>
#include <ostream>
#include <stdexcept>

namespace engine {
namespace {

[[noreturn]] void ThrowTooMuch() { throw std::overflow_error("this is no sum of money that can be counted"); }

Money Nearest(double units) {
    // The bound lies just under 2^63, about 9.223e18, so that llround has a result that fits.
    if (!(std::abs(units) < 9.2e18)) ThrowTooMuch();  // not-a-number too
    return Money::FromUnits(std::llround(units));
}

}  // namespace

Money::Money(double dollars) : Money(Nearest(dollars * unitsPerDollar)) {}

Money::Money(float dollars) {
    char digits[32];
    // Goes through seven significant digits to drop the float's own error: 1234.56f is really
    // 1234.560059, which would round to 12345601 units instead of 12345600.
    const auto end = std::to_chars(digits, std::end(digits), dollars, std::chars_format::scientific, 6).ptr;
    double exact = 0;
    std::from_chars(digits, end, exact);
    *this = Money(exact);
}

bool Money::Parse(std::string_view text, Money& out) {
    const bool negative = text.starts_with('-');
    if (negative) text.remove_prefix(1);
    std::int64_t read = 0;
    int digits = 0, decimals = -1;
    for (const char c : text) {
        // A point needs a digit before it, so ".5" is refused; a second point fails the test
        // below.
        if (c == '.' && decimals < 0 && digits > 0) {
            decimals = 0;
            continue;
        }
        // A fifth decimal is refused, not rounded.
        if (c < '0' || c > '9' || decimals == 4) return false;
        if (__builtin_mul_overflow(read, 10, &read) || __builtin_add_overflow(read, c - '0', &read)) return false;
        ++digits;
        if (decimals >= 0) ++decimals;
    }
    if (digits == 0 || decimals == 0) return false;
    // Fills up to four decimals: "1.5" was read as 15 and becomes 15000 units.
    for (int left = decimals < 0 ? 4 : 4 - decimals; left > 0; --left)
        if (__builtin_mul_overflow(read, 10, &read)) return false;
    out = FromUnits(negative ? -read : read);
    return true;
}

std::string Money::ToString() const {
    const bool negative = units < 0;
    // Negated as unsigned, because the lowest 64-bit value has no positive counterpart.
    const std::uint64_t size = negative ? 0 - static_cast<std::uint64_t>(units) : static_cast<std::uint64_t>(units);
    std::string text = (negative ? "-" : "") + std::to_string(size / unitsPerDollar);
    if (const std::uint64_t rest = size % unitsPerDollar) {
        // Adding 10000 keeps leading zeros: a rest of 500 gives "10500", then ".0500", and finally
        // ".05".
        text += '.' + std::to_string(unitsPerDollar + rest).substr(1);
        text.erase(text.find_last_not_of('0') + 1);
    }
    return text;
}

Money Money::operator+(Money other) const {
    Money sum;
    if (__builtin_add_overflow(units, other.units, &sum.units)) ThrowTooMuch();
    return sum;
}

Money Money::operator-(Money other) const {
    Money rest;
    if (__builtin_sub_overflow(units, other.units, &rest.units)) ThrowTooMuch();
    return rest;
}

Money Money::Times(std::int64_t count) const {
    Money product;
    if (__builtin_mul_overflow(units, count, &product.units)) ThrowTooMuch();
    return product;
}

// A double is exact up to 2^53 units, about 900 billion dollars; larger sums may lose their last
// digits.
Money Money::operator*(double factor) const { return Nearest(static_cast<double>(units) * factor); }

std::ostream& operator<<(std::ostream& out, Money money) { return out << money.ToString(); }

}  // namespace engine
