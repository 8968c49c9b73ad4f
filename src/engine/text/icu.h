#pragma once
// For the .cpp files of this folder: the two ways between our texts and those of ICU.

#include <unicode/locid.h>
#include <unicode/unistr.h>

#include <string>
#include <string_view>

namespace engine {

inline icu::UnicodeString ToIcu(std::string_view text) {
    return icu::UnicodeString::fromUTF8({text.data(), static_cast<std::int32_t>(text.size())});
}

inline std::string FromIcu(const icu::UnicodeString& text) {
    std::string out;
    text.toUTF8String(out);
    return out;
}

/// A language ("tr") or culture ("tr-TR"), always with Western digits.
inline icu::Locale IcuLocale(std::string_view name) {
    return icu::Locale::createFromName((std::string(name) + "@numbers=latn").c_str());
}

}  // namespace engine
