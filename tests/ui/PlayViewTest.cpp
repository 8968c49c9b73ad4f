#include "support/TestWorld.h"
#include "ui/PlayerTopInfoUI.h"

namespace ui {
namespace {

using engine::Money;

TEST(TopBar, WritesSumsAndTimesAsPlayersReadThem) {
    for (const auto& [sum, text] :
         {std::pair(12000.0, "$12,000.00"), {9000.0, "$9000.00"}, {10000.0, "$10000.00"}, {-20.0, "$-20.00"}})
        EXPECT_EQ(PlayerTopInfoUI::MoneyText(Money(sum)), text);
    EXPECT_EQ(PlayerTopInfoUI::GemsText(Money(1234567)), "1.234.567");
    struct Case {
        int hour, minute;
        const char* text;
    };
    for (const Case& c : {Case{23, 59, "11:00 pm"},
                          {0, 5, "12:05 am"},
                          {9, 30, "09:30 am"},
                          {12, 30, "12:30 pm"},
                          {21, 40, "09:00 pm"}})
        EXPECT_EQ(PlayerTopInfoUI::GetCurrentTimeByString(c.hour, c.minute), c.text);
}

}  // namespace
}  // namespace ui
