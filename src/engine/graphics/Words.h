#pragma once

#include "engine/data/DataReader.h"
#include "engine/graphics/Formula.h"

#include <nlohmann/json.hpp>

#include <set>
#include <string>
#include <vector>

namespace engine {

/// The keys of one entry in a shape or print file. Numbers may be formulas; words may be names of values, or hold some
/// in braces; and of a list of words each copy of a repeated entry takes the next one. Faults are noted with the
/// reader.
class Words {
public:
    Words(DataReader& reader, const Values& values, const Json& json) : reader(reader), values(values), json(json) {}

    const Json* Find(const char* key);
    bool Has(const char* key) { return Find(key) != nullptr; }
    void Problem(const char* key, const std::string& text);

    float Number(const char* key, float fallback);
    int Whole(const char* key) { return static_cast<int>(Number(key, 0)); }  // 0 when it isn't there
    std::vector<float> Numbers(const char* key, const Json& value);
    /// Exactly `count` numbers; otherwise a problem and an empty list.
    std::vector<float> Numbers(const char* key, std::size_t count);
    /// One number stands for all three.
    Vec3 Vector(const char* key, Vec3 fallback);
    template <class V>
    std::vector<V> Points(const char* key) {
        std::vector<V> points;
        const Json* list = Find(key);
        if (!list || !list->is_array()) return Problem(key, "expected a list of points"), points;
        for (const Json& one : *list) {
            const std::vector<float> n = Numbers(key, one);
            if (n.size() != static_cast<std::size_t>(V::length())) {
                Problem(key, "a point here has " + std::to_string(V::length()) + " numbers");
                return {};
            }
            V point{0};
            for (int i = 0; i < V::length(); ++i) point[i] = n[static_cast<std::size_t>(i)];
            points.push_back(point);
        }
        return points;
    }

    std::string Word(const char* key) { return Has(key) ? Word(key, *Find(key)) : std::string(); }
    std::string Word(const char* key, const Json& value);
    /// A word that is the name of a colour.
    void ReadColor(const char* key, Color& out);
    /// A value as it stands in the name of a shape: a number, or a word in quotes.
    std::string Written(const char* key, const Json& value);

    /// To be called at the end.
    void ComplainAboutTheRest();

private:
    float ToNumber(const char* key, const Json& value, float fallback);

    DataReader& reader;
    const Values& values;
    const Json& json;
    std::set<std::string, std::less<>> known;
};

}  // namespace engine
