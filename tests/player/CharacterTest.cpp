#include "player/Player.h"
#include "support/TestWorld.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace player {
namespace {

std::vector<std::string> setUp;

struct ISing {
    virtual ~ISing() = default;
    virtual std::string Song() = 0;
};
struct IDance {
    virtual ~IDance() = default;
};
struct IJuggle {
    virtual ~IJuggle() = default;
};
class Singer : public CharacterBehaviour, public ISing, public IDance {
public:
    std::string song;
    std::string Song() override { return song; }
    void OnInitialized() override { setUp.push_back(song + " of " + GetModule<ISing>()->Song()); }
};

using CharacterTest = TestWorld;

TEST_F(CharacterTest, FindsItsPartsByWhatTheyDo) {
    setUp.clear();
    engine::SceneObject& body = engine::World::Get().CreateInactive("Somebody");
    engine::SceneObject& head = engine::CreateObject("Head", &body.GetTransform());
    engine::SceneObject& hat = engine::CreateObject("Hat", &body.GetTransform());
    hat.SetActive(false);
    head.AddComponent<Singer>().song = "first";
    hat.AddComponent<Singer>().song = "second";
    Character& character = body.AddComponent<Character>();
    int told = 0;
    character.onInitialized.Add([&] { ++told; });
    body.SetActive(true);
    EXPECT_THAT(setUp, ElementsAre("first of first", "second of first"));
    EXPECT_EQ(character.GetModule<ISing>(), head.GetComponent<ISing>());
    EXPECT_EQ(character.GetModule<IDance>(), head.GetComponent<IDance>());
    EXPECT_EQ(character.GetModule<IJuggle>(), nullptr);
    EXPECT_FALSE(character.IsInitialized);
    engine::CreateObject("Scarf", &head.GetTransform()).AddComponent<Singer>().song = "late";
    RunFrames(2);
    EXPECT_THAT(setUp, ElementsAre("first of first", "second of first", "late of first"));
    EXPECT_EQ(told, 1);
}

TEST_F(CharacterTest, ThereIsOneLocalPlayer) {
    std::vector<Player*> changes;
    engine::SceneObject& ear = engine::CreateObject("Ear");
    Player::onLocalPlayerChanged.Add(&ear, [&](Player* p) { changes.push_back(p); });
    Player& first = engine::CreateObject("First").AddComponent<Player>();
    engine::SceneObject& second = engine::CreateObject("Second");
    second.AddComponent<Player>();
    RunFrames(1);
    EXPECT_EQ(Player::LocalPlayer(), &first);
    EXPECT_EQ(second.GetComponent<Player>(), nullptr);
    engine::World::Get().DestroyNow(&first.Object());
    EXPECT_THAT(changes, ElementsAre(&first, nullptr));
}

}  // namespace
}  // namespace player
