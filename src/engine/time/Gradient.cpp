#include "engine/time/Gradient.h"

#include "engine/data/describe.h"

#include <nlohmann/json.hpp>

#include <algorithm>

namespace engine {

Gradient::Gradient(std::vector<Key> all) : keys(std::move(all)) {
    std::stable_sort(keys.begin(), keys.end(), [](const Key& a, const Key& b) { return a.at < b.at; });
}

Color Gradient::At(float share) const {
    if (keys.empty()) return {};
    const auto next =
        std::upper_bound(keys.begin(), keys.end(), share, [](float at, const Key& k) { return at < k.at; });
    if (next == keys.begin()) return keys.front().color;
    if (next == keys.end()) return keys.back().color;
    return Lerp((next - 1)->color, next->color, InverseLerp((next - 1)->at, next->at, share));
}

void ReadData(const Json& value, Gradient& out, DataReader& reader) {
    if (!value.is_array()) {
        Color one;
        ReadData(value, one, reader);
        return void(out = Gradient(one));
    }
    std::vector<Gradient::Key> keys;
    for (std::size_t i = 0; i < value.size(); ++i) {
        const Json& item = value[i];
        const bool placed = item.is_array() && item.size() == 2 && item[0].is_number();
        Gradient::Key key{static_cast<float>(i) / static_cast<float>(std::max<std::size_t>(value.size() - 1, 1)), {}};
        if (placed) key.at = item[0].get<float>();
        ReadData(placed ? item[1] : item, key.color, reader);
        keys.push_back(key);
    }
    out = Gradient(std::move(keys));
}

}  // namespace engine
