#include "engine/text/Letters.h"

#include "engine/text/Texts.h"
#include "engine/text/icu.h"

#include <unicode/coll.h>

#include <memory>

namespace engine {
namespace {

/// The length of a tag at the start of the text, or 0.
std::size_t TagLength(std::string_view text) {
    const auto isLetter = [](char c) { return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z'); };
    if (text.size() < 3 || text[0] != '<' || !(isLetter(text[1]) || text[1] == '/')) return 0;
    const std::size_t end = text.find('>');
    return end == std::string_view::npos ? 0 : end + 1;
}

}  // namespace

std::string ToUpper(std::string_view text) { return ToUpper(text, Texts::Language()); }

std::string ToUpper(std::string_view text, std::string_view language) {
    const icu::Locale locale = IcuLocale(language);
    std::string upper;
    while (!text.empty()) {
        const std::size_t tag = TagLength(text);
        upper += text.substr(0, tag);
        text.remove_prefix(tag);
        std::size_t end = 0;
        while (end < text.size() && TagLength(text.substr(end)) == 0) ++end;
        upper += FromIcu(ToIcu(text.substr(0, end)).toUpper(locale));
        text.remove_prefix(end);
    }
    return upper;
}

bool IsBefore(std::string_view name, std::string_view other) {
    static std::string language;
    static std::unique_ptr<icu::Collator> order;
    UErrorCode failure = U_ZERO_ERROR;
    if (!order || language != Texts::Language()) {
        language = Texts::Language();
        order.reset(icu::Collator::createInstance(IcuLocale(language), failure));
    }
    return order ? order->compare(ToIcu(name), ToIcu(other), failure) == UCOL_LESS : name < other;
}

}  // namespace engine
