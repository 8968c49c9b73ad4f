#include "engine/base/math.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

void ExpectNear(Vec3 a, Vec3 b) { EXPECT_LT(glm::length(a - b), 1e-4f) << a.x << " " << a.y << " " << a.z; }

TEST(Math, PositiveTurnsAreClockwiseSeenFromTheAxisEnd) {
    ExpectNear(FromEuler({0, 90, 0}) * forward, right);
    ExpectNear(FromEuler({90, 0, 0}) * forward, -up);  // a positive pitch looks down
    ExpectNear(FromEuler({0, 0, 90}) * right, up);
    ExpectNear(FromEuler({90, 90, 0}) * up, right);  // x turns before y
}

TEST(Math, EulerAnglesComeBack) {
    for (Vec3 e : {Vec3(10, 20, 30), Vec3(300, 170, 5), Vec3(90, 40, 0), Vec3(270, 10, 0), Vec3(0, 359, 180)})
        EXPECT_LT(AngleBetween(FromEuler(ToEuler(FromEuler(e))), FromEuler(e)), 0.2f) << e.x << " " << e.y;
}

TEST(Math, LookRotationFacesItsDirection) {
    for (Vec3 d : {Vec3(1, 0, 0), Vec3(0, 1, 0), Vec3(0, -1, 0), Vec3(1, 2, -3), Vec3(0, 0, -1)})
        ExpectNear(LookRotation(d) * forward, Normalized(d));
    ExpectNear(LookRotation({1, 0, 1}) * up, up);
}

TEST(Math, AnglesTakeTheShortWay) {
    EXPECT_FLOAT_EQ(DeltaAngle(350, 10), 20);
    EXPECT_FLOAT_EQ(DeltaAngle(10, 350), -20);
    EXPECT_FLOAT_EQ(Repeat(-1, 360), 359);
}

TEST(Math, ColoursAreReadAndWritten) {
    Color c;
    ASSERT_TRUE(Color::Parse("#F0604F", c));
    EXPECT_EQ(c.ToHex(), "F0604F");
    ASSERT_TRUE(Color::Parse("11223344", c));
    EXPECT_EQ(c.ToHex(), "11223344");
    EXPECT_FALSE(Color::Parse("#12", c));
    EXPECT_FALSE(Color::Parse("#GG0000", c));
    EXPECT_EQ(FromHsv(ToHsv(Color::Hex(0x2C8C8A))).ToHex(), "2C8C8A");
}

}  // namespace
}  // namespace engine
