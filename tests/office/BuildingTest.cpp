#include "core/input/OpenScreens.h"
#include "core/record/PlayerDatabase.h"
#include "core/saves/LevelManager.h"
#include "engine/graphics/Light.h"
#include "engine/storage/Background.h"
#include "office/building/Dollar.h"
#include "office/building/OfficeCustomizeManager.h"
#include "player/PlayerInRoom.h"
#include "support/Saving.h"
#include "support/Screen.h"
#include "ui/MessageDisplayerUI.h"

#include <gmock/gmock.h>

namespace office {

using namespace engine;
using core::PlayerDatabase;
using testing::HasSubstr;
using testing::Not;

/// The town on its first morning, and somebody at the old office.
class BuildingTest : public Saving<player::PlayerInRoom> {
protected:
    BuildingTest() { EnterShop(); }

    static void SetPocket(int dollars) { PlayerDatabase::Instance()->money = Money(dollars); }
    static Money Pocket() { return PlayerDatabase::Instance()->money; }
    static SignText& Sign() { return World::Get().FindDeep("Sign text")->Need<SignText>(); }
    static std::string Wears(const char* model, const char* slot) {
        const Model& found = World::Get().Find(model)->Need<Model>();
        return found.GetMaterial(found.FindSlot(slot)).Name();
    }
    static SceneObject* Set(const char* name) { return World::Get().Find(name); }
    static void Open() {
        World::Get().FindFirst<OfficeCustomizeManager>()->OpenUI();
        RunSeconds(0.5f);
    }
    static void Press(const std::string& name) { Click("Office design screen/Design/Panel/" + name); }
    /// One of the cards that lie there now.
    static void Choose(int card) {
        World::Get()
            .Find("Office design screen/Design/Panel/Designs/Cards")
            ->GetComponentsInChildren<OfficeSignModelContentTemplate>()[static_cast<std::size_t>(card)]
            ->button->Click();
    }
};

TEST_F(BuildingTest, ASignIsWrittenForItsPrice) {
    SetPocket(249);
    Open();
    Press("Outside page/Words/Text");
    TypeText(" & Sons");
    EXPECT_EQ(Sign().ShownText(), "The Old Office & Sons");
    Press("Outside page/Words/Pay/Buy");
    EXPECT_EQ(Pocket(), Money(249));
    PressKey(Key::Escape);
    EXPECT_FALSE(core::OpenScreens::Any());
    EXPECT_EQ(Sign().ShownText(), "The Old Office") << "what isn't paid comes down again";

    SetPocket(250);
    Open();
    Press("Outside page/Words/Text");
    TypeText("!");
    Press("Outside page/Words/Colours/tomato");
    World::Get().Find("Office design screen/Design/Panel/Outside page/Words/Size")->Need<Slider>().SetValue(4);
    Press("Outside page/Words/Pay/Buy");
    Press("Outside page/Words/Pay/Buy");
    EXPECT_EQ(Pocket(), Money()) << "and a second click costs nothing";
    Press("Head/Close");
    RunSeconds(0.5f);
    SaveAndLoad();
    EXPECT_EQ(Sign().ShownText(), "The Old Office!");
    EXPECT_EQ(Sign().FontSize(), 58);
    EXPECT_EQ(Sign().GetColor(), Theme::GetColor("tomato"));
}

TEST_F(BuildingTest, DesignsAreSeenPaidOnceAndKept) {
    SetPocket(1000);
    Open();
    Press("Head/Places/Inside");
    Choose(1);
    EXPECT_EQ(Wears("Office's west wall", "inside wall"), "Daisy Chain");
    EXPECT_EQ(Pocket(), Money(1000)) << "looking costs nothing";
    Press("Designs/Pay/Buy");
    EXPECT_EQ(Pocket(), Money(820));
    Choose(2);
    Press("Inside page/Parts/Row/Floor");
    EXPECT_EQ(Wears("Office's west wall", "inside wall"), "Daisy Chain") << "the striped one wasn't bought";
    Choose(1);
    Press("Designs/Pay/Buy");
    EXPECT_EQ(Pocket(), Money(620));

    Press("Head/Places/Outside");
    World::Get().Find("Office design screen/Design/Panel/Outside page/Parts")->Need<ToggleGroup>().Choose(4);
    Choose(2);
    Press("Designs/Pay/Buy");
    EXPECT_EQ(Pocket(), Money(410));
    EXPECT_FALSE(Set("Office design/Flowers")->IsActive());
    const SceneObject* books = Set("Office design/Book box");
    Choose(0);
    EXPECT_TRUE(Set("Office design/Flowers")->IsActive());
    EXPECT_FALSE(books->IsActive());
    Choose(2);
    EXPECT_TRUE(books->IsActive()) << "the same one again";
    EXPECT_EQ(Pocket(), Money(410));
    Press("Head/Close");
    RunSeconds(0.5f);

    SaveAndLoad();
    EXPECT_EQ(Wears("Office's west wall", "inside wall"), "Daisy Chain");
    EXPECT_EQ(Wears("Office floor", "planks"), "Pale Planks");
    EXPECT_FALSE(Set("Office design/Flowers")->IsActive());
    EXPECT_TRUE(Set("Office design/Book box"));
    Open();
    World::Get().Find("Office design screen/Design/Panel/Outside page/Parts")->Need<ToggleGroup>().Choose(4);
    EXPECT_FALSE(World::Get().Find("Office design screen/Design/Panel/Designs/Pay")->IsActive()) << "it is paid";
}

TEST_F(BuildingTest, ADollarPaysOnce) {
    SetPocket(0);
    const auto left = [] { return World::Get().FindAll<Dollar>().size(); };
    const std::size_t all = left();
    PutAt({-45.9f, 0.3f, 6.2f}, 180);
    Hold({Key::W}, 0.5f);
    EXPECT_EQ(Pocket(), Money(20));
    SaveAndLoad();  // while it is still flying off
    EXPECT_EQ(left(), all - 1);
    EXPECT_EQ(Pocket(), Money(20));
    PutAt({-45.9f, 0.3f, 5.2f});
    EXPECT_EQ(Pocket(), Money(20));
}

TEST_F(BuildingTest, GamesFromBeforeTheOfficeOpenedFindItsMoney) {
    const std::size_t all = World::Get().FindAll<Dollar>().size();
    for (Dollar* dollar : World::Get().FindAll<Dollar>()) World::Get().DestroyNow(&dollar->Object());
    World::Get().DestroyNow(World::Get().Find("Office's ground"));
    SaveAndLoad();
    EXPECT_EQ(World::Get().FindAll<Dollar>().size(), all);
}

TEST_F(BuildingTest, TheSwitchTurnsTheLightsOff) {
    const Room& room = World::Get().Find("Office room")->Need<Room>();
    LookFrom({-45.5f, 0.3f, 1.3f}, "Office light switch");
    Tap(Key::E);
    RunSeconds(0.5f);
    EXPECT_EQ(room.Lamps(), 0);
    Tap(Key::E);
    RunSeconds(0.5f);
    EXPECT_GT(room.Lamps(), 0.5f);
}

}  // namespace office
