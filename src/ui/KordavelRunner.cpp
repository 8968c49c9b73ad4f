#include "ui/KordavelRunner.h"

#include "engine/base/log.h"
#include "engine/data/describe.h"
#include "engine/graphics/GraphicsSettings.h"
#include "engine/graphics/ScreenEffects.h"
#include "engine/sound/Mixer.h"
#include "engine/storage/KeyValues.h"
#include "engine/time/Time.h"
#include "ui/LanguageLoad.h"

#include <cstdio>

namespace ui {

using namespace engine;

REGISTER_COMPONENT(KordavelRunner, -900)

namespace {
Ref<KordavelRunner> instance;
constexpr const char *resolutionKey = "PLAYER_RESOLUTION", *windowKey = "PLAYER_WINDOW";

/// None when the display can't show it: it may have been another one, or a damaged file.
Int2 StoredSize(const char* key) {
    const Int2 size = KordavelRunner::ReadResolution(KeyValues::GetText(key)), display = Window::Desktop().size;
    return display.x > 0 && (size.x > display.x || size.y > display.y) ? Int2(0) : size;
}
Int2 StoredResolution(bool fullscreen) {
    const Int2 dragged = fullscreen ? Int2(0) : StoredSize(windowKey);
    return dragged.y > 0 ? dragged : StoredSize(resolutionKey);
}
std::string SizeValue(Int2 size) { return std::to_string(size.x) + "x" + std::to_string(size.y); }
}  // namespace

KordavelRunner* KordavelRunner::Instance() { return instance; }

void KordavelRunner::WhenCreated() {
    if (instance) return engine::Destroy(&Object());
    instance = this;
    World::Get().KeepThroughScenes(Object());
    LanguageLoad::SetLocale();
    const std::string stored = KeyValues::GetText(DefaultSaveKey);
    const SettingsProfile profile =
        stored.empty() ? defaultSettings : SettingsProfile::FromText(stored).value_or(defaultSettings);
    if (keepsWindow) {
        appliedSettings = profile;
        shown = WantedDisplay();
        givenSize = GraphicsSettings::Current().resolution;
    }
    SetSettings(profile);
}

// Changes

template <class T>
void KordavelRunner::Set(std::string_view setting, T value) {
    T* applied = appliedSettings.Find<T>(setting);
    if (!applied) return LogError("There is no setting '", setting, "' of this type.");
    *applied = value;
    appliedSettings.Limit();
    *viewSettings.Find<T>(setting) = *applied;
    Finish();
}
template void KordavelRunner::Set(std::string_view, int);
template void KordavelRunner::Set(std::string_view, float);
template void KordavelRunner::Set(std::string_view, bool);

template <class T>
void KordavelRunner::Edit(std::string_view setting, T value) {
    T* edited = viewSettings.Find<T>(setting);
    if (!edited) return LogError("There is no setting '", setting, "' of this type.");
    *edited = value;
    onViewChanged.Raise();
}
template void KordavelRunner::Edit(std::string_view, int);
template void KordavelRunner::Edit(std::string_view, float);
template void KordavelRunner::Edit(std::string_view, bool);

void KordavelRunner::SetSettings(const SettingsProfile& profile) {
    appliedSettings = profile;
    appliedSettings.Limit();
    viewSettings = appliedSettings;
    Finish();
}

void KordavelRunner::ResetSettings() {
    SetSettings(defaultSettings);
    onResetSettings.Raise();
}

void KordavelRunner::UndoSettings() {
    viewSettings = appliedSettings;
    onViewChanged.Raise();
}

void KordavelRunner::Finish() {
    TakeEffect();
    KeyValues::SetText(DefaultSaveKey, appliedSettings.ToText());
    KeyValues::Save();
    onViewChanged.Raise();
    onApplySettings.Raise();
}

// Quality

int KordavelRunner::ShownPreset() const {
    int index = 0;
    while (index < PresetCount() && !viewSettings.CompareGraphicQuality(qualitySettings[index])) ++index;
    return index;
}

void KordavelRunner::UsePreset(int index) {
    if (index < 0 || index >= PresetCount()) return;
    appliedSettings.CopyGraphicQuality(qualitySettings[index]);
    viewSettings.CopyGraphicQuality(qualitySettings[index]);
    Finish();
}

bool KordavelRunner::Resembles(int preset, bool withShadowResolution) const {
    if (preset >= PresetCount()) return false;
    const SettingsProfile &now = appliedSettings, &other = qualitySettings[preset];
    return now.shadowModeIndex == other.shadowModeIndex && now.textureResolutionIndex == other.textureResolutionIndex &&
           now.antiAliasingIndex == other.antiAliasingIndex &&
           (!withShadowResolution || now.shadowResolutionIndex == other.shadowResolutionIndex);
}

// Effects

void KordavelRunner::TakeEffect() {
    constexpr int caps[] = {30, 60, 120, 240, 0};
    constexpr Smoothing samples[] = {Smoothing::Off, Smoothing::Samples2, Smoothing::Samples4, Smoothing::Samples8};
    constexpr float distances[] = {14, 21, 30, 40};
    const SettingsProfile& wanted = appliedSettings;
    GraphicsSettings graphics = GraphicsSettings::Current();
    graphics.frameCap = caps[std::clamp(wanted.fpsIndex, 0, 4)];
    graphics.verticalSync = wanted.vsync;
    graphics.smoothing = samples[wanted.antiAliasingIndex];
    if (graphics.smoothing == Smoothing::Off && wanted.rendererFeatures[0]) graphics.smoothing = Smoothing::Fast;
    graphics.shadows = static_cast<ShadowKind>(wanted.shadowModeIndex);
    graphics.shadowDistance = distances[wanted.shadowDistanceIndex];
    graphics.shadowSize = 512 << wanted.shadowResolutionIndex;
    graphics.textureReduction = wanted.textureResolutionIndex;
    graphics.brightness = wanted.brightness * 4 - 2;
    GraphicsSettings::Apply(graphics);
    ScreenEffects::keepsSharp = wanted.customBoolean[0];
    if (const Display display = WantedDisplay(); display != shown) Show(display);

    const auto decibels = [](float volume) { return 20 * std::log10(volume + 0.0001f); };
    Mixer::masterVolume = wanted.masterVolume;
    for (std::size_t i = 0; i < std::min(audioMixerConfigs.size(), wanted.audioMixerVolume.size()); ++i)
        Mixer::SetVolume(audioMixerConfigs[i], decibels(wanted.audioMixerVolume[i]));
    for (const std::string& group : gameMusicGroups) Mixer::SetVolume(group, decibels(wanted.gameMusicVolume));
}

KordavelRunner::Display KordavelRunner::WantedDisplay() const {
    Display display{StoredResolution(appliedSettings.fullscreen), appliedSettings.fullscreen, 0};
    // The rate is the display's own business unless pictures follow it.
    if (const std::vector<int> rates = RefreshRates(display.fullscreen); appliedSettings.vsync && rates.size() > 1) {
        const int highest = static_cast<int>(rates.size()) - 1;
        display.refreshRate = rates[std::clamp(highest - appliedSettings.refreshRateIndex, 0, highest)];
    }
    return display;
}

void KordavelRunner::Show(const Display& wanted) {
    shown = wanted;
    const Window::DisplayMode desktop = Window::Desktop();
    GraphicsSettings graphics = GraphicsSettings::Current();
    const bool isKnown = wanted.resolution.y > 0;
    graphics.renderScale = 1;
    graphics.refreshRate = wanted.refreshRate;
    if (isKnown) graphics.resolution = wanted.resolution;
    if (!wanted.fullscreen) {
        graphics.windowMode = WindowMode::Windowed;
        if (!isKnown) graphics.resolution = GraphicsSettings().resolution;  // as at the first start
    } else if (desktop.size.y > 0) {
        // Only another refresh rate makes the display change its mode.
        const bool ownRate = wanted.refreshRate == 0 || wanted.refreshRate == desktop.refreshRate;
        graphics.windowMode = ownRate ? WindowMode::Borderless : WindowMode::FullScreen;
        if (isKnown) graphics.renderScale = std::min(1.0f, float(wanted.resolution.y) / float(desktop.size.y));
        graphics.resolution = desktop.size;
    } else graphics.windowMode = WindowMode::Borderless;
    GraphicsSettings::Apply(graphics);
    givenSize = GraphicsSettings::Current().resolution;
}

Int2 KordavelRunner::ReadResolution(const std::string& text) {
    Int2 size{0};
    char rest = 0;
    const bool isSize = std::sscanf(text.c_str(), "%5dx%5d%c", &size.x, &size.y, &rest) == 2;
    return isSize && size.x > 0 && size.y > 0 ? size : Int2(0);
}

Int2 KordavelRunner::GetResolution() const {
    if (const Int2 stored = StoredResolution(appliedSettings.fullscreen); stored.y > 0) return stored;
    return GraphicsSettings::Current().resolution;
}

void KordavelRunner::SetResolution(Int2 size) {
    KeyValues::SetText(resolutionKey, SizeValue(size));
    KeyValues::Remove(windowKey);
    Finish();
}

/// The window goes through other sizes on its way out of full screen, so only one that lasts is the player's.
void KordavelRunner::EachFrame() {
    constexpr double lasts = 1;  // seconds
    const GraphicsSettings& graphics = GraphicsSettings::Current();
    const bool isWindow = graphics.windowMode == WindowMode::Windowed && !shown.fullscreen;
    if (!isWindow || graphics.resolution != windowSize) {
        windowSize = graphics.resolution;
        windowSizeSince = Time::realNow;
    } else if (givenSize != windowSize && Time::realNow > windowSizeSince + lasts) {
        shown.resolution = givenSize = windowSize;
        KeyValues::SetText(windowKey, SizeValue(windowSize));
        KeyValues::Save();
        onViewChanged.Raise();
    }
}

std::vector<int> KordavelRunner::RefreshRates(bool fullscreen) const {
    const Window::DisplayMode desktop = Window::Desktop();
    std::vector<int> rates;
    if (fullscreen)
        for (const Window::DisplayMode& mode : Window::DisplayModes())
            if (mode.size == desktop.size && mode.refreshRate > 0) rates.push_back(mode.refreshRate);
    std::sort(rates.begin(), rates.end());
    if (rates.empty()) rates.push_back(desktop.refreshRate > 0 ? desktop.refreshRate : 60);  // some displays don't tell
    return rates;
}

}  // namespace ui
