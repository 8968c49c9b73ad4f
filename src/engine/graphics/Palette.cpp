#include "engine/graphics/Palette.h"

#include "engine/base/files.h"
#include "engine/data/DataCheck.h"
#include "engine/data/data.h"
#include "engine/data/json.h"

#include <nlohmann/json.hpp>

#include <map>
#include <optional>

namespace engine {
namespace {

std::optional<std::map<std::string, Color, std::less<>>> colors;
bool unreadable = false;  // then any name will do: one line in the log is enough

void Load() {
    colors.emplace();
    unreadable = false;
    DataReader reader("palette.json");
    try {
        const Json file = ReadJson(DataFolder() / "palette.json");
        for (const auto& [name, hex] : file.items()) {
            Color color;
            if (hex.is_string() && Color::Parse(hex.get_ref<const std::string&>(), color)) (*colors)[name] = color;
            else reader.Problem("'" + name + "' is no colour; write \"#F0604F\"");
        }
    } catch (const FileError& e) {
        reader.Problem(e.what());
        unreadable = true;
    }
}

const bool paletteChecked = DataCheck::Register("palette.json", &Load);

}  // namespace

bool Palette::Find(std::string_view name, Color& out) {
    if (!colors) Load();
    if (const auto found = colors->find(name); found != colors->end()) {
        out = found->second;
        return true;
    }
    return Color::Parse(name, out) || unreadable;
}

void Palette::Clear() { colors.reset(); }

}  // namespace engine
