#include "core/EventManager.h"
#include "core/Singletons.h"
#include "core/UpdateManager.h"
#include "core/effects/Easer.h"
#include "support/TestWorld.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace core {
namespace {

struct Radio : wyrmgate::Singleton<Radio> {
    bool awake = false;
    void OnAwake() override { awake = true; }
};
struct Mayor : pinnacrest::Singleton<Mayor> {};
struct Referee : SingletonFerrow<Referee> {};

using FoundationsTest = TestWorld;

TEST_F(FoundationsTest, EachSingletonHasItsRuleForDuplicates) {
    Radio& first = engine::CreateObject("A").AddComponent<Radio>();
    Radio& second = engine::CreateObject("B").AddComponent<Radio>();
    EXPECT_TRUE(first.awake);
    EXPECT_FALSE(second.awake);
    RunFrames(1);
    EXPECT_EQ(Radio::Instance(), &first);
    EXPECT_FALSE(engine::World::Get().Find("B"));

    engine::CreateObject("C").AddComponent<Mayor>();
    Mayor& latest = engine::CreateObject("D").AddComponent<Mayor>();
    EXPECT_EQ(Mayor::Instance(), &latest);

    engine::CreateObject("E").AddComponent<Referee>();
    engine::CreateObject("F").AddComponent<Referee>();
    engine::ShowLogOnTerminal(false);
    EXPECT_EQ(Referee::Instance(), nullptr);
    engine::ShowLogOnTerminal(true);
    EXPECT_TRUE(Complained("You have more than one Referee in the scene."));
    EXPECT_FALSE(engine::World::Get().Find("E"));
}

TEST_F(FoundationsTest, TheDispatcherSkipsNobodyAndGoesWithItsScene) {
    std::vector<int> ran;
    UpdateManager::Token once = 0;
    once = UpdateManager::AddUpdate([&] {
        ran.push_back(1);
        UpdateManager::RemoveUpdate(once);
    });
    UpdateManager::AddUpdate([&] { ran.push_back(2); });
    RunFrames(2);
    EXPECT_THAT(ran, ElementsAre(1, 2, 2));
    engine::World::Get().ClearScene();
    UpdateManager::AddLateUpdate([&] { ran.push_back(3); });
    RunFrames(1);
    EXPECT_THAT(ran, ElementsAre(1, 2, 2, 3));
}

TEST_F(FoundationsTest, HidingTheInterfaceRaisesOnlyWhatIsAsked) {
    std::vector<std::string> raised;
    engine::SceneObject& ear = engine::CreateObject("Ear");
    EventManager::CloseTopInfoUI.Add(&ear, [&] { raised.push_back("top"); });
    EventManager::CloseHudUIEvent.Add(&ear, [&] { raised.push_back("hud"); });
    EventManager::CloseCrosshairUIEvent.Add(&ear, [&] { raised.push_back("crosshair"); });
    EventManager::CloseGameUI(false, true, false);
    EventManager::CloseAllGameUI();
    EXPECT_THAT(raised, ElementsAre("top", "top", "hud", "crosshair"));
}

TEST(Easer, EveryCurveLeadsFromZeroToOne) {
    for (int family = 0; family <= 10; ++family)
        for (int way = 0; way < (family ? 3 : 1); ++way) {
            const auto ease = static_cast<EaseType>(family * 10 + way);
            EXPECT_NEAR(Easer::Apply(ease, 0), 0, 0.001) << family << " " << way;
            EXPECT_NEAR(Easer::Apply(ease, 1), 1, 0.001) << family << " " << way;
        }
    for (int f = 0; f <= 30; ++f) {
        EXPECT_NEAR(Easings::Interpolate(0, static_cast<Easings::Function>(f)), 0, 0.001) << f;
        EXPECT_NEAR(Easings::Interpolate(1, static_cast<Easings::Function>(f)), 1, 0.001) << f;
    }
}

TEST(Easer, KnownValues) {
    struct Case {
        EaseType ease;
        float t, value;
    };
    for (const Case& c : {Case{EaseType::BackIn, 0.5f, -0.0877f},
                          {EaseType::QuadInOut, 0.25f, 0.125f},
                          {EaseType::CubicOut, 0.5f, 0.875f},
                          {EaseType::ExpoOut, 0.9995f, 1},
                          {EaseType::BackInOut, 0.25f, -0.0997f},
                          {EaseType::BounceOut, 0.5f, 0.765625f},
                          {static_cast<EaseType>(5), 0.7f, 0}})
        EXPECT_NEAR(Easer::Apply(c.ease, c.t), c.value, 1e-4) << static_cast<int>(c.ease);
    EXPECT_NEAR(Easings::Interpolate(0.5f, Easings::Function::BackEaseIn), -0.375f, 1e-5);
    EXPECT_LT(Easings::Interpolate(0.9995f, Easings::Function::ExponentialEaseOut), 1);
    float time = 0.1f;
    EXPECT_EQ(Easings::Interpolate(time, 1, 0.3f, true, Easings::Function::Linear), 0);
    EXPECT_EQ(time, 0);
}

}  // namespace
}  // namespace core
