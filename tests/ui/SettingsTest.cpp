#include "core/input/InputManager.h"
#include "engine/graphics/GraphicsSettings.h"
#include "engine/sound/Mixer.h"
#include "engine/storage/KeyValues.h"
#include "engine/text/Texts.h"
#include "screens/FerrowLogo.h"
#include "support/Screen.h"
#include "support/TestWorld.h"
#include "ui/HeadbobSettingsToggle.h"
#include "ui/KordavelRunner.h"

#include <gmock/gmock.h>

#include <algorithm>

using engine::GraphicsSettings;
using engine::KeyValues;
using testing::HasSubstr;
using testing::Not;

namespace ui {
namespace {

const std::string panel = "Menu/Settings/Panel/";

/// The real menu with its settings screen open.
class SettingsTest : public TestWorld {
protected:
    SettingsTest() { Start(); }
    ~SettingsTest() override {
        engine::Texts::SetLanguage("en");
        GraphicsSettings::Apply({});
    }

    /// As if the program had been closed and started again.
    void Start() {
        engine::Loop::Reset();
        screens::FerrowLogo::gameOpenedFirstTime = true;
        ASSERT_TRUE(engine::Scenes::Load("menu"));
        RunSeconds(0.5f);
        Click("Menu/Buttons/Settings");
        RunSeconds(0.5f);
    }
    static void Open(const std::string& page) { Click(panel + "Sections/" + page); }
    static std::string Control(const std::string& page, const std::string& row) {
        return panel + "Pages/" + page + "/" + row + "/Control";
    }
    template <class T>
    static T& Part(const std::string& path) {
        return *Find(path).template GetComponent<T>();
    }
    static KordavelRunner& Runner() { return *KordavelRunner::Instance(); }
};

TEST_F(SettingsTest, WhatIsSetCountsAtOnceAndAtTheNextStart) {
    int applied = 0;
    KordavelRunner::onApplySettings.Add(&Runner(), [&] { ++applied; });
    Open("Sound");
    Part<engine::Slider>(Control("Sound", "Master volume")).SetValue(37);
    Part<engine::Slider>(Control("Sound", "Effects")).SetValue(50);
    EXPECT_EQ(applied, 2);
    EXPECT_FLOAT_EQ(engine::Mixer::masterVolume, 0.37f);
    EXPECT_NEAR(engine::Mixer::Volume("Effects"), -6.02f, 0.01f);
    EXPECT_THAT(KeyValues::GetText("Kordavel::Player"), HasSubstr("\"masterVolume\":0.37,"));
    Open("Picture");
    Click(Control("Picture", "Full screen"));
    Part<engine::Dropdown>(Control("Picture", "Resolution")).SetValue(2);
    Open("Game");
    Click(Control("Game", "Head bob"));
    Open("Language");
    const auto& languages = engine::Texts::Languages();
    Part<engine::Dropdown>(Control("Language", "Language"))
        .SetValue(int(std::ranges::find(languages, "tr") - languages.begin()));
    RunFrames(2);
    EXPECT_THAT(Screen(), HasSubstr("Ayarlar"));

    GraphicsSettings::Apply({});
    engine::Texts::SetLanguage("en");
    Start();
    EXPECT_FLOAT_EQ(Runner().appliedSettings.masterVolume, 0.37f);
    EXPECT_EQ(GraphicsSettings::Current().windowMode, engine::WindowMode::Windowed);
    EXPECT_EQ(GraphicsSettings::Current().resolution, engine::Int2(1600, 900));
    EXPECT_THAT(Screen(), HasSubstr("1600 × 900"));
    EXPECT_FALSE(HeadbobSettingsToggle::IsOn());
    EXPECT_EQ(engine::Texts::Language(), "tr");
}

TEST_F(SettingsTest, GraphicsWaitToBeAppliedAndArePresetsOrCustom) {
    Open("Graphics");
    auto& quality = Part<engine::Dropdown>(Control("Graphics", "Quality"));
    const engine::SceneObject& bunting = *engine::World::Get().Find("Bunting over the street");
    quality.SetValue(0);
    EXPECT_TRUE(Runner().IsLow());
    EXPECT_FALSE(bunting.IsActive());
    EXPECT_EQ(GraphicsSettings::Current().smoothing, engine::Smoothing::Off);
    quality.SetValue(1);
    EXPECT_TRUE(Runner().IsMedium());
    EXPECT_TRUE(bunting.IsActive());
    EXPECT_EQ(quality.ShownText(), "Medium");
    EXPECT_EQ(quality.Options().size(), 3u);
    EXPECT_FALSE(Runner().IsDirty());

    Click(Control("Graphics", "Shadows") + "/Shadow_NoShadows");
    EXPECT_EQ(quality.ShownText(), "Custom");
    EXPECT_FALSE(Part<engine::Dropdown>(Control("Graphics", "Shadow distance")).IsInteractable());
    EXPECT_EQ(GraphicsSettings::Current().shadows, engine::ShadowKind::Soft);
    EXPECT_THAT(Screen(), HasSubstr("Undo"));
    Click(panel + "Waiting/Undo");
    EXPECT_EQ(quality.ShownText(), "Medium");
    EXPECT_THAT(Screen(), Not(HasSubstr("Undo")));

    Click(Control("Graphics", "Shadows") + "/Shadow_NoShadows");
    Click(panel + "Waiting/Apply");
    EXPECT_EQ(GraphicsSettings::Current().shadows, engine::ShadowKind::None);
    EXPECT_EQ(quality.ShownText(), "Custom");

    std::string order;
    KordavelRunner::onApplySettings.Add(&Runner(), [&] { order += "applied "; });
    KordavelRunner::onResetSettings.Add(&Runner(), [&] { order += "reset"; });
    core::InputData& throwing =
        *engine::Assets::Find<core::InputDataHolder>("input/keys")->Find(core::InputKeyType::Throw);
    throwing.ChangeKeybindAndSave(engine::Key::K);
    Open("Game");
    Click(panel + "Pages/Game/Everything/Reset");
    EXPECT_EQ(throwing.selectedKeycode, engine::Key::G);  // although their page isn't open
    EXPECT_EQ(order, "applied reset");
    EXPECT_EQ(quality.ShownText(), "Medium");
}

TEST_F(SettingsTest, StoredTextsOfOtherVersionsAndDamagedOnesAreRead) {
    const auto old = SettingsProfile::FromText(R"({ "fpsIndex": 1, "gone": 3, "brightness": 0.25 })");
    ASSERT_TRUE(old);
    EXPECT_EQ(old->fpsIndex, 1);
    EXPECT_EQ(old->brightness, 0.25f);
    EXPECT_EQ(old->footstepsVolumeMultiplier, 1);
    EXPECT_EQ(*SettingsProfile::FromText(old->ToText()), *old);

    engine::ShowLogOnTerminal(false);
    const auto wrong = SettingsProfile::FromText(
        R"({ "rendererFeatures": [false], "audioMixerVolume": [0,0,0,0,0,0,0,0,0,0,0,0], "vsync": "on" })");
    EXPECT_TRUE(Complained("the stored settings"));
    EXPECT_EQ(*wrong, SettingsProfile());

    KeyValues::SetText("Kordavel::Player", "{ \"fpsIndex\": ");
    Start();
    EXPECT_TRUE(Complained("The stored settings can't be read"));
    EXPECT_EQ(Runner().appliedSettings.fpsIndex, 4);

    Runner().Set("antiAliasingIndex", 7);
    EXPECT_EQ(Runner().appliedSettings.antiAliasingIndex, 3);
    EXPECT_EQ(GraphicsSettings::Current().smoothing, engine::Smoothing::Samples8);
}

}  // namespace
}  // namespace ui
