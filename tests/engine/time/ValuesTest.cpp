#include "engine/data/describe.h"
#include "engine/time/Curve.h"
#include "engine/time/Gradient.h"
#include "engine/time/Noise.h"
#include "engine/time/Random.h"
#include "engine/time/Smooth.h"
#include "engine/time/Spline.h"
#include "support/TestWorld.h"

#include <nlohmann/json.hpp>

#include <gmock/gmock.h>

#include <set>

using testing::ElementsAre;

namespace engine {
namespace {

template <class T>
T Read(const char* json) {
    T value;
    DataReader reader("test");
    ReadData(Json::parse(json), value, reader);
    return value;
}

class ValuesTest : public TestWorld {};

TEST_F(ValuesTest, CurvesFromData) {
    struct Case {
        const char* json;
        float time, value;
    };
    const Case cases[]{
        {"3", -10, 3},
        {"[[0, 1], [0.8, 0.5], [1, 0]]", 0.8f, 0.5f},
        {"[[0, 1], [0.8, 0.5], [1, 0]]", 2, 0},
        {"[[1, 0], [0, 4]]", 0.5f, 2},         // in any order
        {"[[0, 0, 4], [1, 0, -4]]", 0.5f, 1},  // slopes
        {"[[0, 0, 0, 4], [1, 0, -4, 9]]", 0.5f, 1},
        {R"({"keys": [[0, 0], [1, 1], [2, 0]], "straight": true})", 1.25f, 0.75f},
        {R"({"keys": [[0, 0], [1, 1]], "straight": true, "before": "Repeat", "after": "BackAndForth"})", -0.25f, 0.75f},
        {R"({"keys": [[0, 0], [1, 1]], "straight": true, "before": "Repeat", "after": "BackAndForth"})", 1.25f, 0.75f},
    };
    for (const Case& c : cases) EXPECT_NEAR(Read<Curve>(c.json).At(c.time), c.value, 1e-5) << c.json;
    for (float t = 0; t <= 1; t += 0.05f) {  // smooth curves stay between their keys
        const float v = Read<Curve>("[[0, 0], [0.1, 1], [0.5, 1], [1, 0.9]]").At(t);
        EXPECT_TRUE(v >= 0 && v <= 1.00001f) << t << ": " << v;
    }
    ShowLogOnTerminal(false);
    Read<Curve>("[[0, 0], [1, 1, 1]]");
    EXPECT_TRUE(Complained("expected keys of a time and a value"));
    ShowLogOnTerminal(false);
    Read<Curve>(R"({"keys": [], "after": "Never"})");
    EXPECT_TRUE(Complained("expected one of Hold"));
}

TEST_F(ValuesTest, GradientsFromData) {
    EXPECT_EQ(Read<Gradient>("\"#F00\"").At(0.5f), Color(1, 0, 0, 1));
    EXPECT_EQ(Read<Gradient>(R"(["#000", "#FFFFFF00"])").At(0.5f), Color(0.5f, 0.5f, 0.5f, 0.5f));
    EXPECT_EQ(Read<Gradient>(R"([[0, "#000"], [0.25, "#F00"], [1, "#F00"]])").At(0.125f), Color(0.5f, 0, 0, 1));
}

TEST_F(ValuesTest, NoiseIsSmoothAndFillsItsRange) {
    float low = 1, high = 0;
    for (int i = 0; i < 20000; ++i) {
        const float x = static_cast<float>(i) * 0.037f - 300, y = static_cast<float>(i % 97) * 0.31f;
        const float value = Noise(x, y);
        ASSERT_NEAR(Noise(x + 0.01f, y), value, 0.03f);
        low = std::min(low, value);
        high = std::max(high, value);
    }
    EXPECT_LT(low, 0.1f);
    EXPECT_GT(high, 0.9f);
    EXPECT_GE(low, 0);
    EXPECT_LE(high, 1);
    EXPECT_EQ(Noise(-4, 7), 0.5f);
}

TEST_F(ValuesTest, SmoothArrivesWithoutRunningPast) {
    for (const float frame : {0.005f, 0.02f, 0.1f}) {
        float value = 0, speed = 0;
        for (float t = 0; t < 0.995f; t += frame) {
            value = Smooth(value, 10, speed, 0.2f, 1000, frame);
            ASSERT_LE(value, 10);
        }
        EXPECT_NEAR(value, 10, 0.01f) << frame;
    }
    Vec3 place{0}, speed{0};
    for (int i = 0; i < 50; ++i) place = Smooth(place, {100, 0, 0}, speed, 0.1f, 5, 0.02f);
    EXPECT_NEAR(place.x, 5, 0.6f);  // one second at its top speed
}

TEST_F(ValuesTest, ChanceRepeatsAfterSeedAndKeepsItsBounds) {
    Random::Seed(7);
    std::vector<int> first, cards{1, 2, 3, 4, 5, 6, 7, 8}, shuffled = cards;
    for (int i = 0; i < 5; ++i) first.push_back(Random::Int(0, 1000));
    Random::Seed(7);
    for (const int value : first) EXPECT_EQ(Random::Int(0, 1000), value);

    std::set<int> seen;
    for (int i = 0; i < 500; ++i) seen.insert(Random::Int(-2, 2));
    EXPECT_THAT(seen, ElementsAre(-2, -1, 0, 1));
    EXPECT_EQ(Random::Int(5, 5), 5);
    EXPECT_EQ(Random::Int(5, 1), 5);
    for (int i = 0; i < 500; ++i) {
        const float f = Random::Float(1.05f, 1.3f);
        ASSERT_TRUE(f >= 1.05f && f <= 1.3f);
        ASSERT_NEAR(glm::length(Random::OnSphere()), 1, 1e-5);
        ASSERT_LE(glm::length(Random::InSphere()), 1.00001f);
        ASSERT_LE(glm::length(Random::InCircle()), 1.00001f);
    }
    Random::Shuffle(shuffled);
    EXPECT_NE(shuffled, cards);
    EXPECT_THAT(shuffled, testing::UnorderedElementsAreArray(cards));
    EXPECT_THROW(Random::Pick(std::vector<int>() = {}), std::out_of_range);
}

class SplineTest : public TestWorld {
protected:
    SceneObject& table = CreateObject("Table");
    SplineTrack& track = table.AddComponent<SplineTrack>();
    SplineFollower& car = CreateObject("Car").AddComponent<SplineFollower>();
    std::vector<std::string> log;

    SplineTest() {
        track.points = {{0, 0, 0}, {0, 0, 1}, {1, 0, 1}, {1, 0, 0}};
        track.smooth = false;
        track.markers.resize(2);
        track.markers[0].name = "line";
        track.markers[1].name = "curve";
        track.markers[1].at = 0.25f;
        for (SplineMarker& marker : track.markers)
            marker.onCrossed.Add([this, name = marker.name](Ref<SplineFollower> who, bool forwards) {
                EXPECT_EQ(who.Get(), &car);
                log.push_back((forwards ? "+" : "-") + name);
            });
        car.track = &track;
        car.following = true;
    }
};

TEST_F(SplineTest, AFollowerDrivesRoundAndIsReported) {
    car.speed = 1;
    car.SetPlace(0);
    RunSeconds(4.5f);
    EXPECT_THAT(log, ElementsAre("+curve", "+line"));
    EXPECT_NEAR(car.Place(), 0.125f, 1e-4f);
    log.clear();
    car.speed = -1;
    RunSeconds(1);
    EXPECT_THAT(log, ElementsAre("-line"));
    car.speed = 10;  // several laps in a few long frames
    RunFrames(4, 0.1f);
    EXPECT_THAT(log, ElementsAre("-line", "+line", "+curve"));
    log.clear();
    car.SetPlace(0.9f);
    EXPECT_TRUE(log.empty());
    car.loop = false;
    RunSeconds(1);
    EXPECT_EQ(car.Place(), 1);
}

TEST_F(SplineTest, ItsLaneAndDirectionFollowTheTable) {
    table.GetTransform().SetPositionAndRotation({10, 1, 0}, AngleAxis(90, up));
    table.GetTransform().SetLocalScale(Vec3(2));
    track.laneWidth = 0.1f;
    car.offset = {1, 0.5f};
    car.turn = {0, 180, 0};
    car.SetPlace(0.125f);  // half way along the first side, which now points along x
    const Transform& t = car.GetTransform();
    EXPECT_LT(glm::distance(t.Position(), Vec3(11, 2, -0.2f)), 1e-4f);
    EXPECT_LT(glm::distance(t.Forward(), -right), 1e-4f);
    car.speed = 1;
    RunSeconds(0.5f);
    EXPECT_NEAR(car.Place(), 0.1875f, 1e-4f);  // metres of the world
}

TEST_F(SplineTest, ASmoothLineIsEvenAndPassesItsPoints) {
    const Spline line({{0, 0, 0}, {0, 0, 1}, {3, 0, 1}, {3, 0, 0}}, true, true);
    float nearest = 1;
    for (int i = 0; i < 200; ++i) {
        const float share = static_cast<float>(i) / 200;
        nearest = std::min(nearest, glm::distance(line.At(share), Vec3(3, 0, 1)));
        EXPECT_NEAR(glm::distance(line.At(share), line.At(share + 0.005f)), line.Length() / 200, line.Length() / 8000);
        EXPECT_GT(glm::dot(line.Direction(share), line.Direction(share + 0.005f)), 0.98f);
    }
    EXPECT_LT(nearest, 0.02f);
    EXPECT_EQ(Spline({}, true, true).At(0.5f), Vec3(0));
    EXPECT_EQ(Spline({{1, 2, 3}}, true, false).At(0.5f), Vec3(1, 2, 3));
}

}  // namespace
}  // namespace engine
