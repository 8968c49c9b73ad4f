#include "engine/base/Money.h"

#include <gtest/gtest.h>

#include <cmath>
#include <cstdint>
#include <stdexcept>

namespace engine {
namespace {

TEST(Money, IsExactWhereFloatsAreNot) {
    EXPECT_EQ(Money(10.1f), Money(10.1));
    EXPECT_EQ(Money(12345.6f).ToString(), "12345.6");
    Money sum;
    for (int i = 0; i < 1000; ++i) sum += Money(0.1f);
    EXPECT_EQ(sum, Money(100));
    EXPECT_EQ(Money(19.99) * 3, Money(59.97));
    EXPECT_EQ(Money(10) * 1.15, Money(11.5));
    EXPECT_LT(Money(-2), Money(1.9999));
    EXPECT_EQ((Money(5) - Money(7.5)).ToDouble(), -2.5);
}

TEST(Money, ReadsAndWritesText) {
    for (const char* text : {"0", "12.5", "-0.0001", "922337203685477.5807", "-3"}) {
        Money read;
        EXPECT_TRUE(Money::Parse(text, read)) << text;
        EXPECT_EQ(read.ToString(), text);
    }
    Money kept(7);
    for (const char* text : {"", "-", ".5", "5.", "1,5", "1.23456", "12a", "1e5", "922337203685477.5808", "--1", " 1"})
        EXPECT_FALSE(Money::Parse(text, kept)) << text;
    EXPECT_EQ(kept, Money(7));
    EXPECT_EQ(Money::FromUnits(INT64_MIN).ToString(), "-922337203685477.5808");
}

TEST(Money, RefusesWhatItCannotCount) {
    const Money most = Money::FromUnits(INT64_MAX);
    EXPECT_THROW(most + Money(1), std::overflow_error);
    EXPECT_THROW(-most - Money(1), std::overflow_error);
    EXPECT_THROW(most * 2, std::overflow_error);
    EXPECT_THROW(most * 1.5, std::overflow_error);
    EXPECT_THROW(Money(1e30), std::overflow_error);
    EXPECT_THROW(Money(std::nan("")), std::overflow_error);
}

}  // namespace
}  // namespace engine
