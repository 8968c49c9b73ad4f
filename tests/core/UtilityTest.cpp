#include "core/utility.h"
#include "support/TestWorld.h"

#include <set>

namespace core {
namespace {

using engine::Color;
using UtilityTest = TestWorld;

TEST_F(UtilityTest, ColoursAreReadAsFarAsTheyAreColours) {
    struct Case {
        const char* text;
        Color color;
        bool complains;
    };
    for (const Case& c : {Case{"0.5, 1,0,0.25", {0.5f, 1, 0, 0.25f}, false},
                          {"1,0,0,1,5", {1, 0, 0, 1}, true},
                          {"1,0,0", {}, true},
                          {"0;0;0;1", {}, true},
                          {"", {}, true}}) {
        EXPECT_EQ(StringToColor(c.text), c.color) << c.text;
        EXPECT_EQ(Complained("Invalid color string format"), c.complains) << c.text;
        engine::ClearLog();
    }
}

TEST_F(UtilityTest, TwoPicksAreNeverTheSame) {
    const std::vector<char> cars{'a', 'b', 'c'};
    std::set<std::pair<char, char>> seen;
    for (int i = 0; i < 200; ++i) seen.insert(GetTwoDifferentElements(cars));
    EXPECT_EQ(seen.size(), 6u);
    for (const auto& [first, second] : seen) EXPECT_NE(first, second);
    const std::vector<char> one{'a'};
    EXPECT_THROW(GetTwoDifferentElements(one), std::invalid_argument);
}

TEST_F(UtilityTest, AChildIsFoundBeforeWhatLiesDeeper) {
    engine::SceneObject& car = engine::CreateObject("Car");
    engine::SceneObject& trailer = engine::CreateObject("Trailer", &car.GetTransform());
    engine::SceneObject& load = engine::CreateObject("Body", &trailer.GetTransform());
    EXPECT_EQ(FindDeepChild(car.GetTransform(), "Body"), &load.GetTransform());
    engine::SceneObject& body = engine::CreateObject("Body", &car.GetTransform());
    EXPECT_EQ(FindDeepChild(car.GetTransform(), "Body"), &body.GetTransform());
    EXPECT_EQ(FindDeepChild(car.GetTransform(), "Car"), nullptr);
}

}  // namespace
}  // namespace core
