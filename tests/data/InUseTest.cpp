#include "engine/base/files.h"
#include "engine/data/json.h"

#include <gmock/gmock.h>
#include <nlohmann/json.hpp>

#include <regex>
#include <set>

namespace fs = std::filesystem;
using Names = std::set<std::string, std::less<>>;

/// All sources in one, or all data but for the texts.
static std::string Everything(const fs::path& folder) {
    std::string all;
    for (auto entry = fs::recursive_directory_iterator(folder); entry != fs::end(entry); ++entry) {
        const std::string kind = entry->path().extension().string();
        if (entry->path().filename() == "texts") entry.disable_recursion_pending();
        else if (kind == ".json" || kind == ".cpp" || kind == ".h") all += engine::ReadText(entry->path()) + '\n';
    }
    return all;
}
static const std::string& Data() {
    static const std::string data = Everything(engine::DataFolder());
    return data;
}
static const std::string& Code() {
    static const std::string code = Everything(engine::DataFolder().parent_path() / "src");
    return code;
}

/// What stands in quotes, each on one line. Of "@Table/entry" the entry, too.
static Names Quoted(const std::string& text) {
    Names found;
    std::string quoted;
    bool inside = false;
    for (std::size_t at = 0; at < text.size(); ++at) {
        const char c = text[at];
        if (c == '"' && inside) {
            found.insert(quoted.substr(quoted.find('/') + 1));
            found.insert(quoted);
        }
        if (c == '"' || c == '\n') inside = c == '"' && !inside, quoted.clear();
        else if (inside) quoted += c == '\\' ? text[++at] : c;
    }
    return found;
}

/// The names that follow: "AddComponent<" finds Light in "AddComponent<engine::Light>".
static void AddNamesAfter(const std::string& start, const std::string& text, Names& found) {
    const auto inName = [](char c) { return std::isalnum(static_cast<unsigned char>(c)) || c == '_' || c == ':'; };
    for (std::size_t at = text.find(start); at != std::string::npos; at = text.find(start, at)) {
        at += start.size();
        const std::string name(text.begin() + std::ptrdiff_t(at),
                               std::find_if_not(text.begin() + std::ptrdiff_t(at), text.end(), inName));
        found.insert(name.substr(name.rfind(':') + 1));
    }
}

TEST(InUse, EveryTextIsShownSomewhere) {
    // Entries are named in data or code, "Table/entry" or the entry alone. Code puts these ends to them:
    const std::regex ends(
        "([0-9]+"                          // one of several, by number or by chance
        "|_(zero|one|two|few|many|other)"  // Phrase::Counted
        "|Title|Count|Action|Rule)$");     // the parts of one question or offer
    // Their entries are named after the values of an enumeration.
    const Names namedLikeValues = {"PersonTypeTable", "ProductsCategoryTypeTable", "SkillWordsTable"};

    Names asked = Quoted(Data());
    asked.merge(Quoted(Code()));
    std::vector<std::string> unused;
    for (const std::string& table : engine::JsonFilesIn(engine::DataFolder() / "texts/en")) {
        if (namedLikeValues.contains(table)) continue;
        const engine::Json entries = engine::ReadJson(engine::DataFolder() / "texts/en" / (table + ".json"));
        for (const auto& [key, text] : entries.items())
            if (!asked.contains(key) && !asked.contains(std::regex_replace(key, ends, "")))
                unused.push_back(table + "/" + key);
    }
    EXPECT_THAT(unused, testing::IsEmpty()) << "Delete them in all languages, or show them.";
}

TEST(InUse, EveryComponentIsPlacedSomewhere) {
    const Names known = {
        "DisableItemDragAndDrop",  // for slots that the pointer must leave alone; dragging asks it
        "MobileInputHelper",       // for touch screens
        "PlaceableColliders",      // for furniture that must touch a wall; placing asks it
        "PlayerLookFollow",        // for what goes along with the view
    };
    Names placed, components;
    AddNamesAfter("\"", Data(), placed);
    AddNamesAfter("AddComponent<", Code(), placed);
    AddNamesAfter("public ", Code(), placed);  // as part of another one
    AddNamesAfter("\nREGISTER_COMPONENT(", Code(), components);
    std::vector<std::string> unused;
    for (const std::string& name : components)
        if (!placed.contains(name) && !known.contains(name)) unused.push_back(name);
    EXPECT_THAT(unused, testing::IsEmpty()) << "No scene, template or code has such an object.";
    for (const std::string& name : known) EXPECT_TRUE(components.contains(name) && !placed.contains(name)) << name;
}
