#include "collection/PlayerCollectionsManager.h"
#include "collection/lists/SkillTemplateUI.h"
#include "collection/lists/carChoices.h"
#include "computer/ComputerUI.h"
#include "computer/programs/CarCollectionsUI.h"
#include "core/catalogue/CarDataSO.h"
#include "engine/data/Scenes.h"
#include "support/Screen.h"
#include "support/TestWorld.h"

#include <gmock/gmock.h>

using namespace engine;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

namespace collection {
namespace {

/// The program on the tablet.
class CarListTest : public TestWorld {
protected:
    CarListTest() {
        Scenes::Load("shop");
        RunSeconds(4);  // until the cover is gone
    }
    static void Open(const char* program = "carList") {
        auto& screen = *World::Get().FindDeep("Tablet")->GetComponentInChildren<computer::ComputerUI>(true);
        screen.OpenComputer();
        screen.OpenMainScreen();
        screen.OpenProgramByName(program);
        RunFrames(2);
    }
    static Transform& Program() {
        return World::Get().FindDeep("Tablet")->GetComponentInChildren<computer::CarCollectionsUI>()->GetTransform();
    }
    static void Choose(const char* list, int option) {
        Program().Find(std::string("Page/Content/Head/") + list)->Need<Dropdown>().SetValue(option);
        RunFrames(2);
    }
    static std::vector<int> Cars() {
        std::vector<int> ids;
        for (const auto* row : Program().Object().GetComponentsInChildren<CollectionTemplateUI>())
            ids.push_back(row->Record().specialID);
        return ids;
    }
    static CollectionSaveDataBase& Record(int car) {
        return *PlayerCollectionsManager::Instance()->carsCollectionsSaveData.GetCollectionSaveData(car);
    }
};

TEST_F(CarListTest, ShowsWhatThePlayerOwnsAsItIsWanted) {
    Open();
    EXPECT_THAT(Screen(), HasSubstr("No cars here yet."));
    for (const auto& [car, count] : {std::pair(101, 3), std::pair(205, 1), std::pair(103, 2), std::pair(953, 1)})
        Record(car).AddCount(count);
    Open();
    EXPECT_EQ(Cars().size(), 4u) << "all at first";
    EXPECT_THAT(Screen(), HasSubstr("x3"));

    Choose("Filter", 1);
    EXPECT_THAT(Cars(), ElementsAre(103, 101)) << "of Basic, the dearest first, without its souvenir";
    Choose("Order", 2);
    EXPECT_THAT(Cars(), ElementsAre(101, 103)) << "by their number";
    Choose("Filter", int(CarSeriesNames().size()));
    EXPECT_THAT(Cars(), ElementsAre(953));

    EXPECT_TRUE(Record(953).isNew);
    auto& souvenir = *Program().Object().GetComponentInChildren<CollectionTemplateUI>();
    souvenir.selectButton->Click();
    EXPECT_FALSE(Record(953).isNew);
    const std::string name = souvenir.ProductScriptableObjects->productData.carDataSO->CarName();
    Record(953).count = 0;
    Choose("Filter", 0);
    Open();
    EXPECT_THAT(Screen(), Not(HasSubstr(name))) << "lost in a race";
}

TEST_F(CarListTest, ShowsSkillCardsThatThePlayerOwns) {
    auto& records = PlayerCollectionsManager::Instance()->skillsCollectionsSaveData;
    for (auto& record : records.collectionsSaveDataList) record.count = 0;
    Open("skillCards");
    EXPECT_THAT(Screen(), HasSubstr("No cards yet. The shop"));
    records.GetCollectionSaveData(2012)->AddCount(3);
    Open("skillCards");
    EXPECT_THAT(Screen(), testing::AllOf(HasSubstr("Boost"), HasSubstr("x3"), HasSubstr("3.75")));
    auto& row = *World::Get().FindDeep("Tablet")->GetComponentInChildren<SkillTemplateUI>();
    row.SelectedCount = 2;
    row.UpdateDynamicValues();
    EXPECT_THAT(Screen(), HasSubstr("x1"));
    EXPECT_THAT(Screen(), HasSubstr("New"));
    row.selectButton->Click();
    EXPECT_FALSE(row.Record().isNew);
    EXPECT_THAT(Screen(), Not(HasSubstr("New")));
}

TEST_F(CarListTest, RanksThePlayerAmongTheCollectorsOfTheTown) {
    Record(106).AddCount(15);
    Open("ranking");
    EXPECT_THAT(Screen(), HasSubstr("Mina Teacake\n40\n8\nYou\n15\n9\nGus Thimble\n12"));
    EXPECT_THAT(Screen(), Not(HasSubstr("Most boxes opened")));
    const auto& screen = *World::Get().FindDeep("Tablet")->GetComponentInChildren<computer::ComputerUI>();
    screen.GetTransform().Find("Open program/Programs/Ranking/Tabs/Boxes")->Need<Toggle>().SetOn(true);
    EXPECT_THAT(Screen(), HasSubstr("Most boxes opened"));
}

}  // namespace
}  // namespace collection
