#pragma once

#include "engine/data/Type.h"
#include "engine/object/Event.h"

#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace engine {

/// The string tables. Each table has one file for every language, named after the table:
///
///     // data/texts/en/Machines.json
///     { "least": "MIN({count})", "empty": "Empty it" }
///
///     Texts::Get("Machines", "least", {{"count", std::to_string(least)}})
///
/// What a language lacks is taken from the English one.
class Texts {
public:
    using Values = std::vector<std::pair<std::string_view, std::string>>;

    /// The text of an entry, with {name} replaced by the value of that name. When there is no such entry, the key
    /// itself and an error in the log.
    static std::string Get(std::string_view table, std::string_view key, const Values& values = {});
    static std::string Get(std::string_view tableAndKey, const Values& values = {});  // "Till/total"
    static std::string FillIn(std::string_view text, const Values& values);
    static bool Has(std::string_view table, std::string_view key);
    static bool Has(std::string_view tableAndKey);

    /// The codes of all languages that have texts: "en" first, then the others from a to z.
    static const std::vector<std::string>& Languages();
    static std::string LanguageName(std::string_view code);  // as its speakers call it: "Türkçe"
    /// The language of the player's desktop, when there are texts in it; else empty.
    static std::string DesktopLanguage();

    static const std::string& Language();  // "en" until another is chosen
    /// False, and nothing changes, when there are no texts in that language.
    static bool SetLanguage(std::string_view code);
    static inline Event<> languageChanged;

    /// Reads every table in every language and notes what is missing, left over or malformed. For the data check.
    static void Check();
};

/// Whether a language is written from right to left.
bool IsRightToLeft(std::string_view language);

/// Which text a language has for a number of things: "zero" for 0, "two" for 2, else "one", "few", "many" or "other".
std::string CountKind(int count, std::string_view language);

/// An entry of a string table as a field that data sets: "Till/total". Reading it notes a fault when the table has no
/// such entry.
struct TextEntry {
    std::string table, key;

    bool IsEmpty() const { return key.empty(); }
    std::string Get(const Texts::Values& values = {}) const { return IsEmpty() ? "" : Texts::Get(table, key, values); }
    bool operator==(const TextEntry&) const = default;
};
void ReadData(const Json& value, TextEntry& out, DataReader& reader);

}  // namespace engine
