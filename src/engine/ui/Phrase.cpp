#include "engine/ui/Phrase.h"

#include "engine/data/describe.h"
#include "engine/text/text.h"

namespace engine {

Phrase Phrase::Entry(std::string tableAndKey, Values values) {
    Phrase phrase(std::move(tableAndKey), std::move(values));
    phrase.isEntry = true;
    return phrase;
}

Phrase Phrase::Counted(std::string tableAndKey, int count) {
    Phrase phrase = Entry(std::move(tableAndKey), {{"count", std::to_string(count)}});
    phrase.count = count;
    return phrase;
}

std::string Phrase::Now() const {
    if (values.empty()) return isEntry ? Texts::Get(text) : text;
    Texts::Values now;
    for (const auto& [name, value] : values) now.emplace_back(name, value.Now());
    if (count) return Texts::Get(text + "_" + CountKind(*count, Texts::Language()), now);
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
