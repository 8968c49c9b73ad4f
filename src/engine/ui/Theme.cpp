#include "engine/ui/Theme.h"

#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/data/describe.h"
#include "engine/data/json.h"
#include "engine/time/Ease.h"

#include <nlohmann/json.hpp>

#include <charconv>
#include <set>
#include <unordered_map>

namespace engine {
namespace {

struct TextHash {
    using is_transparent = void;
    std::size_t operator()(std::string_view text) const { return std::hash<std::string_view>()(text); }
};
template <class T>
using Named = std::unordered_map<std::string, T, TextHash, std::equal_to<>>;

/// Everything in data/theme.json by its path: "button.normal.height".
struct Values {
    Named<float> numbers;
    Named<std::string> words;
    Named<Color> colors;
    Named<Theme::Lacquer> lacquers;
    Named<Theme::Type> types;
    Named<Theme::Shadow> shadows;
    std::set<std::string, std::less<>> missed;  // told once each

    Values() {
        try {
            const Json file = ReadJson(DataFolder() / "theme.json");
            Flatten(file, "");
            for (const auto& [name, entry] : file.at("colour").items()) colors[name] = colors.at("colour." + name);
            for (const auto& [name, entry] : file.at("lacquer").items()) {
                const auto part = [&, path = "lacquer." + name + "."](const char* key) {
                    return colors.at(path + key);
                };
                lacquers[name] = {part("face"), part("hover"), part("pressed"),
                                  part("lip"),  part("tint"),  part("text")};
                colors[name] = part("face");
                for (const auto& [key, value] : entry.items()) colors[name + "." + key] = part(key.c_str());
            }
            for (const auto& [name, entry] : file.at("type").items())
                types[name] = {entry.at("size").get<float>(), entry.at("line").get<float>()};
            for (const auto& [name, entry] : file.at("shadow").items())
                shadows[name] = {entry.at("y").get<float>(), entry.at("blur").get<float>(),
                                 colors.at("shadow." + name + ".colour").WithAlpha(entry.at("alpha").get<float>())};
        } catch (const std::exception& e) {
            LogError("The theme of the interface is faulty: ", e.what());
        }
    }

    void Flatten(const Json& value, const std::string& path) {
        if (value.is_object()) {
            for (const auto& [key, inner] : value.items()) Flatten(inner, path.empty() ? key : path + "." + key);
        } else if (value.is_array()) {
            for (std::size_t i = 0; i < value.size(); ++i) Flatten(value[i], path + "." + std::to_string(i));
        } else if (value.is_number()) {
            numbers[path] = value.get<float>();
        } else if (value.is_string()) {
            const auto& text = words[path] = value.get<std::string>();
            Color color;
            if (text.starts_with('#') && Color::Parse(text, color)) colors[path] = color;
        }
    }

    /// What stands under `name`, or `fallback` and a line in the log.
    template <class T>
    const T& Find(const Named<T>& all, std::string_view name, const char* kind, const T& fallback) {
        if (const auto found = all.find(name); found != all.end()) return found->second;
        if (missed.emplace(name).second) LogError("The theme has no ", kind, " '", name, "'");
        return fallback;
    }
};

Values& GetTheme() {
    static Values values;
    return values;
}

constexpr Color unknownColor{1, 0, 1, 1};

}  // namespace

bool Theme::FindColor(std::string_view name, Color& out) {
    float alpha = 1;
    if (const std::size_t space = name.find(' '); space != std::string_view::npos && name.ends_with('%')) {
        float percent = 0;
        const char* end = name.data() + name.size() - 1;
        if (std::from_chars(name.data() + space + 1, end, percent).ptr != end) return false;
        alpha = percent / 100;
        name = name.substr(0, space);
    }
    const auto& colors = GetTheme().colors;
    const auto found = colors.find(name);
    if (found == colors.end()) return false;
    out = found->second;
    out.a *= alpha;
    return true;
}

Color Theme::GetColor(std::string_view name) {
    Color color = unknownColor;
    if (!FindColor(name, color)) GetTheme().Find(GetTheme().colors, name, "colour", unknownColor);
    return color;
}

const Theme::Lacquer& Theme::GetLacquer(std::string_view name) {
    static const Lacquer unknown{unknownColor, unknownColor, unknownColor, unknownColor, unknownColor, {}};
    return GetTheme().Find(GetTheme().lacquers, name, "lacquer", unknown);
}

const Theme::Type& Theme::GetType(std::string_view name) {
    static const Type body;
    return GetTheme().Find(GetTheme().types, name, "type of text", body);
}

const Theme::Shadow& Theme::GetShadow(std::string_view name) {
    static const Shadow none;
    return GetTheme().Find(GetTheme().shadows, name, "shadow", none);
}

float Theme::Number(std::string_view path) {
    static const float zero = 0;
    return GetTheme().Find(GetTheme().numbers, path, "number", zero);
}

const std::string& Theme::Word(std::string_view path) {
    static const std::string none;
    const auto found = GetTheme().words.find(path);
    return found != GetTheme().words.end() ? found->second : none;
}

bool Theme::Has(std::string_view path) {
    const Values& all = GetTheme();
    return all.numbers.contains(path) || all.words.contains(path);
}

float Theme::Ease(std::string_view curve, float t) {
    t = Clamp01(t);
    if (curve.starts_with("outBack ")) {
        float past = 0;
        std::from_chars(curve.data() + 8, curve.data() + curve.size(), past);
        const float u = t - 1;
        return 1 + (past + 1) * u * u * u + past * u * u;
    }
    static const Named<engine::Ease> eases = [] {
        Named<engine::Ease> all;
        boost::mp11::mp_for_each<boost::describe::describe_enumerators<engine::Ease>>([&](auto d) {
            std::string name = d.name;
            name[0] = static_cast<char>(name[0] - 'A' + 'a');
            all[name] = d.value;
        });
        return all;
    }();
    return Eased(GetTheme().Find(eases, curve, "curve", engine::Ease::Linear), t);
}

void ReadData(const Json& value, ThemeColor& out, DataReader& reader) {
    Color color;
    if (!value.is_string()) reader.Problem("expected the name of a colour");
    else if (!Theme::FindColor(value.get_ref<const std::string&>(), color))
        reader.Problem(Text("the theme has no colour ", value.dump()));
    else out = color;
}

void ReadData(const Json& value, Length& out, DataReader& reader) {
    if (value.is_number()) {
        out = value.get<float>();
        return;
    }
    if (value.is_string())
        for (const char* group : {"space.", "radius."})
            if (const std::string path = group + value.get<std::string>(); Theme::Has(path)) {
                out = Theme::Number(path);
                return;
            }
    reader.Problem("expected a number, or the name of a space or radius of the theme");
}

void ReadData(const Json& value, Margin& out, DataReader& reader) {
    std::vector<Length> sides;
    if (value.is_array()) ReadData(value, sides, reader);
    else ReadData(value, sides.emplace_back(), reader);
    if (sides.size() == 1) out = {sides[0], sides[0], sides[0], sides[0]};
    else if (sides.size() == 2) out = {sides[0], sides[1], sides[0], sides[1]};
    else if (sides.size() == 4) out = {sides[0], sides[1], sides[2], sides[3]};
    else reader.Problem("expected one length, two, or four: left, top, right, bottom");
}

}  // namespace engine
