#pragma once

#include "engine/text/Texts.h"

#include <optional>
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
    std::optional<int> count;  // the entry is one of several, by its number

    Phrase() = default;
    Phrase(std::string text, Values values = {}) : text(std::move(text)), values(std::move(values)) {}
    Phrase(const char* text) : text(text) {}
    Phrase(const TextEntry& entry) : text(entry.table + "/" + entry.key), isEntry(true) {
        if (entry.IsEmpty()) *this = {};
    }
    static Phrase Entry(std::string tableAndKey, Values values = {});
    /// A sentence with a number, {count}. "Counts/daysLeft" stands there six times: daysLeft_zero is for 0 and _two for
    /// 2, while _one, _few, _many and _other are for the numbers that the player's language counts in this way. English
    /// says all others in _other, Russian 21 days like 1 in _one, 3 in _few and 5 in _many. What a language doesn't
    /// tell apart stands there all the same and is never shown.
    static Phrase Counted(std::string tableAndKey, int count);
    bool IsEmpty() const { return text.empty(); }
    std::string Now() const;
};
void ReadData(const Json& value, Phrase& out, DataReader& reader);

}  // namespace engine
