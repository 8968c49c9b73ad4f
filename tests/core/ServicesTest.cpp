#include "core/GAFerrow.h"
#include "core/GameSettings.h"
#include "core/catalogue/AudioDataSO.h"
#include "core/catalogue/ContainerManager.h"
#include "core/catalogue/RemoteConfigSettings.h"
#include "engine/sound/Sound.h"
#include "engine/storage/Background.h"
#include "engine/storage/KeyValues.h"
#include "engine/storage/UserFiles.h"
#include "screens/GameManager.h"
#include "support/TestWorld.h"
#include "ui/KordavelRunner.h"
#include "world/day/WorldManager.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;
using testing::MatchesRegex;
using testing::Not;

namespace core {
namespace {

using ServicesTest = TestWorld;

TEST_F(ServicesTest, TheGameManagerKnowsTheShopAndItsPlayer) {
    EXPECT_FALSE(screens::GameManager::InGame());
    auto& settings = engine::CreateObject("Settings").AddComponent<ui::KordavelRunner>();
    settings.appliedSettings.useProductFillOutlineHelper = false;
    engine::KeyValues::SetText("PLAYER_LOCALE", "he");

    auto& manager = engine::CreateObject("Manager").AddComponent<screens::GameManager>();
    RunFrames(1);
    EXPECT_TRUE(screens::GameManager::InGame());
    EXPECT_TRUE(manager.IsArabicLetter());
    EXPECT_FALSE(manager.UseProductFillOutlineHelper);
    EXPECT_EQ(manager.GetWorkersManager(), nullptr);

    settings.appliedSettings.useProductFillOutlineHelper = true;
    settings.onApplySettings.Raise();
    EXPECT_TRUE(manager.UseProductFillOutlineHelper);
    engine::KeyValues::Remove("PLAYER_LOCALE");
}

TEST_F(ServicesTest, NobodyIsAdministratorByOneChangedValue) {
    WriteData({{"assets/settings.json", R"({ "core::GameSettings": { "edited": { "isAdmin": true } } })"}});
    GameSettings& settings = *engine::Assets::Find<GameSettings>("edited");
    EXPECT_FALSE(settings.IsAdmin());
    settings.SetIsAdmin(true);
    EXPECT_TRUE(settings.IsAdmin());
    settings.SetIsAdmin(false);
    EXPECT_FALSE(settings.IsAdmin());
}

TEST_F(ServicesTest, EventsAreNotedInTheOrderInWhichTheyCame) {
    auto& notes = engine::CreateObject("Notes").AddComponent<GAFerrow>();
    engine::CreateObject("More notes").AddComponent<GAFerrow>();
    EXPECT_EQ(GAFerrow::Instance(), &notes);
    notes.SendEvent("ScannedProduct", 3);
    RunSeconds(1.9f);
    notes.SendEvent("MapOpen");
    RunSeconds(0.3f);
    engine::Background::Finish();
    EXPECT_THAT(engine::ReadText(engine::UserFolder() / "analytics.txt"),
                MatchesRegex("[0-9TZ:-]+ ScannedProduct 3\n[0-9TZ:-]+ MapOpen\n[0-9TZ:-]+ GameOpened\n"));
}

struct RemoteConfigTest : TestWorld {
    RemoteConfigTest() {
        WriteData({{"assets/remote.json", R"({ "RemoteConfigScriptableObject": { "remote": { "adActiveDay": 3,
                       "middayInterstitialDisabledDayList": [1] } } })"},
                   {"scenes/menu.json", R"({ "objects": [ { "name": "Remote configuration",
                       "RemoteConfigSettings": { "clothingRemoteConfigScriptableObject": "remote" } } ] })"}});
    }
    /// What the game knows after a start with this file.
    RemoteConfigScriptableObject& StartWith(const std::string& file) {
        engine::WriteFile(engine::UserFolder() / "remote_config.json", file);
        return Start();
    }
    RemoteConfigScriptableObject& Start() {
        engine::World::Get().Clear();
        engine::Assets::Clear();
        engine::Scenes::Load("menu");
        return *RemoteConfigScriptableObject::Instance();
    }
};

TEST_F(RemoteConfigTest, NewValuesReplaceTheAuthoredOnes) {
    EXPECT_FALSE(Start().RemoteConfigSettingsLoaded);
    const RemoteConfigScriptableObject& config =
        StartWith(R"({ "isMiddayInterstitialAdActive": true, "middayInterstitialDisabledDayList": "3,10,17" })");
    EXPECT_TRUE(config.RemoteConfigSettingsLoaded);
    EXPECT_EQ(config.adActiveDay, 0);
    EXPECT_TRUE(config.isMiddayInterstitialAdActive);
    EXPECT_THAT(config.middayInterstitialDisabledDayList, ElementsAre(3, 10, 17));

    const RemoteConfigSettings* first = RemoteConfigSettings::Instance();
    engine::Scenes::Load("menu");
    RunFrames(1);
    EXPECT_EQ(RemoteConfigSettings::Instance(), first);
    EXPECT_EQ(engine::World::Get().FindAll<RemoteConfigSettings>().size(), 1u);
}

TEST_F(RemoteConfigTest, FaultyValuesChangeNothing) {
    engine::ShowLogOnTerminal(false);
    const RemoteConfigScriptableObject* config =
        &StartWith(R"({ "adActiveDay": 5, "middayInterstitialDisabledDayList": "3, soon" })");
    EXPECT_TRUE(Complained("is no list such as 3,10,17"));
    EXPECT_EQ(config->adActiveDay, 5);
    EXPECT_THAT(config->middayInterstitialDisabledDayList, ElementsAre(1));
    for (const char* broken : {R"({ "adActiveDay": "soon" })", "{ ", "[ 1 ]"}) {
        engine::ShowLogOnTerminal(false);
        config = &StartWith(broken);
        EXPECT_TRUE(Complained("The remote configuration stays as it is")) << broken;
        EXPECT_EQ(config->adActiveDay, 3);
        EXPECT_FALSE(config->RemoteConfigSettingsLoaded);
    }
}

TEST_F(ServicesTest, ASoundIsNeverPlayedTwiceInARow) {
    AudioDataSO sounds;
    sounds.Play2D();
    EXPECT_THAT(engine::Sound::Started(), IsEmpty());
    sounds.m_Clips = {"ui/confirm", "ui/press", "ui/hover"};
    for (int i = 0; i < 30; i++) {
        sounds.Play2D();
        RunSeconds(0.1f);  // the same one twice at once would be one
    }
    const std::vector<std::string> started = engine::Sound::Started();
    ASSERT_EQ(started.size(), 30u);
    EXPECT_EQ(std::adjacent_find(started.begin(), started.end()), started.end());

    int last = -1;
    std::vector<int> order;
    for (int i = 0; i < 4; i++) order.push_back(ItemSelection::SelectIndex(3, last, SelectionType::Sequence));
    EXPECT_THAT(order, ElementsAre(0, 1, 2, 0));
}

}  // namespace
}  // namespace core
