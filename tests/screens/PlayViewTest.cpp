#include "core/input/KeybindsUI.h"
#include "core/input/OpenScreens.h"
#include "core/record/PlayerDatabase.h"
#include "core/utility.h"
#include "engine/text/Format.h"
#include "player/KeyboardUI.h"
#include "player/PlayerInRoom.h"
#include "screens/PlayerTopInfoUI.h"
#include "screens/PlayerUIManager.h"
#include "support/Screen.h"
#include "survival/items/ItemPickup.h"
#include "world/day/WorldManager.h"
#include "world/home/CharacterSleepHandler.h"

#include <gmock/gmock.h>

using testing::HasSubstr;
using testing::Not;

namespace screens {
namespace {

using engine::Key;
using engine::Money;
using player::KeyboardUI;

TEST(TopBar, WritesSumsAndTimesAsPlayersReadThem) {
    for (const auto& [sum, text] : {std::pair(12000.0, "$12,000.00"), {9000.0, "$9,000.00"}, {-20.0, "-$20.00"}})
        EXPECT_EQ(engine::FormatMoney(sum), text);
    EXPECT_EQ(core::GemsText(Money(1234567)), "1,234,567");
    struct Case {
        int hour, minute;
        const char* text;
    };
    for (const Case& c : {Case{23, 59, "11:00 pm"},
                          {0, 5, "12:05 am"},
                          {9, 30, "09:30 am"},
                          {12, 30, "12:30 pm"},
                          {21, 40, "09:00 pm"}})
        EXPECT_EQ(world::WorldManager::GetCurrentTimeByString(c.hour, c.minute), c.text);
}

using PlayView = TestWorld;

TEST_F(PlayView, PromptsTellThePlayersOwnKeys) {
    engine::Scenes::Load("shop/managers");
    RunSeconds(0.2f);
    KeyboardUI::Show("carryObjectUiThrowButton");
    KeyboardUI::Show("carryObjectUI_SellButton", true, "Sell: $12");
    KeyboardUI::Show("placeableBackOldPositionButton");
    EXPECT_THAT(Screen(), HasSubstr("SELL: $12\nX\nTHROW\nG\nPUT BACK\nEsc"));
    core::InputManager::Instance()->GetInputDataHolder().Find(core::InputKeyType::Throw)->ChangeKeybindAndSave(Key::H);
    core::KeybindsUI::OnKeybindChanged.Raise();
    EXPECT_THAT(Screen(), HasSubstr("THROW\nH\n"));
    KeyboardUI::Hide("carryObjectUiThrowButton");
    EXPECT_THAT(Screen(), Not(HasSubstr("THROW")));
}

TEST_F(PlayView, OffersTheTabletWhileItCanBeOpened) {
    engine::Scenes::Load("shop/managers");
    RunSeconds(0.2f);
    ASSERT_THAT(Screen(), HasSubstr("OPEN TABLET"));
    core::OpenScreens::Open(&engine::CreateObject("Newspaper"), {.freeze = true});
    RunFrames(1);
    EXPECT_THAT(Screen(), Not(HasSubstr("TABLET")));
    core::OpenScreens::Close(core::OpenScreens::Topmost());
    RunFrames(1);
    EXPECT_THAT(Screen(), HasSubstr("OPEN TABLET"));
}

/// As many as there ever are, with the longest words, above them the map and in the middle the crosshair.
TEST_F(PlayView, ManyPromptsFindRoom) {
    engine::Scenes::Load("shop/managers");
    RunSeconds(0.2f);
    for (const char* prompt :
         {"carryObjectUI_OpenBox", "carryObjectUI_ActivePlaceableMode", "carryObjectUI_SellButton",
          "carryObjectUiThrowButton", "placeableRotate", "openSupriseBoxButton", "openSkillSupriseBoxButton",
          "sendToCollectionButton", "DisableSaleButton", "openTabletButton"})
        KeyboardUI::Show(prompt);
    for (const char* language : {"en", "tr", "ar"}) {
        engine::Texts::SetLanguage(language);
        RunFrames(1);
        std::vector<engine::Rect> places;
        for (const player::KeyboardUI_Template* row :
             KeyboardUI::Instance()->GetComponentsInChildren<player::KeyboardUI_Template>()) {
            const auto& element = row->Need<engine::Element>();
            const engine::Vec2 a = element.ToScreen({0, 0}), b = element.ToScreen(element.Size());
            const engine::Rect place{std::min(a.x, b.x), a.y, std::abs(b.x - a.x), b.y - a.y};
            EXPECT_GE(place.x, 31.5f) << language;
            EXPECT_LE(place.x + place.width, 1248.5f) << language;
            EXPECT_GE(place.y, 31.5f) << language;
            EXPECT_LE(place.y + place.height, 480) << language;
            EXPECT_TRUE(place.x > 680 || place.x + place.width < 600) << language;
            for (const engine::Rect& other : places)
                EXPECT_TRUE(place.x >= other.x + other.width || other.x >= place.x + place.width ||
                            place.y >= other.y + other.height || other.y >= place.y + place.height)
                    << language << Screen();
            places.push_back(place);
        }
        EXPECT_EQ(places.size(), 10u);
    }
    engine::Texts::SetLanguage("en");
}

TEST_F(PlayView, MakesRoomForBoxesAndCollections) {
    engine::Scenes::Load("shop/managers");
    RunSeconds(0.2f);
    PlayerUIManager& screens = *PlayerUIManager::Instance();
    const auto& end = *screens.playerTopInfoUI->GetTransform().FindDeep("End")->GetComponent<engine::Group>();
    const engine::Graphic& backdrop = *screens.hypervaneBoxBg;
    for (const bool open : {true, false}) {
        screens.StartRoutine(screens.SetHypervaneBoxBgAlpha(0.1f, open ? 0.95f : 0.0f, 0.25f));
        if (open) screens.playerTopInfoUI->DisableRightUpButtons();
        else screens.playerTopInfoUI->ActiveRightUpButtons();
        RunSeconds(0.2f);
        EXPECT_TRUE(backdrop.Alpha() > 0.1f && backdrop.Alpha() < 0.9f) << backdrop.Alpha();
        RunSeconds(1);
        EXPECT_NEAR(backdrop.Alpha(), open ? 0.95f : 0.0f, 0.001f);
        EXPECT_NEAR(end.Alpha(), open ? 0.0f : 1.0f, 0.001f);
    }
}

TEST_F(PlayView, ExperienceFloatsUpAndCountsOn) {
    engine::Scenes::Load("shop/managers");
    RunSeconds(0.2f);
    for (const int gain : {20, 30, -5}) core::PlayerDatabase::AddNewSkillPoint(gain);
    RunSeconds(0.6f);
    for (const char* text : {"+20 XP", "+30 XP", "-5 XP"}) EXPECT_THAT(Screen(), HasSubstr(text));
    EXPECT_THAT(Screen(), Not(HasSubstr("45 / 200 XP")));
    RunSeconds(2);
    EXPECT_THAT(Screen(), HasSubstr("45 / 200 XP"));
    EXPECT_THAT(Screen(), Not(HasSubstr("+20 XP")));
}

/// The real player, alone on a wide floor, with the screens over the play view.
class ScreensOfThePlayer : public player::PlayerInRoom {
protected:
    ScreensOfThePlayer() {
        auto& screens = engine::Instantiate(*engine::Template::Find("ui/player_interface"));
        screens.GetComponent<player::PlayerUIBehavioursManager>()->AttachToPlayer(&Me());
        PutAt({0, 0, 0});
    }
};

TEST_F(ScreensOfThePlayer, TellWhatIsAimedAt) {
    auto& sack = *engine::Instantiate(*engine::Template::Find("items/sack")).GetComponent<survival::ItemPickup>();
    sack.LinkWithItem(std::make_shared<survival::Item>(survival::ItemDatabase::GetItemByName("Apple"), 3));
    sack.GetTransform().SetPosition(Eye().Position() + engine::Vec3(0, -0.1f, 1));
    RunFrames(2);
    EXPECT_THAT(Screen(), HasSubstr("Apple x3\nCrunchy, and good for the cheeks.\n0.45 KG\nPICK UP\nE"));
    engine::Texts::SetLanguage("tr");
    RunFrames(1);
    EXPECT_THAT(Screen(), HasSubstr("Elma x3\nÇıtır çıtır, yanaklara iyi gelir.\n0.45 kg\nAL\nE"));
    engine::Texts::SetLanguage("en");
    engine::World::Get().DestroyNow(&sack.Object());
    RunFrames(2);
    EXPECT_THAT(Screen(), Not(HasSubstr("Apple")));
}

TEST_F(ScreensOfThePlayer, ShowTheHoursToASleeper) {
    auto& clock = engine::World::Get().CreateInactive("Clock").AddComponent<world::WorldManager>();
    clock.M_Time.dayStartHour = 20;
    clock.Object().SetActive(true);
    Part<world::CharacterSleepHandler>().Sleep(AddBox({2, 0.3f, 0}, {1, 0.6f, 2}).AddComponent<world::SleepingBag>());
    RunSeconds(3);
    EXPECT_THAT(Screen(), Not(HasSubstr("20:00")));
    RunSeconds(3);
    EXPECT_THAT(Screen(), HasSubstr("20:00"));
    EXPECT_THAT(Screen(), HasSubstr("21:00\n22:00\n23:00\n00:00\n"));
    RunSeconds(7);
    EXPECT_THAT(Screen(), Not(HasSubstr(":00\n")));
}

}  // namespace
}  // namespace screens
