#include "business/ShopUtility.h"
#include "core/effects/AnimatedObjectCover.h"
#include "core/effects/LightEffect.h"
#include "support/TestWorld.h"
#include "world/day/WorldManager.h"

using engine::MovingLight;

namespace core {
namespace {

class SceneComponentsTest : public TestWorld {
protected:
    engine::SceneObject& Load(const std::string& object) {
        WriteData({{"scenes/room.json", R"({ "objects": [ { "name": "Thing", )" + object + " } ] }"}});
        EXPECT_TRUE(engine::Scenes::Load("room"));
        return *engine::World::Get().Find("Thing");
    }
};

TEST_F(SceneComponentsTest, DaysAreCountedByTheClockUnlessAskedOtherwise) {
    engine::CreateObject("Clock").AddComponent<world::WorldManager>().totalDays = 12;
    EXPECT_EQ(business::ShopUtility::GetDaysName(), "Day 12");
    EXPECT_EQ(business::ShopUtility::GetDaysName(3), "Day 3");
    EXPECT_EQ(business::ShopUtility::GetTabelaName(), "");
}

TEST_F(SceneComponentsTest, ALidTurnsRoundOnItsWay) {
    engine::SceneObject& box = Load(R"("children": [ { "name": "Lid", "position": [0, 1, 0], "rotation": [10, 0, 0] } ],
        "AnimatedObjectCover": { "m_Cover": "Lid", "m_AnimationStyle": "Linear",
                                 "m_OpenPositionOffset": [0, 1, 0], "m_OpenRotationOffset": [-60, 0, 0] })");
    auto& cover = *box.GetComponent<AnimatedObjectCover>();
    const engine::Transform& lid = *box.GetTransform().Find("Lid");
    const auto expect = [&](float height, float turn) {
        EXPECT_NEAR(lid.LocalPosition().y, height, 0.01f);
        EXPECT_NEAR(engine::DeltaAngle(0, lid.LocalEulerAngles().x), turn, 0.5f);
    };
    cover.DoOpenAnimation();
    RunSeconds(0.5f);
    expect(1.5f, -20);
    cover.DoCloseAnimation();
    RunSeconds(0.5f);
    expect(1.25f, -5);
    cover.DoOpenAnimation();
    RunSeconds(1);
    expect(2, -50);
}

TEST_F(SceneComponentsTest, AFlashLightsUpOnceAndFades) {
    engine::SceneObject& torch = Load(R"("LightEffect": { "m_Intensity": 2, "m_FadeInTime": 1, "m_FadeOutTime": 1,
            "m_Pulse": { "Enabled": true, "Loop": false, "Duration": 2, "Intensity": 4 } },
        "children": [ { "name": "Flame", "MovingLight": {} } ])");
    auto& effect = *torch.GetComponent<LightEffect>();
    const MovingLight& light = *torch.GetComponentInChildren<MovingLight>();
    EXPECT_FALSE(light.IsEnabled());
    effect.Play(true);
    RunSeconds(0.5f);
    EXPECT_NEAR(light.Strength(), 1.5f, 0.1f);  // half faded in, half-way to the height of the pulse
    effect.Play(false);                         // it plays already
    RunSeconds(0.5f);
    EXPECT_NEAR(light.Strength(), 4, 0.1f);
    RunSeconds(1.5f);
    EXPECT_FALSE(effect.IsPlaying());
    EXPECT_NEAR(light.Strength(), 1, 0.1f);
    RunSeconds(0.6f);
    EXPECT_FALSE(light.IsEnabled());
}

}  // namespace
}  // namespace core
