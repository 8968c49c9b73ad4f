#include "engine/ui/Phrase.h"

#include "engine/data/describe.h"
#include "engine/text/text.h"

#include <unicode/plurrule.h>

#include <memory>

namespace engine {

Phrase Phrase::Entry(std::string tableAndKey, Values values) {
    Phrase phrase(std::move(tableAndKey), std::move(values));
    phrase.isEntry = true;
    return phrase;
}

Phrase Phrase::Counted(const std::string& tableAndKey, int count) {
    UErrorCode error = U_ZERO_ERROR;
    static const std::unique_ptr<icu::PluralRules> rules(icu::PluralRules::forLocale("ar", error));
    std::string kind = "other";
    if (rules) rules->select(count).toUTF8String(kind = "");
    return Entry(tableAndKey + "_" + kind, {{"count", std::to_string(count)}});
}

std::string Phrase::Now() const {
    if (values.empty()) return isEntry ? Texts::Get(text) : text;
    Texts::Values now;
    for (const auto& [name, value] : values) now.emplace_back(name, value.Now());
    return isEntry ? Texts::Get(text, now) : Texts::FillIn(text, now);
}

void ReadData(const Json& value, Phrase& out, DataReader& reader) {
    std::string text;
    ReadData(value, text, reader);
    if (!text.starts_with('@')) {
        out = text;
        return;
    }
    text.erase(0, 1);
    if (!Texts::Has(text)) reader.Problem("no string table has the entry '" + text + "'");
    out = Phrase::Entry(std::move(text));
}

}  // namespace engine
