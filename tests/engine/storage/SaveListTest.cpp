#include "engine/storage/storage.h"
#include "support/TestWorld.h"

#include <gmock/gmock.h>

#include <map>
#include <optional>

namespace engine {
namespace {

using testing::HasSubstr;
using Moment = std::chrono::system_clock::time_point;

enum class Rarity { Common = 0, Rare = 5 };
BOOST_DESCRIBE_ENUM(Rarity, Common, Rare)
enum Flags { None = 0, Open = 1, Lit = 2 };

struct Car {
    std::string name;
    Rarity rarity = Rarity::Common;
    float speed = 0;
    std::vector<Car> spares;
    bool operator==(const Car&) const = default;
};
BOOST_DESCRIBE_STRUCT(Car, (), (name, rarity, speed, spares))

struct Base {
    int id = 0;
    bool operator==(const Base&) const = default;
};
BOOST_DESCRIBE_STRUCT(Base, (), (id))

struct Shop : Base {
    Money money;
    double clock = 0;
    std::int64_t visitors = 0;
    std::uint64_t seed = 0;
    Flags flags = None;
    Vec3 place{0};
    Quat turn = noTurn;
    Color paint;
    Int2 tile{0};
    Moment saved;
    std::vector<std::uint8_t> picture;
    std::array<std::uint8_t, 4> guid{};
    std::array<float, 2> range{};
    std::map<std::string, Car> cars;
    std::map<int, bool> seen;
    std::vector<bool> switches;
    std::optional<int> bet, fine;
    SaveList members;
    bool operator==(const Shop&) const = default;
};
BOOST_DESCRIBE_STRUCT(Shop, (Base),
                      (money, clock, visitors, seed, flags, place, turn, paint, tile, saved, picture, guid, range, cars,
                       seen, switches, bet, fine, members))

Shop FullShop() {
    Shop shop;
    shop.id = -70000;
    shop.money = Money(-12.3456);
    shop.clock = 0.1;
    shop.visitors = INT64_MIN;
    shop.seed = UINT64_MAX;
    shop.flags = static_cast<Flags>(Open | Lit);
    shop.place = {1, -2.5f, 3};
    shop.turn = Quat(0.5f, 0.5f, -0.5f, 0.5f);
    shop.paint = {1, 0.5f, 0, 0.25f};
    shop.tile = {-3, 4};
    shop.saved = Moment(std::chrono::microseconds(1'700'000'000'123'456));
    shop.picture = {0, 255, 7};
    shop.guid = {1, 2, 3, 4};
    shop.range = {0.5f, 2};
    shop.cars = {{"a", {"Dune hopper \xC4\xB1", Rarity::Rare, 3.5f, {{"wheel"}}}}, {"b", {}}};
    shop.seen = {{-1, true}, {300, false}};
    shop.switches = {true, false, true};
    shop.bet = 5;
    shop.members = {true, 7, "text", Vec2(1, 2)};
    return shop;
}

TEST(SaveList, KeepsEveryKind) {
    const Shop shop = FullShop();
    Shop read;
    FromBytes(ToBytes(shop), read);
    EXPECT_TRUE(read == shop);

    const SaveList list{shop.money, shop.cars, shop.members, Rarity::Rare};
    Money money;
    std::map<std::string, Car> cars;
    SaveList members;
    Rarity rarity{};
    list.Read(money, cars, members, rarity);
    EXPECT_TRUE(money == shop.money && cars == shop.cars && members == shop.members && rarity == Rarity::Rare);
    EXPECT_EQ(list.Get<Money>(0), shop.money);
    EXPECT_EQ(members.ToText(), R"([true,7,"text",{"bytes":[0,0,128,63,0,0,0,64],"subtype":null}])");
    SaveList().Read();
}

TEST(SaveList, TakesGamesFromBeforeItsLastValues) {
    int day = 1, spent = 2;
    SaveList(7).Read(day, spent);
    EXPECT_EQ(day, 7);
    EXPECT_EQ(spent, 2);
}

TEST(SaveList, NoticesWhatDoesNotFit) {
    struct Case {
        SaveList list;
        std::function<void(const SaveList&)> read;
        const char* fault;
    };
    const auto as = [](auto example) {
        return [=](const SaveList& list) {
            auto value = example;
            try {
                list.Read(value);
            } catch (...) {
                EXPECT_TRUE(value == example);
                throw;
            }
        };
    };
    const Case cases[] = {
        {{1}, as(true), "0: expected true or false"},
        {{true}, as(1), "0: expected a whole number"},
        {{1}, as(1.5f), "0: expected a number with a fraction"},
        {{1.5f}, as(1), "0: expected a whole number"},
        {{300}, as(std::uint8_t{1}), "0: the number is too large"},
        {{-1}, as(1u), "0: the number is too large"},
        {{UINT64_MAX}, as(std::int64_t{1}), "0: the number is too large"},
        {{"x"}, as(1), "0: expected a whole number"},
        {{1}, as(std::string("x")), "0: expected a text"},
        {{Money(1)}, as(1.5), "0: expected a number with a fraction"},
        {{1}, as(Money(1)), "0: expected a value of another kind"},
        {{Vec3(1)}, as(Vec2(1)), "0: expected another number of values"},
        {{Color()}, as(Vec4(1)), "0: expected a value of another kind"},
        {{"Mythical"}, as(Rarity::Rare), "0: there is no 'Mythical'"},
        {{std::vector<int>{1}}, as(std::array<int, 2>{}), "0: expected another number of values"},
        {{1, 2}, as(1), "expected 1 values, not 2"},
        {{}, as(1), "expected 1 values, not 0"},
        {{Base{3}}, as(Car{"kept"}), "0: it has none of the expected members"},
        {{std::map<std::string, int>{{"id", 1}, {"older", 2}}}, as(Base{0}), nullptr},  // what isn't known is skipped
        {{std::vector<SaveList>{{"a", 1}, {"b"}}},
         as(std::vector<std::vector<std::string>>{}),
         "0/0/1: expected a text"},
    };
    for (const Case& c : cases) {
        std::string fault;
        try {
            c.read(c.list);
        } catch (const SaveError& e) {
            fault = e.what();
        }
        if (c.fault) EXPECT_THAT(fault, HasSubstr(c.fault)) << c.list;
        else EXPECT_EQ(fault, "") << c.list;
    }
    Car grown{"old", Rarity::Rare, 3};  // has members that the stored one lacks
    SaveList{std::map<std::string, std::string>{{"name", "new"}}}.Read(grown);
    EXPECT_TRUE((grown == Car{"new", Rarity::Rare, 3}));
    int first = 1;
    std::string second = "kept";
    EXPECT_THROW((SaveList{2, 3}.Read(first, second)), SaveError);
    EXPECT_EQ(first, 1);  // all or nothing
}

TEST(SaveList, SurvivesDamagedBytes) {
    const Shop shop = FullShop();
    const std::vector<std::uint8_t> bytes = ToBytes(shop);
    const auto survives = [&](std::span<const std::uint8_t> damaged) {
        Shop read = shop;
        try {
            FromBytes(damaged, read);
        } catch (const SaveError&) {
            EXPECT_TRUE(read == shop);
            return false;
        }
        return true;
    };
    for (std::size_t length = 0; length < bytes.size(); ++length)
        EXPECT_FALSE(survives(std::span(bytes).first(length))) << length;
    for (std::size_t i = 0; i < bytes.size(); ++i)
        for (const int flip : {1, 0x20, 0x80, 0xFF}) {
            std::vector<std::uint8_t> damaged = bytes;
            damaged[i] ^= static_cast<std::uint8_t>(flip);
            survives(damaged);
        }
    // Lists in lists without end, and lengths beyond all memory.
    Car car;
    std::vector<std::uint8_t> nested;
    for (int i = 0; i < 100000; ++i) {
        const std::vector<std::uint8_t> level = ToBytes(std::string("spares"));
        nested.push_back(0xA1);
        nested.insert(nested.end(), level.begin(), level.end());
        nested.push_back(0x81);
    }
    EXPECT_THROW(FromBytes(nested, car), SaveError);
    SaveList list;
    EXPECT_THROW(FromBytes(std::vector<std::uint8_t>(100000, 0x81), list), SaveError);
    EXPECT_THROW(FromBytes(std::vector<std::uint8_t>{0x9B, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF}, list),
                 SaveError);
}

}  // namespace
}  // namespace engine
