/*
 * Writes numbers, money and dates by the rules of a culture, and reads numbers and money back.
 * Numbers reach ICU as decimal text rather than as doubles, so rounding works on the digits one
 * sees. Reading goes the other way: Plain strips a culture's signs down to digits with a point,
 * which from_chars or Money can then parse. ICU's number formatters and signs are costly to build,
 * so they are kept by culture until the program ends.
 */
#include "engine/text/Format.h"

#include "engine/text/icu.h"

#include <unicode/dcfmtsym.h>
#include <unicode/decimfmt.h>
#include <unicode/smpdtfmt.h>

#include <charconv>
#include <memory>
#include <unordered_map>

namespace engine {
namespace {

/// "N2" and its like as a pattern.
std::string Pattern(std::string_view format) {
    int digits = 0;
    const bool isShort =
        format.size() > 1 &&
        std::from_chars(format.data() + 1, format.data() + format.size(), digits).ptr == format.data() + format.size();
    if (isShort && digits >= 0 && digits <= 20) {
        const std::string zeros(static_cast<std::size_t>(digits), '0');
        switch (format[0]) {
            case 'F':
                return digits ? "0." + zeros : "0";
            case 'N':
                return digits ? "#,##0." + zeros : "#,##0";
            case 'D':
                return digits ? zeros : "0";
            default:
                break;
        }
    }
    return std::string(format);
}

const icu::DecimalFormat& Formatter(std::string_view format, std::string_view culture) {
    static auto& known = *new std::unordered_map<std::string, std::unique_ptr<icu::DecimalFormat>>;
    // The map holds pointers, so a returned formatter stays where it is when the table grows.
    std::unique_ptr<icu::DecimalFormat>& found = known[std::string(culture) + '/' + std::string(format)];
    if (!found) {
        const auto make = [&](std::string_view pattern) {
            UErrorCode failure = U_ZERO_ERROR;
            found = std::make_unique<icu::DecimalFormat>(
                ToIcu(pattern), icu::DecimalFormatSymbols(IcuLocale(culture), failure), failure);
            return U_SUCCESS(failure);
        };
        // A pattern that ICU refuses is replaced, so callers get a usable formatter for a mistyped
        // one too.
        if (!make(Pattern(format))) make("#,##0.##");
        // ICU by default rounds halves to the even digit, which would make 2.5 a 2 under "N0";
        // this makes it 3.
        found->setRoundingMode(icu::DecimalFormat::kRoundHalfUp);
        // Some locales, Spanish for one, group only from five digits on; with 1, 1234 is grouped
        // there too.
        found->setMinimumGroupingDigits(1);
    }
    return *found;
}

/// `digits` as Money::ToString writes them.
std::string Format(std::string_view digits, std::string_view format, std::string_view culture) {
    const icu::DecimalFormat& formatter = Formatter(format, culture);
    const auto write = [&](std::string_view number) {
        icu::UnicodeString out;
        UErrorCode failure = U_ZERO_ERROR;
        formatter.format({number.data(), static_cast<std::int32_t>(number.size())}, out, nullptr, failure);
        return FromIcu(out);
    };
    const std::string text = write(digits);
    // Only the rounded text can tell: with US signs and "N2", -0.004 comes out as "-0.00" and is
    // written again from "0", while -0.006 gives "-0.01" and stays.
    const bool isZero = digits.starts_with('-') && text.find_first_of("123456789") == std::string::npos;
    return isZero ? write("0") : text;  // never -0.00
}

struct Signs {
    std::string point, group;
};
const Signs& SignsOf(std::string_view culture) {
    static auto& known = *new std::unordered_map<std::string, Signs>;
    const auto [place, isNew] = known.try_emplace(std::string(culture));
    if (isNew) {
        UErrorCode failure = U_ZERO_ERROR;
        const icu::DecimalFormatSymbols symbols(IcuLocale(culture), failure);
        place->second = {FromIcu(symbols.getSymbol(icu::DecimalFormatSymbols::kDecimalSeparatorSymbol)),
                         FromIcu(symbols.getSymbol(icu::DecimalFormatSymbols::kGroupingSeparatorSymbol))};
    }
    return place->second;
}

std::string_view Trimmed(std::string_view text) {
    while (!text.empty() && text.front() == ' ') text.remove_prefix(1);
    while (!text.empty() && text.back() == ' ') text.remove_suffix(1);
    return text;
}

// Removes `start` from the front if it is there; otherwise `text` stays untouched, so that calls
// can be chained as attempts.
bool Take(std::string_view& text, std::string_view start) {
    if (!text.starts_with(start)) return false;
    text.remove_prefix(start.size());
    return true;
}

/// From "-1.234,5" to "-1234.5". Empty when it is no number.
std::string Plain(std::string_view text, const Signs& signs, bool isMoney) {
    text = Trimmed(text);
    // A leading plus is accepted and dropped. The dollar sign is looked for only after the sign,
    // as WithSign writes it: "-$5" is read, "$-5" is not.
    std::string plain = Take(text, "-") ? "-" : (Take(text, "+"), "");
    if (isMoney) Take(text, "$");
    const auto digits = [&] {
        std::string all;
        for (; !text.empty() && text[0] >= '0' && text[0] <= '9'; text.remove_prefix(1)) all += text[0];
        return all;
    };
    std::string whole = digits();
    // Grouping is open only to a first part of one to three digits. With German signs "1234.567"
    // therefore stops at the point and is refused as a whole.
    const bool mayGroup = !whole.empty() && whole.size() <= 3;
    while (mayGroup && Take(text, signs.group)) {
        const std::string group = digits();
        // Each group needs exactly three digits. With German signs "1.5" is refused instead of
        // turning into 15.
        if (group.size() != 3) return "";
        whole += group;
    }
    const std::string fraction = Take(text, signs.point) ? digits() : "";
    // Anything left over, such as the unit in "5 kg", makes it no number. Either side of the point
    // may be missing, but not both: ",5" gives "0.5" and "5," gives "5" with German signs.
    if (!text.empty() || (whole.empty() && fraction.empty())) return "";
    return plain + (whole.empty() ? "0" : whole) + (fraction.empty() ? "" : "." + fraction);
}

icu::SimpleDateFormat DateFormat(std::string_view pattern, std::string_view culture) {
    UErrorCode failure = U_ZERO_ERROR;
    return {ToIcu(pattern), IcuLocale(culture), failure};
}

}  // namespace

std::string FormatNumber(double value, std::string_view format, std::string_view culture) {
    char digits[400];
    // The shortest digits that read back as the same double. 1.005 is stored slightly too low, yet
    // is handed on as "1.005" and becomes 1.01 under "N2".
    const auto end = std::to_chars(digits, std::end(digits), value).ptr;
    return Format({digits, end}, format, culture);
}

// Puts the dollar sign behind the minus: "-12.50" becomes "-$12.50".
static std::string WithSign(const std::string& text) {
    return text.starts_with('-') ? "-$" + text.substr(1) : "$" + text;
}

std::string FormatMoney(Money sum) { return WithSign(Format(sum.ToString(), "N2", culture::us)); }
// Rounds to whole dollars, halves away from zero: 12.50 shows as $13.
std::string FormatDollars(Money sum) { return WithSign(Format(sum.ToString(), "N0", culture::us)); }

// `out` changes only on success. from_chars knows no culture, which is why Plain has to bring the
// text to a point and no groups first; a number too large for a double also gives false.
bool ParseNumber(std::string_view text, double& out, std::string_view culture) {
    const std::string plain = Plain(text, SignsOf(culture), false);
    double read = 0;
    if (plain.empty() || std::from_chars(plain.data(), plain.data() + plain.size(), read).ec != std::errc())
        return false;
    out = read;
    return true;
}

// Money reads the plain digits itself, so no double comes in between to blur the cents.
bool ParseMoney(std::string_view text, Money& out, std::string_view culture) {
    return Money::Parse(Plain(text, SignsOf(culture), true), out);
}

std::string FormatDate(std::chrono::system_clock::time_point time, std::string_view pattern, std::string_view culture) {
    // ICU's UDate is a double counting milliseconds since 1970. The pattern is filled in for ICU's
    // default time zone.
    const auto since1970 = std::chrono::duration_cast<std::chrono::milliseconds>(time.time_since_epoch());
    icu::UnicodeString out;
    return FromIcu(DateFormat(pattern, culture).format(static_cast<UDate>(since1970.count()), out));
}

}  // namespace engine
