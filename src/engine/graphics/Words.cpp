#include "engine/graphics/Words.h"

#include "engine/base/log.h"
#include "engine/graphics/Palette.h"

namespace engine {

const Json* Words::Find(const char* key) {
    const auto found = json.find(key);
    if (found == json.end()) return nullptr;
    known.insert(key);
    return &*found;
}

void Words::Problem(const char* key, const std::string& text) {
    const DataReader::Inside inside(reader, key);
    reader.Problem(text);
}

float Words::ToNumber(const char* key, const Json& value, float fallback) {
    if (value.is_number()) return value.get<float>();
    if (value.is_string()) try {
            return static_cast<float>(Calculate(value.get_ref<const std::string&>(), values));
        } catch (const std::invalid_argument& e) {
            Problem(key, e.what());
            return fallback;
        }
    Problem(key, "expected a number or a formula");
    return fallback;
}

float Words::Number(const char* key, float fallback) {
    const Json* value = Find(key);
    return value ? ToNumber(key, *value, fallback) : fallback;
}

std::vector<float> Words::Numbers(const char* key, const Json& value) {
    std::vector<float> all;
    if (value.is_array())
        for (const Json& one : value) all.push_back(ToNumber(key, one, 0));
    else all.push_back(ToNumber(key, value, 0));
    return all;
}

std::vector<float> Words::Numbers(const char* key, std::size_t count) {
    const Json* value = Find(key);
    std::vector<float> all = value ? Numbers(key, *value) : std::vector<float>();
    if (all.size() == count) return all;
    Problem(key, Text("expected ", count, " numbers in [ ]"));
    return {};
}

Vec3 Words::Vector(const char* key, Vec3 fallback) {
    const Json* value = Find(key);
    if (!value) return fallback;
    const std::vector<float> n = Numbers(key, *value);
    if (n.size() == 1) return Vec3(n[0]);
    if (n.size() == 3) return {n[0], n[1], n[2]};
    Problem(key, "expected 3 numbers in [ ]");
    return fallback;
}

std::string Words::Word(const char* key, const Json& value) {
    const Json* one = &value;
    if (value.is_array() && !value.empty()) {
        double turn = 0;
        for (const char* counter : {"i", "j", "k"})
            if (const auto found = values.find(counter); found != values.end())
                if (const double* number = std::get_if<double>(&found->second)) turn += *number;
        one = &value[static_cast<std::size_t>(turn) % value.size()];
    }
    if (!one->is_string()) {
        Problem(key, "expected a word");
        return {};
    }
    std::string word = one->get<std::string>();
    if (const auto found = values.find(word); found != values.end())
        if (const std::string* text = std::get_if<std::string>(&found->second)) return *text;
    // "carbox:{series}"
    for (std::size_t open = word.find('{'); open != std::string::npos; open = word.find('{', open + 1)) {
        const std::size_t close = word.find('}', open);
        if (close == std::string::npos) break;
        const auto found = values.find(std::string_view(word).substr(open + 1, close - open - 1));
        if (found == values.end()) continue;
        const std::string value = std::visit([](const auto& v) { return Text(v); }, found->second);
        word.replace(open, close - open + 1, value);
    }
    return word;
}

void Words::ReadColor(const char* key, Color& out) {
    const std::string name = Word(key);
    const float opacity = out.a;
    if (name.empty()) return;
    if (!Palette::Find(name, out)) return Problem(key, Text("there is no colour '", name, "'"));
    out.a *= opacity;
}

std::string Words::Written(const char* key, const Json& value) {
    if (value.is_number()) return Text(value.get<double>());
    const std::string word = Word(key, value);
    try {
        return Text(Calculate(word, values));
    } catch (const std::invalid_argument&) {
        return "'" + word + "'";
    }
}

void Words::ComplainAboutTheRest() {
    for (const auto& [key, value] : json.items())
        if (!known.contains(key)) Problem(key.c_str(), "there is no such word");
}

}  // namespace engine
