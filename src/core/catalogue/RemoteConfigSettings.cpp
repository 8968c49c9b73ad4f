/*
 * Copies remote_config.json into the configuration asset and keeps the pointers behind both
 * Instance methods. The asset enters itself when it is loaded; the component does so when it is
 * created, and then reads the file at once. A missing or unreadable file leaves the asset
 * untouched.
 */
#include "core/catalogue/RemoteConfigSettings.h"

#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/data/describe.h"
#include "engine/data/json.h"
#include "engine/storage/UserFiles.h"

#include <nlohmann/json.hpp>

#include <charconv>

namespace core {
namespace {

engine::Ref<RemoteConfigSettings> settings;
engine::Ref<RemoteConfigScriptableObject> values;

/// "3,10,17"; none when any part is no whole number.
std::optional<std::vector<int>> ParseDays(std::string_view text) {
    std::vector<int> days;
    // For "3,10" the first round reads 3 and cuts two characters, leaving "10". An empty text
    // skips the loop and gives an empty list, which counts as valid. Blanks are refused, as
    // from_chars doesn't skip them.
    while (!text.empty()) {
        int day = 0;
        const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), day);
        if (error != std::errc() || (end != text.data() + text.size() && *end != ',')) return {};
        days.push_back(day);
        // The last number has no comma after it, so the cut is limited to what is left.
        text.remove_prefix(std::min<std::size_t>(text.size(), end - text.data() + 1));
    }
    return days;
}

}  // namespace

REGISTER_ASSET(RemoteConfigScriptableObject)
REGISTER_COMPONENT(RemoteConfigSettings)

RemoteConfigScriptableObject* RemoteConfigScriptableObject::Instance() { return values; }

void RemoteConfigScriptableObject::WhenLoaded() { values = this; }

RemoteConfigSettings* RemoteConfigSettings::Instance() { return settings; }

void RemoteConfigSettings::WhenCreated() {
    // A later component removes itself before it can replace the first or read the file.
    if (settings) return engine::Destroy(&Object());
    settings = this;
    engine::World::Get().KeepThroughScenes(Object());
    UpdateRemoteConfig();
}

void RemoteConfigSettings::UpdateRemoteConfig() {
    const std::filesystem::path file = engine::UserFolder() / "remote_config.json";
    if (!std::filesystem::exists(file)) {
        engine::LogInfo("No settings loaded this session and no local cache file exists; using default values.");
        return;
    }
    try {
        const engine::Json found = engine::ReadJson(file);
        RemoteConfigScriptableObject& config = *clothingRemoteConfigScriptableObject;
        // Everything is read before anything is assigned: a value of the wrong type throws here,
        // and the asset is never left half updated.
        const std::string date =
            clothingPassTest ? "07/01/2024 00:00:00" : found.value("ClothingPassSeasonStartDate", "");
        const int firstDay = found.value("adActiveDay", 0);
        const bool isMidday = found.value("isMiddayInterstitialAdActive", false);
        const auto days = ParseDays(found.value("middayInterstitialDisabledDayList", ""));
        if (!days) engine::LogWarning(file.string(), ": middayInterstitialDisabledDayList is no list such as 3,10,17");
        config.ClothingPassSeasonStartDate = date;
        config.adActiveDay = firstDay;
        config.isMiddayInterstitialAdActive = isMidday;
        // A malformed list costs only itself: the old days stay while the other values are taken
        // over.
        if (days) config.middayInterstitialDisabledDayList = *days;
        config.RemoteConfigSettingsLoaded = true;
    } catch (const std::exception& e) {
        engine::LogWarning("The remote configuration stays as it is: ", e.what());
    }
}

}  // namespace core
