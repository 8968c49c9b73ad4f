#include "core/effects/TweenAnimation.h"
#include "support/TestWorld.h"

using engine::Vec3;

namespace core {
namespace {

/// A car at (2, 0, 0) that a motion of data moves for one second, with the fields given.
class TweenAnimationTest : public TestWorld {
protected:
    engine::Transform& Play(const std::string& tween, const std::string& sequence = "") {
        WriteData({{"scenes/room.json", R"({ "objects": [ { "name": "Car", "position": [2, 0, 0],
            "TweenAnimation": { "_playOnEnable": true, "_tweenSequence": { )" +
                                            sequence + R"( "_tweens": [ {
                "_component": ".", )" + tween +
                                            " } ] } } } ] }"}});
        EXPECT_TRUE(engine::Scenes::Load("room"));
        return engine::World::Get().Find("Car")->GetTransform();
    }
};

TEST_F(TweenAnimationTest, MovesFromHereOrFromThereToWhereItIsTold) {
    struct Case {
        const char* tween;
        Vec3 atHalf, atEnd;
    };
    for (const Case& c : {
             Case{R"("_valueTo": [4, 0, 0])", {3, 0, 0}, {4, 0, 0}},
             Case{R"("_valueTo": [4, 0, 0], "_fromIsCurrent": false)", {2, 0, 0}, {4, 0, 0}},
             // Relative to the written start, also when it sets out from elsewhere.
             Case{R"("_valueTo": [0, 1, 0], "_toIsRelative": true)", {1, 0.5f, 0}, {0, 1, 0}},
             Case{R"("_valueTo": [4, 0, 0], "_easeType": "QuadIn")", {2.5f, 0, 0}, {4, 0, 0}},
             Case{R"("_valueTo": [4, 0, 0], "_delay": 0.5)", {2, 0, 0}, {3, 0, 0}},
         }) {
        const engine::Transform& car = Play(c.tween);
        RunSeconds(0.5f);
        EXPECT_LT(glm::distance(car.Position(), c.atHalf), 0.01f) << c.tween;
        RunSeconds(0.5f);
        EXPECT_LT(glm::distance(car.Position(), c.atEnd), 0.01f) << c.tween;
    }
}

TEST_F(TweenAnimationTest, RoundsLeadThereAndBackUntilItIsSwitchedOff) {
    engine::Transform& car = Play(R"("_valueTo": [4, 0, 0])", R"("_usePingPong": true, "_loopCount": 1,)");
    auto& animation = *car.GetComponent<TweenAnimation>();
    for (const float x : {4, 2, 4, 2, 2}) {
        RunSeconds(1);
        EXPECT_NEAR(car.Position().x, x, 0.01f);
    }
    animation.PlayAnimation();
    RunSeconds(0.5f);
    animation.PlayAnimation();  // anew, from where it is
    RunSeconds(0.5f);
    EXPECT_NEAR(car.Position().x, 3.5f, 0.01f);
    car.Object().SetActive(false);
    RunSeconds(0.5f);
    EXPECT_NEAR(car.Position().x, 3.5f, 0.01f);
}

TEST_F(TweenAnimationTest, WhatTheObjectLacksIsNamed) {
    engine::ShowLogOnTerminal(false);
    Play(R"("type": "GraphicAlphaTween", "_valueTo": 0)");
    engine::ShowLogOnTerminal(true);
    EXPECT_TRUE(Complained("Car can't be tweened"));
}

}  // namespace
}  // namespace core
