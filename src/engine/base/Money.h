#pragma once

#include <compare>
#include <concepts>
#include <cstdint>
#include <iosfwd>
#include <string>
#include <string_view>

namespace engine {

/// An exact sum of money: a count of 1/10000 dollar. Prices are calculated as floats and turn into Money before they
/// are compared or paid: 10.1f and 10.10 in hand are the same sum. What doesn't fit throws std::overflow_error.
///
///     const Money price(product.unitPrice);
///     if (pocket >= price) pocket -= price;
///
/// For a text that players read see FormatMoney in text/.
class Money {
public:
    static constexpr std::int64_t unitsPerDollar = 10000;

    constexpr Money() = default;
    explicit Money(double dollars);  // to the nearest unit, halves away from zero
    explicit Money(float dollars);   // as double, but of the seven digits that a float holds
    template <std::integral T>
    explicit Money(T dollars) : Money(FromUnits(1) * unitsPerDollar * dollars) {}

    static constexpr Money FromUnits(std::int64_t units) {
        Money money;
        money.units = units;
        return money;
    }
    /// "-12.5", whatever the language. False when the text is anything else.
    static bool Parse(std::string_view text, Money& out);

    constexpr std::int64_t Units() const { return units; }
    double ToDouble() const { return static_cast<double>(units) / unitsPerDollar; }
    std::string ToString() const;  // what Parse reads, without needless zeros

    auto operator<=>(const Money&) const = default;

    Money operator+(Money other) const;
    Money operator-(Money other) const;
    Money operator-() const { return Money() - *this; }
    template <std::integral T>
    Money operator*(T count) const {
        return Times(count);
    }
    Money operator*(double factor) const;  // to the nearest unit
    Money& operator+=(Money other) { return *this = *this + other; }
    Money& operator-=(Money other) { return *this = *this - other; }

private:
    Money Times(std::int64_t count) const;

    std::int64_t units = 0;
};

std::ostream& operator<<(std::ostream& out, Money money);

}  // namespace engine
