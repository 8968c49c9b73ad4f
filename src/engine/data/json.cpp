#include "engine/data/json.h"

#include "engine/base/files.h"
#include "engine/base/log.h"

#include <nlohmann/json.hpp>

#include <algorithm>
#include <set>

namespace engine {

Json ReadJson(const std::filesystem::path& file) {
    const std::string text = ReadText(file);
    std::vector<std::set<std::string>> keys;
    const Json::parser_callback_t watch = [&](int, Json::parse_event_t event, Json& value) {
        if (event == Json::parse_event_t::object_start) keys.emplace_back();
        else if (event == Json::parse_event_t::object_end) keys.pop_back();
        else if (event == Json::parse_event_t::key && !keys.back().insert(value.get<std::string>()).second)
            throw FileError(
                Text(file.string(), ": the key \"", value.get<std::string>(), "\" stands twice in one { }"));
        return true;
    };
    try {
        return Json::parse(text, watch, true, true);
    } catch (const Json::exception& e) {
        const std::string_view what = e.what();
        throw FileError(Text(file.string(), ": ", what.substr(std::min(what.find("] ") + 2, what.size()))));
    }
}

std::vector<std::string> JsonFilesIn(const std::filesystem::path& folder) {
    std::vector<std::string> names;
    std::error_code missing;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder, missing))
        if (entry.path().extension() == ".json")
            names.push_back(entry.path().lexically_relative(folder).replace_extension().generic_string());
    std::sort(names.begin(), names.end());
    return names;
}

}  // namespace engine
