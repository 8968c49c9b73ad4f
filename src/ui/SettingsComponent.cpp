#include "ui/SettingsComponent.h"

#include "core/GameSettings.h"
#include "engine/data/DataCheck.h"
#include "engine/data/describe.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"

namespace ui {

using namespace engine;

REGISTER_COMPONENT(SettingsComponentSlider)
REGISTER_COMPONENT(SettingsComponentToggle)
REGISTER_COMPONENT(SettingsComponentDropdown)
REGISTER_COMPONENT(RefreshRateController)
REGISTER_COMPONENT(QualitySettingsController)
REGISTER_COMPONENT(ResolutionLoad)

namespace {

/// A size as players read it, kept together in texts from right to left.
std::string SizeText(Int2 size) { return std::to_string(size.x) + " × " + std::to_string(size.y); }

const bool checked = DataCheck::RegisterObjects([](const SceneObject& root, DataReader& reader) {
    for (const SettingsComponent* control : root.GetComponentsInChildren<SettingsComponent>(true))
        if (const std::string name = control->MisspeltName(); !name.empty())
            reader.Problem(control->Object().Path() + ": there is no setting '" + name + "'");
});

}  // namespace

std::string SettingsComponent::MisspeltName() const {
    const SettingsProfile known;
    for (const std::string& name : {setting, usableWith, usableWithout})
        if (!name.empty() && !known.Find<bool>(name) && !known.Find<int>(name) && !known.Find<float>(name)) return name;
    return "";
}

void SettingsComponent::WhenCreated() { KordavelRunner::onViewChanged.Add(this, &SettingsComponent::Refresh); }

void SettingsComponent::Refresh() {
    const auto* runner = KordavelRunner::Instance();
    if (!runner) return;
    const SettingsProfile& settings = runner->GetNotAppliedSettings();
    const auto isOn = [&](const std::string& other) {
        const bool* on = settings.Find<bool>(other);
        const int* index = settings.Find<int>(other);
        return (on && *on) || (index && *index != 0);
    };
    if (auto* control = GetComponent<Control>())
        control->SetInteractable((usableWith.empty() || isOn(usableWith)) && !isOn(usableWithout));
    UpdateComponent(settings);
}

template <class T>
T SettingsComponent::Value(const SettingsProfile& settings) const {
    const T* value = settings.Find<T>(setting);
    return value ? *value : T();
}

template <class T>
void SettingsComponent::OnValueChanged(T value) {
    auto* runner = KordavelRunner::Instance();
    if (!runner) return;
    if (autoApply) runner->Set(setting, value);
    else runner->Edit(setting, value);
}

void SettingsComponentSlider::WhenCreated() {
    SettingsComponent::WhenCreated();
    Slider& slider = Need<Slider>();
    slider.least = 0;
    slider.most = 100;
    slider.whole = true;
    slider.onChange.Add(this, [this](float value) { OnValueChanged(value / 100); });
}

void SettingsComponentSlider::UpdateComponent(const SettingsProfile& settings) {
    Need<Slider>().SetQuietly(Value<float>(settings) * 100);
}

void SettingsComponentToggle::WhenCreated() {
    SettingsComponent::WhenCreated();
    Need<Toggle>().onChange.Add(this, [this](bool on) { OnValueChanged(on); });
}

void SettingsComponentToggle::UpdateComponent(const SettingsProfile& settings) {
    Need<Toggle>().SetQuietly(Value<bool>(settings));
}

void SettingsComponentDropdown::WhenCreated() {
    SettingsComponent::WhenCreated();
    const auto choose = [this](int index) { OnValueChanged(index); };
    if (auto* list = GetComponent<Dropdown>()) list->onChange.Add(this, choose);
    else Need<ToggleGroup>().onChange.Add(this, choose);
}

void SettingsComponentDropdown::UpdateComponent(const SettingsProfile& settings) {
    const int index = Value<int>(settings);
    if (auto* list = GetComponent<Dropdown>()) list->SetQuietly(index);
    else Need<ToggleGroup>().ChooseQuietly(index);
}

void RefreshRateController::WhenCreated() {
    SettingsComponent::WhenCreated();
    Dropdown& list = Need<Dropdown>();
    list.onChange.Add(
        this, [this, &list](int index) { OnValueChanged(static_cast<int>(list.Options().size()) - 1 - index); });
}

void RefreshRateController::UpdateComponent(const SettingsProfile& settings) {
    std::vector<Phrase> options;
    for (const int rate : KordavelRunner::Instance()->RefreshRates(settings.fullscreen))
        options.emplace_back(std::to_string(rate) + " Hz");
    const int highest = static_cast<int>(options.size()) - 1;
    Dropdown& list = Need<Dropdown>();
    list.SetOptions(std::move(options));
    list.SetQuietly(highest - Value<int>(settings));
}

void QualitySettingsController::WhenCreated() {
    SettingsComponent::WhenCreated();
    Need<Dropdown>().onChange.Add(this, [](int index) { KordavelRunner::Instance()->UsePreset(index); });
}

void QualitySettingsController::UpdateComponent(const SettingsProfile&) {
    const KordavelRunner& runner = *KordavelRunner::Instance();
    std::vector<Phrase> options;
    for (const char* name : {"Low", "Medium", "High"})
        options.push_back(Phrase::Entry(std::string("NewSettingsMenu/") + name));
    const int preset = runner.ShownPreset();
    if (preset == runner.PresetCount()) options.push_back(Phrase::Entry("NewSettingsMenu/Custom"));
    Dropdown& list = Need<Dropdown>();
    list.SetOptions(std::move(options));
    list.SetQuietly(preset);
}

void ResolutionLoad::WhenCreated() {
    SettingsComponent::WhenCreated();
    Need<Dropdown>().onChange.Add(
        this, [this](int index) { KordavelRunner::Instance()->SetResolution(sizes[static_cast<std::size_t>(index)]); });
}

void ResolutionLoad::UpdateComponent(const SettingsProfile&) {
    const Int2 now = KordavelRunner::Instance()->GetResolution(), display = Window::Desktop().size;
    sizes = {now};
    if (const auto* game = core::GameSettings::Instance())
        for (const std::string& text : game->resolutionList) {
            const Int2 size = KordavelRunner::ReadResolution(text);
            if (size != now && (display.x == 0 || (size.x <= display.x && size.y <= display.y))) sizes.push_back(size);
        }
    std::sort(sizes.begin(), sizes.end(),
              [](Int2 a, Int2 b) { return std::int64_t{a.x} * a.y < std::int64_t{b.x} * b.y; });
    std::vector<Phrase> options;
    for (const Int2 size : sizes) options.emplace_back(SizeText(size));
    Dropdown& list = Need<Dropdown>();
    list.SetOptions(std::move(options));
    list.SetQuietly(static_cast<int>(std::find(sizes.begin(), sizes.end(), now) - sizes.begin()));
}

}  // namespace ui
