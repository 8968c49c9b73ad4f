#include "engine/time/Tween.h"

#include "engine/data/describe.h"
#include "engine/time/Curve.h"
#include "engine/time/Random.h"
#include "support/TestWorld.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::FloatNear;

namespace engine {
namespace {

void ExpectNear(Vec3 actual, Vec3 expected, float within = 1e-4f) {
    EXPECT_LE(glm::distance(actual, expected), within)
        << actual.x << ", " << actual.y << ", " << actual.z << " instead of " << expected.x << ", " << expected.y
        << ", " << expected.z;
}

class Card : public Component {
public:
    float alpha = 1, glow = 0;
    Color color;
    std::vector<std::string> log;

    Vec2 Size() const { return size; }
    void SetSize(Vec2 s) { size = s; }
    Vec2 Position() const { return position; }
    void SetPosition(Vec2 p) { position = p; }
    void Land() { log.push_back("landed"); }
    Routine Play() {
        co_await Tween::MoveLocal(GetTransform(), up, 0.1f);
        log.push_back("up at " + std::to_string(std::lround(Time::now * 100)));
        co_await Tween::MoveLocal(GetTransform(), Vec3(0), 0.1f);
        log.push_back("down at " + std::to_string(std::lround(Time::now * 100)));
    }

private:
    Vec2 size{100, 50}, position{0};
};

class TweenTest : public TestWorld {
protected:
    SceneObject& object = CreateObject("Card");
    Transform& place = object.GetTransform();
    Card& card = object.AddComponent<Card>();
};

TEST(EaseTest, EveryOneStartsAtTheStartAndEndsAtTheGoal) {
    boost::mp11::mp_for_each<boost::describe::describe_enumerators<Ease>>([](auto d) {
        EXPECT_NEAR(Eased(d.value, 0), 0, 1e-6) << d.name;
        EXPECT_NEAR(Eased(d.value, 1), 1, 1e-6) << d.name;
        for (float t = 0; t < 1; t += 0.01f)  // no jumps on the way
            EXPECT_NEAR(Eased(d.value, t), Eased(d.value, t + 0.01f), 0.17) << d.name << " at " << t;
    });
    for (int i = static_cast<int>(Ease::InSine); i < static_cast<int>(Ease::Flash); i += 3) {
        const auto in = static_cast<Ease>(i), out = static_cast<Ease>(i + 1), both = static_cast<Ease>(i + 2);
        EXPECT_LT(Eased(in, 0.3f), 0.3f) << i;
        EXPECT_NEAR(Eased(out, 0.7f), 1 - Eased(in, 0.3f), 1e-5) << i;
        EXPECT_NEAR(Eased(both, 0.5f), 0.5f, 1e-5) << i;
    }
    const std::pair<Ease, float> atQuarter[]{{Ease::InSine, 0.07612f},    {Ease::OutQuad, 0.4375f},
                                             {Ease::InCubic, 0.015625f},  {Ease::OutBack, 0.81741f},
                                             {Ease::OutBounce, 0.47266f}, {Ease::InOutQuart, 0.03125f}};
    for (const auto& [ease, value] : atQuarter) EXPECT_NEAR(Eased(ease, 0.25f), value, 1e-4) << int(ease);
    EXPECT_NEAR(Eased(Ease::Flash, 0.25f, 4), 1, 1e-6);
    EXPECT_NEAR(Eased(Ease::Flash, 1, 4), 0, 1e-6);
}

TEST_F(TweenTest, MovesFromWhereItStandsAndTellsItsStages) {
    Tween::MoveLocal(place, {4, 0, 0}, 1)
        .SetDelay(0.5f)
        .WhenStarted([this] { card.log.push_back("started"); })
        .WhenMoved([this] { card.log.resize(1); })
        .WhenDone(&card, &Card::Land);
    RunFrames(10);
    place.SetLocalPosition({0, 0, 2});  // before its delay is over
    RunSeconds(0.28f);
    EXPECT_TRUE(card.log.empty());
    RunSeconds(0.52f);
    ExpectNear(place.LocalPosition(), {3, 0, 0.5f}, 0.1f);  // out-quad: three quarters at half time
    RunSeconds(0.5f);
    ExpectNear(place.LocalPosition(), {4, 0, 0}, 0);
    EXPECT_THAT(card.log, ElementsAre("started", "landed"));
    EXPECT_EQ(Tweens::Count(), 0u);
}

TEST_F(TweenTest, EachKindReachesItsGoal) {
    struct Case {
        const char* name;
        std::function<Tween(Transform&)> start;
        Vec3 middle, end;  // of the place; for turns of the object's forward direction
        bool turns = false;
    };
    const float d = std::sqrt(0.5f);
    const Case cases[]{
        {"Move",
         [](auto& t) {
             return Tween::Move(t, {2, 2, 2}, 1);
         },
         {1.5f, 1, 1},
         {2, 2, 2}},
        {"relative",
         [](auto& t) {
             return Tween::MoveLocal(t, {2, 2, 2}, 1).SetRelative();
         },
         {2, 1, 1},
         {3, 2, 2}},
        {"one axis", [](auto& t) { return Tween::MoveLocal(t, Axis::Z, 2, 1); }, {1, 0, 1}, {1, 0, 2}},
        {"from",
         [](auto& t) {
             return Tween::Move(t, {0, 0, 0}, 1).SetFrom(4);
         },
         {2, 2, 2},
         {0, 0, 0}},
        {"Jump",
         [](auto& t) {
             return Tween::Jump(t, {3, 0, 0}, 5, 1, 1);
         },
         {2, 5, 0},
         {3, 0, 0}},
        {"two hops",
         [](auto& t) {
             return Tween::Jump(t, {3, 2, 0}, 5, 2, 1);
         },
         {2, 1, 0},
         {3, 2, 0}},
        {"Turn", [](auto& t) { return Tween::Turn(t, Vec3(0, 270, 0), 1); }, {-d, 0, d}, {-1, 0, 0}, true},
        {"TurnFully",
         [](auto& t) {
             return Tween::TurnFully(t, {0, 270, 0}, 1);
         },
         {d, 0, -d},
         {-1, 0, 0},
         true},
        {"TurnBy",
         [](auto& t) {
             return Tween::TurnBy(t, {0, 540, 0}, 1);
         },
         {-1, 0, 0},
         {0, 0, -1},
         true},
        {"turn from",
         [](auto& t) { return Tween::TurnLocal(t, noTurn, 1).SetFrom(Vec3(0, 90, 0)); },
         {d, 0, d},
         {0, 0, 1},
         true},
        {"Follow",
         [](auto& t) {
             return Tween::Follow(t, {{1, 0, 3}, {4, 0, 3}}, 1);
         },
         {1, 0, 3},
         {4, 0, 3}},
        {"and back",
         [](auto& t) {
             return Tween::Follow(t, {{1, 0, 3}}, 1, Tween::Way::StraightRound);
         },
         {1, 0, 3},
         {1, 0, 0}},
    };
    for (const Case& c : cases) {
        place.SetPositionAndRotation({1, 0, 0}, noTurn);
        Tween tween = c.start(place).SetEase(Ease::Linear);
        RunFrames(25);
        ExpectNear(c.turns ? place.Forward() : place.Position(), c.middle, 0.01f);
        RunFrames(25);
        EXPECT_FALSE(tween.IsRunning());
        ExpectNear(c.turns ? place.Forward() : place.Position(), c.end);
        if (HasFailure()) FAIL() << c.name;
    }
}

TEST_F(TweenTest, MovesAnythingThatHasAValue) {
    Tween::Fade(card, 0, 1);
    Tween::Tint(card, {0, 0, 0, 1}, 1);
    Tween::Resize(card, {200, 50}, 1);
    Tween::Move(card, {8, 8}, 1);
    Tween::Move(card, Axis::Y, 16, 1);  // the later one wins
    Tween::Of(card, &Card::glow, 8, 1).SetEase([](float t) { return t * t; });
    double money = 0;
    int points = 0;
    Tween::Count(card, 1e9, 2e9 + 0.25, 1, [&](double v) { money = v; });
    Tween::Count(card, 10, 13, 1, [&](int v) { points = v; }).SetEase(Curve::Straight({{0, 0}, {1, 1}}));
    RunFrames(25);
    EXPECT_NEAR(card.alpha, 0.25f, 0.01f);
    EXPECT_NEAR(card.color.g, 0.25f, 0.01f);
    EXPECT_NEAR(card.Size().x, 175, 1);
    EXPECT_NEAR(card.glow, 2, 0.1f);
    EXPECT_EQ(points, 12);
    RunFrames(25);
    EXPECT_EQ(card.color, Color(0, 0, 0, 1));
    EXPECT_EQ(money, 2e9 + 0.25);
    EXPECT_EQ(points, 13);
    EXPECT_EQ(card.Position(), Vec2(8, 16));
}

TEST_F(TweenTest, PunchesAndShakesStayInReachAndEndWhereTheyBegan) {
    struct Case {
        const char* name;
        std::function<Tween()> start;
        Vec3 reach;
    };
    const Case cases[]{
        {"punch",
         [&] {
             return Tween::PunchPosition(place, {0.5f, 0, 0}, 1);
         },
         {0.5f, 0, 0}},
        {"shake",
         [&] {
             return Tween::ShakePosition(place, {0.1f, 0.2f, 0}, 1);
         },
         {0.1f, 0.2f, 0}},
        {"one axis",
         [&] {
             return Tween::ShakePosition(place, {0, 0.2f, 0}, 1, {.fadeOut = false});
         },
         {0, 0.2f, 0}},
    };
    const Vec3 home{1, 2, 3};
    for (const Case& c : cases) {
        place.SetLocalPosition(home);
        Vec3 low{0}, high{0};
        c.start().WhenMoved([&] {
            low = glm::min(low, place.LocalPosition() - home);
            high = glm::max(high, place.LocalPosition() - home);
        });
        RunSeconds(1.1f);
        ExpectNear(place.LocalPosition(), home, 0);
        for (int i = 0; i < 3; ++i) {
            EXPECT_LE(std::max(high[i], -low[i]), c.reach[i] + 1e-5f) << c.name;
            EXPECT_GE(high[i], c.reach[i] * 0.2f) << c.name;
            EXPECT_LE(low[i], c.reach[i] * -0.2f) << c.name;
        }
    }
    Tween::PunchRotation(place, {0, 30, 0}, 0.5f);
    RunFrames(3);
    EXPECT_GT(AngleBetween(place.LocalRotation(), noTurn), 5);
    RunSeconds(0.5f);
    EXPECT_NEAR(AngleBetween(place.LocalRotation(), noTurn), 0, 0.01f);
}

TEST_F(TweenTest, Loops) {
    struct Case {
        int count;
        TweenLoop loop;
        float afterHalfOfSecond, end;
    };
    const Case cases[]{{2, TweenLoop::Restart, 0.5f, 1},
                       {2, TweenLoop::BackAndForth, 0.5f, 0},
                       {3, TweenLoop::BackAndForth, 0.5f, 1},
                       {3, TweenLoop::Incremental, 1.5f, 3}};
    for (const Case& c : cases) {
        place.SetLocalPosition(Vec3(0));
        int done = 0;
        Tween::MoveLocal(place, right, 0.2f).SetEase(Ease::Linear).SetLoops(c.count, c.loop).WhenDone([&] { ++done; });
        RunFrames(15);
        EXPECT_NEAR(place.LocalPosition().x, c.afterHalfOfSecond, 0.01f);
        RunSeconds(1);
        EXPECT_NEAR(place.LocalPosition().x, c.end, 1e-5f);
        EXPECT_EQ(done, 1);
    }
    Tween endless = Tween::Scale(place, 1.2f, 0.1f).SetLoops(-1, TweenLoop::BackAndForth);
    RunSeconds(3);
    EXPECT_TRUE(endless.IsRunning());
    endless.Finish();
    EXPECT_EQ(Tweens::Count(), 0u);
}

TEST_F(TweenTest, RunsOnTheClockItIsGiven) {
    SceneObject &real = CreateObject("Real"), &step = CreateObject("Step");
    Time::scale = 0;
    Tween::MoveLocal(place, right, 0.1f);
    Tween::MoveLocal(real.GetTransform(), right, 0.1f).InRealTime();
    Tween::MoveLocal(step.GetTransform(), right, 0.2f).InSteps().SetEase(Ease::Linear);
    RunSeconds(0.2f);
    EXPECT_EQ(place.LocalPosition().x, 0);
    EXPECT_EQ(real.GetTransform().LocalPosition().x, 1);
    EXPECT_EQ(step.GetTransform().LocalPosition().x, 0);
    Time::scale = 1;
    RunFrames(1, 0.1f);
    EXPECT_EQ(place.LocalPosition().x, 1);
    EXPECT_NEAR(step.GetTransform().LocalPosition().x, 0.5f, 1e-5f);
}

TEST_F(TweenTest, GoesBySpeedAndLooksAhead) {
    Tween::Follow(place, {{0, 0, 2}, {2, 0, 2}}, 10, Tween::Way::Straight, 0.01f).BySpeed().SetEase(Ease::Linear);
    RunFrames(10);
    ExpectNear(place.Position(), {0, 0, 2}, 0.01f);
    RunFrames(5);
    ExpectNear(place.Position(), {1, 0, 2}, 0.01f);
    ExpectNear(place.Forward(), right);
    RunFrames(6);
    ExpectNear(place.Position(), {2, 0, 2}, 0);
    ExpectNear(place.Forward(), right);
}

TEST_F(TweenTest, EndsSilentlyWithItsTarget) {
    SceneObject& other = CreateObject("Other");
    Card& friendly = other.AddComponent<Card>();
    Tween gone = Tween::MoveLocal(place, right, 0.1f).WhenDone(&friendly, &Card::Land);
    Tween named = Tween::Scale(other.GetTransform(), 2, 0.1f).SetTarget(card);
    Tween::Scale(other.GetTransform(), 2, 0.1f).WhenDone(&card, [this] { card.Land(); });  // must not be called
    World::Get().DestroyNow(&object);
    EXPECT_FALSE(gone.IsRunning());
    RunSeconds(0.2f);
    EXPECT_TRUE(friendly.log.empty());
    EXPECT_FALSE(named.IsRunning());
}

TEST_F(TweenTest, StopsByTargetOrId) {
    SceneObject& other = CreateObject("Other");
    const auto start = [&] {
        card.log.clear();
        place.SetLocalPosition(Vec3(0));
        Tween::MoveLocal(place, right, 1).WhenDone(&card, &Card::Land);
        Tween::Fade(card, 0, 1).SetId("fade");
        Tween::MoveLocal(other.GetTransform(), right, 1).SetId("fade");
        RunFrames(5);
    };
    struct Case {
        const char* name;
        std::function<int()> stop;
        int count;
        bool arrives;
    };
    const Case cases[]{
        {"one component", [&] { return Tweens::Stop(card); }, 1, false},
        {"whole object", [&] { return Tweens::Stop(object); }, 2, false},
        {"finish", [&] { return Tweens::Finish(place); }, 1, true},
        {"id", [&] { return Tweens::Stop("fade"); }, 2, false},
        {"finish id", [&] { return Tweens::Finish("fade"); }, 2, false},
    };
    for (const Case& c : cases) {
        start();
        EXPECT_EQ(c.stop(), c.count) << c.name;
        EXPECT_EQ(place.LocalPosition().x == 1, c.arrives) << c.name;
        EXPECT_EQ(card.log.size(), c.arrives ? 1u : 0u) << c.name;
        EXPECT_EQ(Tweens::Count(), 3u - static_cast<unsigned>(c.count)) << c.name;
        Tweens::Clear();
    }
}

TEST_F(TweenTest, ARoutineWaitsForItWithoutLosingAFrame) {
    card.StartRoutine(card.Play());
    RunSeconds(0.3f);
    EXPECT_THAT(card.log, ElementsAre("up at 10", "down at 20"));
}

TEST_F(TweenTest, PausesAndMayBeStoppedFromItsOwnCallbacks) {
    Tween tween = Tween::MoveLocal(place, right, 0.2f).SetEase(Ease::Linear);
    RunFrames(5);
    tween.Pause();
    RunFrames(20);
    EXPECT_NEAR(place.LocalPosition().x, 0.5f, 1e-5f);
    tween.Resume();
    tween.WhenMoved([&, tween] { Tweens::Stop(place); }).WhenDone(&card, &Card::Land);  // it may hold itself
    RunFrames(20);
    EXPECT_NEAR(place.LocalPosition().x, 0.6f, 1e-5f);
    EXPECT_TRUE(card.log.empty());
}

TEST_F(TweenTest, AFailureEndsItWithALine) {
    Tween tween = Tween::Count(card, 0, 1, 1, [](float v) {
        if (v > 0.5f) throw std::runtime_error("torn");
    });
    ShowLogOnTerminal(false);
    RunSeconds(0.8f);
    ShowLogOnTerminal(true);
    EXPECT_TRUE(Complained("Card ended: torn"));
    EXPECT_FALSE(tween.IsRunning());
}

// Sequences

TEST_F(TweenTest, ASequencePlaysItsPartsInOrder) {
    const auto say = [this](const char* word) { return [this, word] { card.log.push_back(word); }; };
    Sequence sequence = Sequence()
                            .Append(Tween::MoveLocal(place, right, 0.2f).WhenDone(say("moved")))
                            .Join(Tween::Scale(place, 2, 0.1f).WhenDone(say("scaled")))
                            .Call(say("call"))
                            .Wait(0.1f)
                            .Append(Tween::MoveLocal(place, {1, 1, 0}, 0.1f).WhenStarted(say("up")))
                            .Insert(0.05f, Tween::Fade(card, 0, 0.02f).WhenDone(say("faded")));
    sequence.WhenDone(say("done"));
    RunFrames(11);
    ExpectNear(place.LocalPosition(), right);
    RunFrames(3);
    EXPECT_EQ(card.log.back(), "call");
    RunFrames(10);
    EXPECT_THAT(card.log, ElementsAre("faded", "scaled", "moved", "call", "up", "done"));
    ExpectNear(place.LocalPosition(), {1, 1, 0});
    EXPECT_FALSE(sequence.IsRunning());
}

TEST_F(TweenTest, ASequenceGoesBackTheWayItCame) {
    const auto pulse = [&] {
        return Sequence()
            .Append(Tween::MoveLocal(place, right, 0.1f).SetEase(Ease::Linear))
            .Append(Tween::MoveLocal(place, {1, 1, 0}, 0.1f).SetEase(Ease::Linear));
    };
    for (const bool nested : {false, true}) {
        place.SetLocalPosition(Vec3(0));
        Sequence sequence = nested ? Sequence().Append(pulse()) : pulse();
        sequence.SetLoops(-1, TweenLoop::BackAndForth);
        std::vector<Vec3> expected{{0.5f, 0, 0}, {1, 0.5f, 0}, {1, 0.5f, 0}, {0.5f, 0, 0}, {0.5f, 0, 0}};
        for (std::size_t i = 0; i < expected.size(); ++i) {
            RunFrames(1, i == 0 ? 0.05f : 0.1f);
            ExpectNear(place.LocalPosition(), expected[i], 0.001f);
        }
        EXPECT_EQ(Tweens::Stop(place), 1);  // it belongs to what its parts move
        RunFrames(1);
    }
}

TEST_F(TweenTest, ARepeatedSequenceCallsEachTimeAndLeavesOutWhatIsGone) {
    SceneObject& other = CreateObject("Other");
    int calls = 0;
    Tween sequence = Sequence()
                         .Append(Tween::MoveLocal(other.GetTransform(), right, 0.1f))
                         .Append(Tween::MoveLocal(place, right, 0.1f).SetFrom(Vec3(0)))
                         .Call([&] { ++calls; })
                         .SetLoops(3);
    RunSeconds(0.3f);
    EXPECT_EQ(calls, 1);
    World::Get().DestroyNow(&other);
    RunSeconds(0.2f);
    EXPECT_EQ(calls, 2);
    World::Get().DestroyNow(&object);
    RunSeconds(0.5f);
    EXPECT_EQ(calls, 2);
    EXPECT_EQ(Tweens::Count(), 0u);
}

}  // namespace
}  // namespace engine
