#pragma once

#include "engine/graphics/Window.h"
#include "engine/object/object.h"
#include "ui/SettingsProfile.h"

namespace ui {

/// Holds the player's settings for the whole run of the program, gives them their effect, and stores them with every
/// change. It comes with the main menu; a scene that was started without that has none.
///
///     ui::KordavelRunner::onApplySettings.AddWhileEnabled(this, &Radio::UpdateVolume);  // reads appliedSettings
///     if (auto* settings = ui::KordavelRunner::Instance()) settings->Set("gameMusicVolume", 0.5f);
class KordavelRunner : public engine::Component {
public:
    static constexpr const char* DefaultSaveKey = "Kordavel::Player";
    static KordavelRunner* Instance();

    SettingsProfile appliedSettings;  // in force, and stored
    static inline engine::Event<> onApplySettings;
    static inline engine::Event<> onResetSettings;  // the player went back to the defaults; comes after the other
    static inline engine::Event<> onViewChanged;    // for the controls of settings screens

    /// Changes one setting at once. T is int, float or bool; for the names see SettingsProfile::Find.
    template <class T>
    void Set(std::string_view setting, T value);
    void SetSettings(const SettingsProfile& profile);
    void ResetSettings();

    // Settings screens show and edit a copy, which counts when it is applied.
    const SettingsProfile& GetNotAppliedSettings() const { return viewSettings; }
    template <class T>
    void Edit(std::string_view setting, T value);
    bool IsDirty() const { return viewSettings != appliedSettings; }
    void ApplySettings() { SetSettings(SettingsProfile(viewSettings)); }
    void UndoSettings();

    // Low, medium and high quality.
    int PresetCount() const { return static_cast<int>(qualitySettings.size()); }
    int ShownPreset() const;  // the one that the screen's copy equals; PresetCount(): none
    void UsePreset(int index);
    bool IsLow() const { return Resembles(0, false); }
    bool IsMedium() const { return Resembles(1, true); }

    /// Of the window; in full screen the world is drawn in that size, and the interface in the display's own. Kept as
    /// "PLAYER_RESOLUTION", and a size to which the player dragged the window as "PLAYER_WINDOW".
    engine::Int2 GetResolution() const;
    void SetResolution(engine::Int2 size);
    static engine::Int2 ReadResolution(const std::string& text);  // "1280x720"; zeros when it is no size
    /// What the display offers at its own size, the highest last. In a window only the display's own.
    std::vector<int> RefreshRates(bool fullscreen) const;

    /// The command line chose the window: it stays as it is until the player sets another.
    static inline bool keepsWindow = false;

protected:
    void WhenCreated() override;
    void EachFrame() override;

private:
    struct Display {
        engine::Int2 resolution{0};
        bool fullscreen = false;
        int refreshRate = 0;  // 0: the display's own
        bool operator==(const Display&) const = default;
    };
    Display WantedDisplay() const;
    void Show(const Display& wanted);
    void TakeEffect();
    void Finish();
    bool Resembles(int preset, bool withShadowResolution) const;

    SettingsProfile defaultSettings;
    std::vector<SettingsProfile> qualitySettings;  // only their graphics count
    std::vector<std::string> audioMixerConfigs;    // groups of the mixer that have a volume in the profile
    std::vector<std::string> gameMusicGroups;      // groups that follow the volume of the shop's music
    SettingsProfile viewSettings;
    Display shown;
    engine::Int2 givenSize{0}, windowSize{0};  // what the window got here, and what it has
    double windowSizeSince = 0;                // real time

    BOOST_DESCRIBE_CLASS(KordavelRunner, (engine::Component), (ApplySettings, UndoSettings, ResetSettings), (),
                         (defaultSettings, qualitySettings, audioMixerConfigs, gameMusicGroups))
};

}  // namespace ui
