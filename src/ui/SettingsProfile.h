#pragma once

#include <boost/describe/class.hpp>

#include <array>
#include <optional>
#include <string>
#include <string_view>
#include <utility>

namespace ui {

/// Everything that the player can set. It is stored as JSON with these names, which therefore stay as they are. What a
/// stored text lacks gets the values below; 9999 means the last option there is.
struct SettingsProfile {
    int fpsIndex = 9999;             // 30, 60, 120, 240 pictures a second, or no limit
    int resolutionIndex = 9999;      // only stored: the resolution is kept by its size, see KordavelRunner
    int refreshRateIndex = 0;        // counted from the highest
    int antiAliasingIndex = 9999;    // none, 2, 4 or 8 samples
    int shadowModeIndex = 9999;      // none, hard, soft
    int shadowDistanceIndex = 9999;  // low to ultra, as is the next one
    int shadowResolutionIndex = 9999;
    int textureResolutionIndex = 0;  // full, half, quarter, eighth
    float mouseSensivity = 0;        // 0..1, as are brightness and the volumes
    bool inverseYaxis = false;
    float brightness = 0.5f;  // 0.5: as made
    bool fullscreen = true;
    bool vsync = false;
    bool useProductFillOutlineHelper = true;
    std::array<bool, 30> rendererFeatures = Filled<30>(true);  // the first: edges are smoothed without samples
    float masterVolume = 1;
    std::array<float, 10> audioMixerVolume = Filled<10>(1.0f);  // of the runner's audioMixerConfigs
    float ambientVolume = 1, menuMusicVolume = 1, gameMusicVolume = 1;
    float footstepsVolumeMultiplier = 1;
    std::array<bool, 10> customBoolean{};  // the first: no blur and no colour fringes
    std::array<float, 10> customFloat{};
    std::array<int, 10> customInteger{};

    bool operator==(const SettingsProfile&) const = default;
    /// Whether both ask for the same graphics. Display, frame rate and brightness don't count.
    bool CompareGraphicQuality(const SettingsProfile& other) const;
    void CopyGraphicQuality(const SettingsProfile& from);
    /// Brings every choice into its range.
    void Limit();

    /// By its name, an element of a list as "audioMixerVolume/0". Null when there is no such setting of that type; T is
    /// int, float or bool.
    template <class T>
    const T* Find(std::string_view setting) const;
    template <class T>
    T* Find(std::string_view setting) {
        return const_cast<T*>(std::as_const(*this).Find<T>(setting));
    }

    std::string ToText() const;
    /// None, and a line in the log, when the text can't be read at all. A list of another length is replaced whole.
    static std::optional<SettingsProfile> FromText(const std::string& text);

private:
    template <std::size_t N, class T>
    static constexpr std::array<T, N> Filled(T value) {
        std::array<T, N> all;
        all.fill(value);
        return all;
    }

    BOOST_DESCRIBE_CLASS(SettingsProfile, (),
                         (fpsIndex, resolutionIndex, refreshRateIndex, antiAliasingIndex, shadowModeIndex,
                          shadowDistanceIndex, shadowResolutionIndex, textureResolutionIndex, mouseSensivity,
                          inverseYaxis, brightness, fullscreen, vsync, useProductFillOutlineHelper, rendererFeatures,
                          masterVolume, audioMixerVolume, ambientVolume, menuMusicVolume, gameMusicVolume,
                          footstepsVolumeMultiplier, customBoolean, customFloat, customInteger),
                         (), ())
};

}  // namespace ui
