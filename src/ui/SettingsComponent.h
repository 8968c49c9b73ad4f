#pragma once

#include "engine/ui/Dropdown.h"
#include "ui/KordavelRunner.h"

namespace ui {

/// Binds the control beside it to one of the player's settings:
///
///     "Slider": { "showsValue": true }, "SettingsComponentSlider": { "setting": "masterVolume", "autoApply": true }
///
/// Without autoApply the change waits until the player applies it: see SettingsUI.
class SettingsComponent : public engine::Component {
public:
    /// A name that no setting has; empty when all are known.
    std::string MisspeltName() const;

protected:
    void WhenCreated() override;
    void WhenEnabled() override { Refresh(); }
    virtual void UpdateComponent(const SettingsProfile& settings) = 0;

    template <class T>
    T Value(const SettingsProfile& settings) const;
    template <class T>
    void OnValueChanged(T value);

    bool autoApply = false;

private:
    void Refresh();

    std::string setting;        // for its name see SettingsProfile::Find
    std::string usableWith;     // another setting without which this one means nothing: it must not be off or 0
    std::string usableWithout;  // the other way round

    BOOST_DESCRIBE_CLASS(SettingsComponent, (engine::Component), (), (autoApply), (setting, usableWith, usableWithout))
};

/// A share of 1, shown as 0 to 100.
class SettingsComponentSlider : public SettingsComponent {
protected:
    void WhenCreated() override;
    void UpdateComponent(const SettingsProfile& settings) override;

    BOOST_DESCRIBE_CLASS(SettingsComponentSlider, (SettingsComponent), (), (), ())
};

class SettingsComponentToggle : public SettingsComponent {
protected:
    void WhenCreated() override;
    void UpdateComponent(const SettingsProfile& settings) override;

    BOOST_DESCRIBE_CLASS(SettingsComponentToggle, (SettingsComponent), (), (), ())
};

/// One of several options: beside a Dropdown, or beside a ToggleGroup for two or three of them.
class SettingsComponentDropdown : public SettingsComponent {
protected:
    void WhenCreated() override;
    void UpdateComponent(const SettingsProfile& settings) override;

    BOOST_DESCRIBE_CLASS(SettingsComponentDropdown, (SettingsComponent), (), (), ())
};

/// Offers what the display can do. The highest rate is stored as 0.
class RefreshRateController : public SettingsComponent {
protected:
    void WhenCreated() override;
    void UpdateComponent(const SettingsProfile& settings) override;

    BOOST_DESCRIBE_CLASS(RefreshRateController, (SettingsComponent), (), (), ())
};

/// Sets all graphics at once, to one of the runner's presets. "Custom" is shown exactly while they equal none.
class QualitySettingsController : public SettingsComponent {
protected:
    void WhenCreated() override;
    void UpdateComponent(const SettingsProfile& settings) override;

    BOOST_DESCRIBE_CLASS(QualitySettingsController, (SettingsComponent), (), (), ())
};

/// Offers those of the game settings' resolutions that the display can show.
class ResolutionLoad : public SettingsComponent {
protected:
    void WhenCreated() override;
    void UpdateComponent(const SettingsProfile& settings) override;

private:
    std::vector<engine::Int2> sizes;

    BOOST_DESCRIBE_CLASS(ResolutionLoad, (SettingsComponent), (), (), ())
};

}  // namespace ui
