#pragma once

#include "engine/text/Texts.h"

#include <string>
#include <utility>
#include <vector>

namespace engine {

/// What a screen says: the text itself, or an entry of a string table, and then always in the player's language. In
/// data "@MainMenu/continue" is the entry `continue` of the table `MainMenu`; anything else is the text.
///
/// Whatever stays in sight is handed over as a phrase, never as the sentence that Texts::Get makes of it: the player
/// may change the language while it is there. Each {name} takes its value, which may be a phrase, too:
///
///     tag.SetDescriptionText(Phrase::Entry("PriceDialog/now", {{"price", FormatMoney(price)}}));
///     door.SetDescriptionText({"<color=red>{why}</color>", {{"why", Phrase::Entry("General/Locked")}}});
struct Phrase {
    using Values = std::vector<std::pair<std::string, Phrase>>;

    std::string text;
    bool isEntry = false;  // `text` is "table/key"
    Values values;

    Phrase() = default;
    Phrase(std::string text, Values values = {}) : text(std::move(text)), values(std::move(values)) {}
    Phrase(const char* text) : text(text) {}
    Phrase(const TextEntry& entry) : text(entry.table + "/" + entry.key), isEntry(true) {
        if (entry.IsEmpty()) *this = {};
    }
    static Phrase Entry(std::string tableAndKey, Values values = {});
    /// A sentence with a number, {count}. "Counts/daysLeft" stands there as daysLeft_zero, _one, _two, _few, _many and
    /// _other in every language: by the rules of Arabic, which tells the most apart.
    static Phrase Counted(const std::string& tableAndKey, int count);
    bool IsEmpty() const { return text.empty(); }
    std::string Now() const;
};
void ReadData(const Json& value, Phrase& out, DataReader& reader);

}  // namespace engine
