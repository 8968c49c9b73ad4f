#include "engine/text/Texts.h"

#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/data/DataCheck.h"
#include "engine/data/DataReader.h"
#include "engine/data/json.h"
#include "engine/text/icu.h"

#include <unicode/brkiter.h>
#include <unicode/plurrule.h>
#include <unicode/uloc.h>
#include <nlohmann/json.hpp>

#include <algorithm>
#include <map>
#include <memory>
#include <mutex>
#include <set>
#include <unordered_map>

namespace engine {
namespace {

namespace fs = std::filesystem;
using Table = std::map<std::string, std::string, std::less<>>;

const std::string english = "en";

const bool textsChecked = DataCheck::Register("texts", &Texts::Check);

struct Store {
    int version = DataVersion();
    std::string language = english;
    std::vector<std::string> languages;
    std::unordered_map<std::string, Table> tables;  // by their file: "texts/en/Till.json"
    std::set<std::string> missed;                   // entries that the log has already complained about
};
Store& Kept() {
    static Store& store = *new Store;
    if (store.version != DataVersion()) store = {};
    return store;
}

std::string FileOf(std::string_view language, std::string_view table) {
    return Text("texts/", language, "/", table, ".json");
}

const Table& GetTable(std::string_view language, std::string_view name) {
    const std::string file = FileOf(language, name);
    const auto [place, isNew] = Kept().tables.try_emplace(file);
    Table& table = place->second;
    std::error_code ignored;
    if (!isNew || !fs::exists(DataFolder() / file, ignored)) return table;
    DataReader reader(file);
    try {
        const Json content = ReadJson(DataFolder() / file);
        if (!content.is_object()) throw FileError("expected texts by their keys in { }");
        for (const auto& [key, value] : content.items()) {
            const DataReader::Inside inside(reader, key);
            if (value.is_string()) table.emplace(key, value.get<std::string>());
            else reader.Problem("expected a text");
        }
    } catch (const FileError& e) {
        reader.Problem(e.what());
    }
    return table;
}

const std::string* Find(std::string_view table, std::string_view key) {
    if (table.empty() || table.find("..") != std::string_view::npos) return nullptr;
    for (const std::string& language : {Kept().language, english}) {
        const Table& entries = GetTable(language, table);
        if (const auto found = entries.find(key); found != entries.end()) return &found->second;
    }
    return nullptr;
}

std::pair<std::string_view, std::string_view> Split(std::string_view tableAndKey) {
    const std::size_t slash = tableAndKey.find('/');
    if (slash == std::string_view::npos) return {"", tableAndKey};
    return {tableAndKey.substr(0, slash), tableAndKey.substr(slash + 1)};
}

/// What a translation has to take over: {values} and <tags>, each as often as it occurs.
std::multiset<std::string> Marks(const std::string& text) {
    std::multiset<std::string> marks;
    for (std::size_t at = text.find_first_of("{<"); at != std::string::npos; at = text.find_first_of("{<", at + 1)) {
        const std::size_t end = text.find(text[at] == '{' ? '}' : '>', at);
        if (end != std::string::npos) marks.insert(text.substr(at, end + 1 - at));
    }
    return marks;
}

}  // namespace

std::string Texts::FillIn(std::string_view text, const Values& values) {
    std::string filled;
    while (!text.empty()) {
        const std::size_t open = std::min(text.find('{'), text.size());
        filled += text.substr(0, open);
        text.remove_prefix(open);
        const std::size_t close = text.find('}');
        if (close == std::string_view::npos) return filled += text;
        const auto found = std::find_if(values.begin(), values.end(),
                                        [&](const auto& value) { return value.first == text.substr(1, close - 1); });
        if (found != values.end()) filled += found->second;
        else filled += text.substr(0, close + 1);
        text.remove_prefix(close + 1);
    }
    return filled;
}

std::string Texts::Get(std::string_view table, std::string_view key, const Values& values) {
    static std::mutex inUse;  // pictures are painted on several threads
    const std::scoped_lock lock(inUse);
    if (const std::string* found = Find(table, key)) return FillIn(*found, values);
    const std::string entry = Text(table, "/", key);
    if (Kept().missed.insert(entry).second) LogError("There is no text '", entry, "'.");
    return std::string(key);
}

std::string Texts::Get(std::string_view tableAndKey, const Values& values) {
    const auto [table, key] = Split(tableAndKey);
    return Get(table, key, values);
}

bool Texts::Has(std::string_view table, std::string_view key) { return Find(table, key) != nullptr; }

bool Texts::Has(std::string_view tableAndKey) {
    const auto [table, key] = Split(tableAndKey);
    return Has(table, key);
}

const std::vector<std::string>& Texts::Languages() {
    std::vector<std::string>& languages = Kept().languages;
    if (!languages.empty()) return languages;
    std::error_code missing;
    for (const auto& entry : fs::directory_iterator(DataFolder() / "texts", missing))
        if (entry.is_directory() && entry.path().filename() != english)
            languages.push_back(entry.path().filename().string());
    std::sort(languages.begin(), languages.end());
    languages.insert(languages.begin(), english);
    return languages;
}

std::string Texts::LanguageName(std::string_view code) {
    const icu::Locale locale = icu::Locale::createFromName(std::string(code).c_str());
    icu::UnicodeString name;
    return FromIcu(locale.getDisplayName(locale, name).toTitle(nullptr, locale, U_TITLECASE_NO_LOWERCASE));
}

std::string Texts::DesktopLanguage() {
    const std::string language = icu::Locale::getDefault().getLanguage();
    const auto& all = Languages();
    return std::find(all.begin(), all.end(), language) == all.end() ? "" : language;
}

const std::string& Texts::Language() { return Kept().language; }

bool Texts::SetLanguage(std::string_view code) {
    const auto& all = Languages();
    if (std::find(all.begin(), all.end(), code) == all.end()) return false;
    if (Kept().language == code) return true;
    Kept().language = code;
    languageChanged.Raise();
    return true;
}

void Texts::Check() {
    std::set<std::string> names;
    for (const std::string& language : Languages())
        for (const std::string& name : JsonFilesIn(DataFolder() / "texts" / language)) names.insert(name);
    for (const std::string& name : names) {
        const Table& original = GetTable(english, name);
        for (const std::string& language : Languages()) {
            if (language == english) continue;
            const Table& translation = GetTable(language, name);
            DataReader reader(FileOf(language, name));
            for (const auto& [key, text] : original) {
                const DataReader::Inside inside(reader, key);
                const auto found = translation.find(key);
                std::multiset<std::string> marks = Marks(text);
                // "One day left" won't do where 101 is counted like 1.
                const bool isForMore =
                    key.ends_with("_one") && !marks.contains("{count}") && CountKind(101, language) == "one";
                if (isForMore) marks.insert("{count}");
                if (found == translation.end()) reader.Problem("this text is missing");
                else if (Marks(found->second) != marks)
                    reader.Problem(isForMore ? "it needs {count}, for this language says it of 101, too"
                                             : "its {values} or <tags> differ from the English text");
            }
            for (const auto& [key, text] : translation) {
                const DataReader::Inside inside(reader, key);
                if (!original.contains(key)) reader.Problem("there is no such text in English");
            }
        }
    }
}

bool IsRightToLeft(std::string_view language) { return uloc_isRightToLeft(std::string(language).c_str()); }

std::string CountKind(int count, std::string_view language) {
    if (count == 0) return "zero";
    if (count == 2) return "two";
    UErrorCode error = U_ZERO_ERROR;
    const std::unique_ptr<icu::PluralRules> rules(icu::PluralRules::forLocale(IcuLocale(language), error));
    const std::string kind = rules ? FromIcu(rules->select(count)) : "other";
    // Latvian counts 10 like 0, Slovenian 102 like 2: their texts for these don't say the number.
    return kind == "zero" || kind == "two" ? "many" : kind;
}

void ReadData(const Json& value, TextEntry& out, DataReader& reader) {
    if (!value.is_string()) return reader.Problem("expected a text entry such as \"Till/thanks\"");
    const std::string& text = value.get_ref<const std::string&>();
    if (!text.empty() && !Texts::Has(text)) reader.Problem(Text("there is no text '", text, "'"));
    const auto [table, key] = Split(text);
    out = {std::string(table), std::string(key)};
}

}  // namespace engine
