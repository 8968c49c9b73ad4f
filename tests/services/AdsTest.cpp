#include "core/catalogue/RemoteConfigScriptableObject.h"
#include "core/input/OpenScreens.h"
#include "core/record/ScriptableSaver.h"
#include "engine/data/Scenes.h"
#include "engine/sound/Mixer.h"
#include "services/ads/AdsButton.h"
#include "services/ads/AdsInitializer.h"
#include "support/Screen.h"
#include "support/TestWorld.h"
#include "world/day/WorldManager.h"

#include <gmock/gmock.h>

using namespace engine;
using testing::HasSubstr;
using testing::Not;
using world::WorldManager;

namespace services {
namespace {

/// Interstitials in an empty world.
class AdsTest : public TestWorld {
protected:
    AdsTest() {
        CreateObject("Saver").AddComponent<core::ScriptableSaver>();
        ads = &CreateObject("Advertising").AddComponent<AdsInitializer>();
        RunFrames(1);
    }
    ~AdsTest() override { Loop::Reset(); }

    Ref<AdsInitializer> ads;
};

TEST_F(AdsTest, WithoutAProviderTheGameGoesOn) {
    int closed = 0, refused = 0;
    EXPECT_FALSE(AdsInitializer::TryShowInterstitial([&] { ++closed; }));
    EXPECT_EQ(closed, 1);
    EXPECT_FALSE(AdsInitializer::TryShowRewarded([&](bool watched) { refused += !watched; }));
    EXPECT_EQ(refused, 1);
    EXPECT_EQ(Time::scale, 1);
}

TEST_F(AdsTest, GiveBackWhatTheyFoundAndRunOneAtATime) {
    ads->SetProvider(MakeTestAds());
    SceneObject& menu = CreateObject("Menu");
    core::OpenScreens::Open(&menu, {.timeScale = 0.0f});
    std::string answers;
    const auto answer = [&](bool watched) { answers += watched ? "yes " : "no "; };
    EXPECT_TRUE(AdsInitializer::TryShowRewarded(answer));
    EXPECT_TRUE(Mixer::IsPaused());
    EXPECT_FALSE(AdsInitializer::TryShowRewarded(answer));
    EXPECT_FALSE(AdsInitializer::TryShowInterstitial([&] { answers += "closed "; }));
    RunFrames(2);
    Click("Reward");
    EXPECT_EQ(answers, "yes ");
    EXPECT_EQ(Time::scale, 0) << "the menu below is still open";
    EXPECT_FALSE(Mixer::IsPaused());
    core::OpenScreens::Close(&menu);
    EXPECT_EQ(Time::scale, 1);

    AdsInitializer::TryShowRewarded(answer);
    RunFrames(2);
    EXPECT_EQ(Time::scale, 0);
    Click("Close");
    EXPECT_EQ(answers, "yes no ");
    EXPECT_TRUE(AdsInitializer::TryShowInterstitial([&] { answers += "closed "; }));
    RunFrames(2);
    EXPECT_THAT(Screen(), Not(HasSubstr("Reward")));
    Click("Close");
    EXPECT_EQ(answers, "yes no closed ");
    EXPECT_EQ(Time::scale, 1);
}

TEST_F(AdsTest, OneAtMiddayButNotForNewPlayers) {
    ads->SetProvider(MakeTestAds());
    auto& config = *Assets::Find<core::RemoteConfigScriptableObject>("remote_config");
    config.isMiddayInterstitialAdActive = true;
    config.middayInterstitialDisabledDayList = {config.adActiveDay + 1};
    auto& clock = CreateObject("Clock").AddComponent<WorldManager>();
    for (int day = 1; day <= config.adActiveDay + 2; ++day) {
        clock.StartNextDay();
        WorldManager::OnHourPassed.Raise(14);
        EXPECT_EQ(Time::scale, 1);
        WorldManager::OnHourPassed.Raise(15);
        const bool isShown = Time::scale == 0;
        EXPECT_EQ(isShown, day == config.adActiveDay || day == config.adActiveDay + 2) << "day " << day;
        if (!isShown) continue;
        RunFrames(2);
        Click("Close");
    }
    config.isMiddayInterstitialAdActive = false;
    config.middayInterstitialDisabledDayList.clear();
}

}  // namespace
}  // namespace services
