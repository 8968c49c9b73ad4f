#include "ui/SettingsProfile.h"

#include "engine/base/log.h"
#include "engine/data/describe.h"

#include <nlohmann/json.hpp>

#include <algorithm>
#include <charconv>

namespace ui {
namespace {

using engine::Json;
using Members = boost::describe::describe_members<SettingsProfile, boost::describe::mod_public>;

constexpr int SettingsProfile::*graphics[] = {
    &SettingsProfile::antiAliasingIndex, &SettingsProfile::shadowModeIndex, &SettingsProfile::shadowDistanceIndex,
    &SettingsProfile::shadowResolutionIndex, &SettingsProfile::textureResolutionIndex};
constexpr int last[] = {3, 2, 3, 3, 3};  // option of each

template <class T>
Json ToJson(const T& value) {
    if constexpr (std::is_same_v<T, float>) {
        // The shortest number that gives the same float: 0.37 rather than 0.3700000047683716.
        char digits[32];
        const auto end = std::to_chars(digits, digits + sizeof digits, value).ptr;
        double exact = 0;
        std::from_chars(digits, end, exact);
        return exact;
    } else if constexpr (engine::detail::IsArray<T>::value) {
        Json list = Json::array();
        for (const auto& one : value) list.push_back(ToJson(one));
        return list;
    } else return value;
}

}  // namespace

bool SettingsProfile::CompareGraphicQuality(const SettingsProfile& other) const {
    return std::all_of(std::begin(graphics), std::end(graphics),
                       [&](auto choice) { return this->*choice == other.*choice; }) &&
           rendererFeatures == other.rendererFeatures;
}

void SettingsProfile::CopyGraphicQuality(const SettingsProfile& from) {
    for (const auto choice : graphics) this->*choice = from.*choice;
    rendererFeatures = from.rendererFeatures;
}

void SettingsProfile::Limit() {
    for (std::size_t i = 0; i < std::size(graphics); ++i)
        this->*graphics[i] = std::clamp(this->*graphics[i], 0, last[i]);
    for (float* share : {&mouseSensivity, &brightness, &masterVolume, &ambientVolume, &menuMusicVolume,
                         &gameMusicVolume, &footstepsVolumeMultiplier})
        *share = std::clamp(*share, 0.0f, 1.0f);
    for (float& volume : audioMixerVolume) volume = std::clamp(volume, 0.0f, 1.0f);
}

template <class T>
const T* SettingsProfile::Find(std::string_view setting) const {
    const std::size_t slash = std::min(setting.find('/'), setting.size());
    const T* found = nullptr;
    boost::mp11::mp_for_each<Members>([&](auto d) {
        if (setting.substr(0, slash) != d.name) return;
        const auto& member = this->*d.pointer;
        using Member = std::decay_t<decltype(member)>;
        if constexpr (std::is_same_v<Member, T>) {
            if (slash == setting.size()) found = &member;
        } else if constexpr (engine::detail::IsArray<Member>::value) {
            if constexpr (std::is_same_v<typename Member::value_type, T>) {
                std::size_t index = member.size();
                if (slash < setting.size())
                    std::from_chars(setting.data() + slash + 1, setting.data() + setting.size(), index);
                if (index < member.size()) found = &member[index];
            }
        }
    });
    return found;
}
template const int* SettingsProfile::Find(std::string_view) const;
template const float* SettingsProfile::Find(std::string_view) const;
template const bool* SettingsProfile::Find(std::string_view) const;

std::string SettingsProfile::ToText() const {
    Json text = Json::object();
    boost::mp11::mp_for_each<Members>([&](auto d) { text[d.name] = ToJson(this->*d.pointer); });
    return text.dump();
}

std::optional<SettingsProfile> SettingsProfile::FromText(const std::string& text) {
    const Json stored = Json::parse(text, nullptr, false);
    if (!stored.is_object()) {
        engine::LogWarning("The stored settings can't be read; the usual ones are taken.");
        return {};
    }
    SettingsProfile profile;
    engine::DataReader reader("the stored settings");
    boost::mp11::mp_for_each<Members>([&](auto d) {
        const auto found = stored.find(d.name);
        if (found == stored.end()) return;
        const engine::DataReader::Inside inside(reader, d.name);
        ReadData(*found, profile.*d.pointer, reader);
    });
    return profile;
}

}  // namespace ui
