#include "engine/data/describe.h"
#include "engine/text/text.h"
#include "engine/ui/Phrase.h"
#include "support/TestWorld.h"

#include <gmock/gmock.h>

#include <ctime>

namespace engine {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class Sign : public Component {
public:
    TextEntry says;
    BOOST_DESCRIBE_CLASS(Sign, (Component), (says), (), ())
};
REGISTER_COMPONENT(Sign)

using TextsTest = TestWorld;

TEST_F(TextsTest, EntriesComeInTheChosenLanguage) {
    WriteData(
        {{"texts/en/Till.json", R"({ "thanks": "Thank you", "change": "Change: {amount} {0} {", "open": "Open" })"},
         {"texts/tr/Till.json", R"({ "thanks": "Te\u015fekk\u00fcrler", "change": "{amount} para \u00fcst\u00fc" })"},
         {"texts/ar/Till.json", "{}"}});
    EXPECT_THAT(Texts::Languages(), ElementsAre("en", "ar", "tr"));
    EXPECT_EQ(Texts::LanguageName("tr"), "Türkçe");
    EXPECT_EQ(Texts::LanguageName("ar"), "العربية");
    EXPECT_TRUE(IsRightToLeft("ar") && IsRightToLeft("he") && !IsRightToLeft("en"));
    EXPECT_EQ(Texts::Get("Till", "change", {{"amount", "$5"}, {"0", "now"}}), "Change: $5 now {");

    int changes = 0;
    Texts::languageChanged.Add([&] { ++changes; });
    EXPECT_TRUE(Texts::SetLanguage("tr"));
    EXPECT_TRUE(Texts::SetLanguage("tr"));
    EXPECT_FALSE(Texts::SetLanguage("xx"));
    Texts::languageChanged.Clear();
    EXPECT_EQ(changes, 1);
    EXPECT_EQ(Texts::Get("Till/thanks"), "Teşekkürler");
    EXPECT_EQ(Texts::Get("Till/open"), "Open");  // not translated yet
    EXPECT_FALSE(Texts::Has("Till/closed") || Texts::Has("Nowhere/open") || Texts::Has("open") || Texts::Has(""));
    ShowLogOnTerminal(false);
    EXPECT_EQ(Texts::Get("Till", "closed"), "closed");
    EXPECT_TRUE(Complained("There is no text 'Till/closed'"));
    EXPECT_EQ(Texts::Get("Till", "closed"), "closed");
    EXPECT_FALSE(Complained("closed"));  // once is enough
}

TEST_F(TextsTest, TheCheckFindsWhatTranslatorsMissed) {
    WriteData({{"texts/en/Till.json", R"({ "a": "A {n} <b>x</b>", "b": "B", "c": 3 })"},
               {"texts/tr/Till.json", R"({ "a": "A <b>x</b>", "d": "D" })"},
               {"texts/tr/Extra.json", R"({ "e": )"},
               {"scenes/shop.json", R"({ "objects": [ { "name": "A", "Sign": { "says": "Till/b" } },
                                                      { "name": "B", "Sign": { "says": "Till/z" } } ] })"}});
    ShowLogOnTerminal(false);
    Texts::Check();
    for (const char* fault :
         {"texts/en/Till.json, c: expected a text", "texts/tr/Till.json, a: its {values}",
          "texts/tr/Till.json, b: this text is missing", "texts/tr/Till.json, d: there is no such text", "Extra.json"})
        EXPECT_TRUE(Complained(fault)) << fault;
    ShowLogOnTerminal(false);
    Scenes::Load("shop");
    EXPECT_TRUE(Complained("B/Sign/says: there is no text 'Till/z'"));
    EXPECT_EQ(World::Get().Find("A")->GetComponent<Sign>()->says.Get(), "B");
    EXPECT_EQ(TextEntry().Get(), "");
}

TEST_F(TextsTest, NumbersAreCountedAsInTheLanguage) {
    const char* const languages[] = {"ru", "lv", "sl"};
    const std::string others = R"( "days_zero": "last day", "days_two": "two days",
                 "days_few": "{count} few", "days_many": "{count} many", "days_other": "{count} other" })";
    WriteData({{"texts/en/Counts.json", R"({ "days_one": "one day",)" + others},
               {"texts/uk/Counts.json", R"({ "days_one": "one day",)" + others}});
    for (const std::string language : languages)
        WriteData({{"texts/" + language + "/Counts.json", R"({ "days_one": "{count} one",)" + others}});
    Texts::Check();
    EXPECT_TRUE(Complained("texts/uk/Counts.json, days_one: it needs {count}"));

    const struct {
        int count;
        const char* says[3];
    } cases[] = {
        {0, {"last day", "last day", "last day"}}, {2, {"two days", "two days", "two days"}},
        {3, {"3 few", "3 other", "3 few"}},        {10, {"10 many", "10 many", "10 other"}},
        {21, {"21 one", "21 one", "21 other"}},    {102, {"102 few", "102 other", "102 many"}},
    };
    for (const auto& c : cases)
        for (int i = 0; i < 3; ++i) {
            ASSERT_TRUE(Texts::SetLanguage(languages[i]));
            EXPECT_EQ(Phrase::Counted("Counts/days", c.count).Now(), c.says[i]) << languages[i];
        }
}

TEST_F(TextsTest, CapitalsFollowTheLanguage) {
    struct Case {
        const char *language, *text, *upper;
    };
    for (const Case& c :
         {Case{"en", "Pick it up", "PICK IT UP"}, Case{"tr", "Işık iyi", "IŞIK İYİ"}, Case{"tr-TR", "i", "İ"},
          Case{"en", "straße ñ", "STRASSE Ñ"}, Case{"ar", "مفتاح i", "مفتاح I"},
          Case{"tr", "<color=pink>mini</color> <sprite=pin>i < i", "<color=pink>MİNİ</color> <sprite=pin>İ < İ"}})
        EXPECT_EQ(ToUpper(c.text, c.language), c.upper);

    WriteData({{"texts/tr/Till.json", "{}"}});
    Texts::SetLanguage("tr");
    EXPECT_EQ(ToUpper("i"), "İ");
    EXPECT_TRUE(IsBefore("çay", "Deniz") && !IsBefore("Deniz", "çay"));
}

TEST(Format, WritesNumbersAsTheirCultureDoes) {
    struct Case {
        double value;
        const char *format, *culture, *text;
    };
    const Case cases[] = {
        {1234.5, "N2", "en-US", "1,234.50"},
        {1234.5, "N2", "tr-TR", "1.234,50"},
        {1234.5, "F2", "tr", "1234,50"},
        {1234567, "#,##0", "en-US", "1,234,567"},
        {1234.5, "N1", "ar", "1,234.5"},  // Western digits everywhere
        {1234.5, "N1", "fa", "1,234.5"},
        {0.125, "F2", "en-US", "0.13"},
        {2.5, "F0", "en-US", "3"},
        {-2.5, "F0", "en-US", "-3"},
        {10.1f, "F2", "en-US", "10.10"},
        {-0.001, "F2", "en-US", "0.00"},
        {7, "D2", "en-US", "07"},
        {1.5, "0.0#", "en-US", "1.5"},
        {1e15, "N0", "en-US", "1,000,000,000,000,000"},
    };
    for (const Case& c : cases) EXPECT_EQ(FormatNumber(c.value, c.format, c.culture), c.text) << c.value << c.format;
    EXPECT_EQ(FormatMoney(1234.5), "$1,234.50");
    EXPECT_EQ(FormatDollars(-3), "-$3");
    EXPECT_EQ(FormatMoney(Money::FromUnits(INT64_MAX)), "$922,337,203,685,477.58");  // exact
}

TEST(Format, ReadsNumbersAsTheirCultureDoes) {
    struct Case {
        const char *text, *culture;
        double value;
    };
    for (const Case& c :
         {Case{"1,234.5", "en-US", 1234.5}, Case{"1.234,5", "tr-TR", 1234.5}, Case{" -12,50 ", "tr-TR", -12.5},
          Case{"1234,5", "tr-TR", 1234.5}, Case{"+7", "en-US", 7}, Case{".5", "en-US", 0.5}, Case{"5.", "en-US", 5}}) {
        double read = 0;
        EXPECT_TRUE(ParseNumber(c.text, read, c.culture) && read == c.value) << c.text;
    }
    double kept = 7;
    for (const char* text :
         {"", " ", "-", ".", "abc", "1,5", "12,34", "1234,567", "1.2.3", "1 2", "$5", "1e5", "nan", "--1", "1,"})
        EXPECT_FALSE(ParseNumber(text, kept, "en-US")) << text;
    EXPECT_EQ(kept, 7);
    Money price;
    EXPECT_TRUE(ParseMoney("$10,10", price, "tr-TR") && price == Money(10.1));
    EXPECT_FALSE(ParseMoney("10,12345", price, "tr-TR") || ParseMoney("99999999999999999999", price));
}

TEST(Format, WritesDates) {
    std::tm day{};
    day.tm_year = 2031 - 1900;
    day.tm_mon = 7;
    day.tm_mday = 5;
    day.tm_hour = 14;
    day.tm_min = 7;
    day.tm_isdst = -1;
    const auto time = std::chrono::system_clock::from_time_t(std::mktime(&day));
    EXPECT_EQ(FormatDate(time, "d MMMM yyyy, HH:mm"), "5 August 2031, 14:07");
    EXPECT_EQ(FormatDate(time, "d MMMM yyyy, HH:mm", "tr-TR"), "5 Ağustos 2031, 14:07");
    EXPECT_EQ(FormatDate(time, "dd.MM.yyyy", "ar"), "05.08.2031");
}

}  // namespace
}  // namespace engine
