#include "computer/ComputerUI.h"
#include "core/catalogue/ContainerManager.h"
#include "core/catalogue/FurnitureData.h"
#include "engine/data/Scenes.h"
#include "player/PlayerInRoom.h"
#include "race/RaceEventsManager.h"
#include "race/screens/SetFeeUI.h"
#include "screens/PlayerUIManager.h"
#include "shopfloor/registry/LinnetController.h"
#include "support/Screen.h"

#include <gmock/gmock.h>

using namespace engine;
using testing::HasSubstr;

namespace race {
namespace {

class FeesTest : public player::PlayerInRoom {
protected:
    FeesTest() {
        Scenes::Load("shop");
        RunSeconds(4);
        PressKey(Key::Escape);  // closes the welcome
        table = core::ContainerManager::Instance()->baseFurnituresScriptableObjects->allFurnitureDataList.front();
        table->furnitureData.unitPrice = 500;
    }
    static RaceEventsManager& Club() { return *RaceEventsManager::Instance(); }
    TableSaveData& Fee() { return Club().GetTableSaveData(table->furnitureData.specialId); }

    Ref<core::FurnitureScriptableObject> table;
};

TEST_F(FeesTest, BeginAtWhatOthersAskAndAreSetInTheirDialog) {
    EXPECT_EQ(Fee().playPrice_PlayerEntered, 25);
    struct Case {
        const char* typed;
        float fee;
        const char* shown;
        bool expensive;
    };
    for (const Case& one : {Case{"12.5", 12.5f, "$12.50", false}, Case{"$12,5", 12.5f, "$12.50", false},
                            Case{"28.74", 28.74f, "$28.74", false}, Case{"28.75", 28.75f, "$28.75", true},
                            Case{"", 28.75f, "$28.75", true}, Case{"0", 0, "$0.00", false}}) {
        engine::World::Get().FindFirst<SetFeeUI>(true)->OpenUI(*table);
        RunSeconds(0.3f);
        EXPECT_THAT(::Screen(), HasSubstr("$25.00/race"));
        TypeText(one.typed);
        PressKey(Key::Escape);  // confirms, like the button
        EXPECT_FALSE(Input::IsPointerShown());
        EXPECT_EQ(Fee().playPrice_PlayerEntered, one.fee) << one.typed;
        EXPECT_EQ(Fee().IsExpensivePrice(), one.expensive) << one.typed;
        engine::World::Get().FindFirst<SetFeeUI>(true)->OpenUI(*table);
        RunFrames(2);
        EXPECT_THAT(::Screen(), HasSubstr(one.shown));
        PressKey(Key::Escape);
    }

    Fee().playPrice_PlayerEntered = 31;
    const auto saved = Club().SaveMembers();
    EXPECT_ANY_THROW(Club().LoadMembers({"not fees"}));
    EXPECT_EQ(Fee().playPrice_PlayerEntered, 25);
    Club().LoadMembers(saved);
    EXPECT_EQ(Fee().playPrice_PlayerEntered, 31);
}

TEST_F(FeesTest, TheRaceClubOffersMoreKindsOfRacesTheMoreCustomersHavePlayed) {
    int& played = shopfloor::LinnetController::Instance()->customerReports.customerPlayedGameAtTable_All;
    played = 7;
    Tap(Key::Tab);
    RunSeconds(0.5f);
    World::Get().FindDeep("Tablet")->GetComponentInChildren<computer::ComputerUI>()->OpenProgramByName("races");
    RunFrames(2);
    const std::string club = "Player interface/Tablet/Computer/Open program/Programs/Race club/";
    Click(club + "Page/Content/Rules/Format/Choose");
    RunFrames(2);
    Click(club + "Format choice/Panel/Choice/Next");
    RunFrames(2);
    EXPECT_THAT(::Screen(), HasSubstr("7/10"));
    Click(club + "Format choice/Panel/Buttons/Use");
    EXPECT_EQ(Club().SelectedFormatData().requiredUnlockCount, 0);

    Club().UnlockNextFormat();
    EXPECT_EQ(played, 10);
    PressKey(Key::Escape);  // one step back, not two
    Click(club + "Page/Content/Rules/Format/Choose");
    RunFrames(2);
    Click(club + "Format choice/Panel/Choice/Next");
    Click(club + "Format choice/Panel/Buttons/Use");
    EXPECT_EQ(Club().SelectedFormatData().requiredUnlockCount, 10);
    Click(club + "Page/Content/Rules/Buttons/Reset");
    EXPECT_EQ(Club().SelectedFormatData().requiredUnlockCount, 0);
}

}  // namespace
}  // namespace race
