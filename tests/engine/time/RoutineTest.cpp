#include "engine/data/describe.h"
#include "engine/time/Tween.h"
#include "support/TestWorld.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace engine {
namespace {

class Cook : public Component {
public:
    std::vector<std::string> log;
    bool ready = false;
    RoutineRef inner;

    Routine Dinner() {
        log.push_back("start");
        co_await Seconds(0.1f);
        log.push_back("heated");
        co_await Stir();
        log.push_back("stirred");
        co_await Until([this] { return ready; });
        log.push_back("done");
    }
    Routine Stir() {
        log.push_back("stirring");
        co_await NextFrame();
        co_await NextFrame();
    }
    Routine Burn() {
        co_await NextFrame();
        co_await Fire();
    }
    Routine Fire() {
        co_await NextFrame();
        throw std::runtime_error("smoke");
    }
    Routine StopMyself() {
        co_await NextFrame();
        log.push_back("last");
        StopAllRoutines();
        co_await NextFrame();
        log.push_back("never");
    }
    void Ring() { log.push_back("ring"); }

    BOOST_DESCRIBE_CLASS(Cook, (Component), (), (), ())
};
REGISTER_COMPONENT(Cook)

class RoutineTest : public TestWorld {
protected:
    SceneObject& object = CreateObject("Kitchen");
    Cook& cook = object.AddComponent<Cook>();
};

TEST_F(RoutineTest, RunsItsFirstStepAtOnceAndWaits) {
    const RoutineRef dinner = cook.StartRoutine(cook.Dinner());
    EXPECT_THAT(cook.log, ElementsAre("start"));
    RunSeconds(0.1f);
    EXPECT_THAT(cook.log, ElementsAre("start", "heated", "stirring"));
    RunFrames(2);
    EXPECT_EQ(cook.log.back(), "stirred");
    RunFrames(5);
    EXPECT_TRUE(dinner.IsRunning());
    cook.ready = true;
    RunFrames(1);
    EXPECT_EQ(cook.log.back(), "done");
    EXPECT_FALSE(dinner.IsRunning());
}

TEST_F(RoutineTest, EndsWhenItsObjectIsSwitchedOffButALaterCallComes) {
    const RoutineRef dinner = cook.StartRoutine(cook.Dinner());
    Tween::Call(cook, 0.1f, [this] { cook.Ring(); });
    object.SetActive(false);
    RunSeconds(0.2f);
    EXPECT_FALSE(dinner.IsRunning());
    EXPECT_THAT(cook.log, ElementsAre("start", "ring"));
}

TEST_F(RoutineTest, AFailureInsideEndsItWithALine) {
    const RoutineRef burning = cook.StartRoutine(cook.Burn());
    ShowLogOnTerminal(false);
    RunFrames(5);
    ShowLogOnTerminal(true);
    EXPECT_FALSE(burning.IsRunning());
    EXPECT_TRUE(Complained("Cook on Kitchen, routine: smoke"));
}

TEST_F(RoutineTest, MayStopItself) {
    cook.StartRoutine(cook.StopMyself());
    RunFrames(5);
    EXPECT_THAT(cook.log, ElementsAre("last"));
}

TEST_F(RoutineTest, GameTimeStandsStillWhileRealTimeGoesOn) {
    Time::scale = 0;
    Tween::Call(cook, 0.1f, [this] { cook.Ring(); });
    RunSeconds(1);
    EXPECT_TRUE(cook.log.empty());
    EXPECT_EQ(Time::now, 0);
    EXPECT_NEAR(Time::realNow, 1, 1e-4);
}

}  // namespace
}  // namespace engine
