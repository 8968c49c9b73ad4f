#include "collection/PlayerCollectionsManager.h"
#include "collection/lists/CollectionTemplateUI.h"
#include "collection/lists/SkillTemplateUI.h"
#include "core/catalogue/ContainerManager.h"
#include "core/saves/LevelManager.h"
#include "player/PlayerInRoom.h"
#include "race/screens/RaceSelectionPanelController.h"
#include "race/table/CarController.h"
#include "race/table/RaceCameraController.h"
#include "race/table/RaceController.h"
#include "race/table/RaceTableInteract.h"
#include "race/table/SkillUIController.h"
#include "support/Screen.h"

#include <gmock/gmock.h>

using namespace engine;
using collection::PlayerCollectionsManager;
using testing::AllOf;
using testing::HasSubstr;
using testing::Not;

namespace race {
namespace {

/// The player has sat down at the race table of the shop, opposite somebody.
class CardsTest : public player::PlayerInRoom {
protected:
    CardsTest() {
        EnterShop();
        table = &World::Get().FindDeep("Race table")->Need<RaceTableController>();
        race = table->raceController;
        Own(101, 1);
        Own(205, 2);  // takes three cards along
        for (auto& record : PlayerCollectionsManager::Instance()->skillsCollectionsSaveData.collectionsSaveDataList)
            record.count = 0;
        for (int card : {boost1, boost2, ice, rock, missile}) Card(card).AddCount(2);
    }
    void SitDown() {
        table->raceTableInteract->OnInteract(Me());
        RunSeconds(1);
        EXPECT_THAT(Screen(), HasSubstr("The shop is closed: nobody comes to race"));
        table->GamerEntered(World::Get().CreateObject("Rival"), false, *table->chairsHolder.GetEmptyChair(true));
        race->OpponentProductCarSO = Product(104);
        RunSeconds(1);
    }

    static constexpr int boost1 = 2011, boost2 = 2012, ice = 2051, rock = 2061, missile = 2091;
    static core::ProductScriptableObjects* Product(int car) {
        for (const auto& one : core::ContainerManager::Instance()->baseProductsScriptableObjects->GetAllCarList())
            if (one->productData.carDataSO->specialId == car) return one;
        return nullptr;
    }
    static void Own(int car, int count) {
        PlayerCollectionsManager::Instance()->carsCollectionsSaveData.GetCollectionSaveData(car)->AddCount(count);
    }
    static collection::SkillCollectionSaveDataBase& Card(int card) {
        return *PlayerCollectionsManager::Instance()->skillsCollectionsSaveData.GetCollectionSaveData(card);
    }

    static Transform& Screens() { return World::Get().FindDeep("Race screens")->GetTransform(); }
    static void Press(const char* button) {
        Screens().Find(button)->Need<Button>().Click();
        RunSeconds(0.4f);
    }
    static void Choose(const char* list, int option) {
        Screens().Find(std::string("Car choice/Head/") + list)->Need<Dropdown>().SetValue(option);
        RunFrames(2);
    }
    static void ClickCar(int car) {
        for (auto* row : Screens().Object().GetComponentsInChildren<collection::CollectionTemplateUI>())
            if (row->selectButton && row->Record().specialID == car) return row->selectButton->Click();
        FAIL() << "no car " << car;
    }
    /// Which cars lie on yellow.
    static std::vector<int> PickedCars() {
        std::vector<int> picked;
        for (auto* row : Screens().Object().GetComponentsInChildren<collection::CollectionTemplateUI>())
            if (const Transform* mark = row->GetTransform().Find("Picked"); mark && mark->Object().IsActive())
                picked.push_back(row->Record().specialID);
        return picked;
    }
    static void ClickCard(int card) {
        for (auto* row : Screens().Object().GetComponentsInChildren<collection::SkillTemplateUI>())
            if (row->Record().productSpecialID == card) {
                row->selectButton->Click();
                return RunSeconds(0.3f);
            }
        FAIL() << "no card " << card;
    }
    std::vector<int> Taken() const {
        std::vector<int> cards;
        for (const auto& skill : race->playerSkillsList) cards.push_back(skill->specialID);
        return cards;
    }

    void StartRaceWith(std::initializer_list<int> cards) {
        SitDown();
        Press("Rival/Buttons/Accept");
        ClickCar(205);
        Press("Car choice/Head/Next");
        for (int card : cards) ClickCard(card);
        Press("Card choice/Head/Next");
        for (int i = 0; i < 100 && !race->skillUseReady; ++i) RunSeconds(0.1f);
        ASSERT_TRUE(race->skillUseReady);
    }
    SkillButton3D& OnTable(std::size_t i) {
        return *race->raceCameraController->skillSlotPlayer->activeSkilllist.at(i);
    }
    static void PlayCard(SkillButton3D& card) { card.PointerPressed({}); }

    Ref<RaceTableController> table;
    Ref<RaceController> race;
};

TEST_F(CardsTest, TheCarThatIsPickedStaysPickedInAnyOrderAndSeries) {
    SitDown();
    EXPECT_THAT(Screen(), AllOf(HasSubstr("A challenge!"), HasSubstr("???")));
    Press("Rival/Buttons/Accept");
    Press("Car choice/Head/Next");
    EXPECT_THAT(Screen(), HasSubstr("You must select a car to continue!"));
    ClickCar(101);
    ClickCar(205);
    const auto expectPicked = [&](std::vector<int> cars) { EXPECT_EQ(PickedCars(), cars); };
    expectPicked({205});
    Choose("Order", 1);
    expectPicked({205});
    Choose("Series", 1);  // Basic
    expectPicked({});
    EXPECT_TRUE(RaceSelectionPanelController::Instance()->playerCarDataSO);
    Choose("Series", 0);
    expectPicked({205});
    ClickCar(205);
    expectPicked({});
    EXPECT_FALSE(RaceSelectionPanelController::Instance()->playerCarDataSO);
    ClickCar(101);
    Press("Car choice/Head/Back");
    Press("Rival/Buttons/Accept");
    expectPicked({});
}

TEST_F(CardsTest, AsManyCardsComeAlongAsTheCarTakesOneOfEachKind) {
    SitDown();
    Press("Rival/Buttons/Accept");
    ClickCar(205);
    Press("Car choice/Head/Next");
    ClickCard(boost1);
    ClickCard(boost2);
    EXPECT_THAT(Screen(),
                AllOf(HasSubstr("You can't select more than one skill of the same type!"), HasSubstr("1 / 3")));
    ClickCard(ice);
    ClickCard(rock);
    EXPECT_EQ(Taken(), (std::vector{boost1, ice, rock}));
    ClickCard(boost2);
    EXPECT_THAT(Screen(), HasSubstr("Maximum number of abilities reached!"));

    Screens().Find("Card choice/Content/Slots/Places/Slot 2/Give back")->Need<PointerEvents>().onClick.Raise();
    EXPECT_EQ(Taken(), (std::vector{boost1, rock}));
    ClickCard(missile);
    EXPECT_EQ(Taken(), (std::vector{boost1, missile, rock})) << "in the place that was free";
    Press("Card choice/Head/Back");
    ClickCar(205);
    Press("Car choice/Head/Next");
    EXPECT_TRUE(Taken().empty()) << "another car, other cards";
}

TEST_F(CardsTest, EscapeGoesOneScreenBackEachTime) {
    SitDown();
    Press("Rival/Buttons/Accept");
    ClickCar(205);
    Press("Car choice/Head/Next");
    const char* screens[] = {"Choose your cards", "Choose your car", "A challenge!"};
    for (const char* screen : screens) {
        EXPECT_THAT(Screen(), HasSubstr(screen));
        EXPECT_TRUE(table->hasPlayerGamer);
        PressKey(Key::Escape);
        RunSeconds(0.5f);
    }
    EXPECT_FALSE(table->hasPlayerGamer);
    EXPECT_THAT(Screen(), Not(HasSubstr("A challenge!")));
}

TEST_F(CardsTest, APlayedCardDissolvesAndIsUsedUp) {
    StartRaceWith({boost1, missile});
    EXPECT_THAT(Screen(), Not(HasSubstr("To the start")));
    SkillButton3D& card = OnTable(0);
    PlayCard(card);
    PlayCard(card);
    EXPECT_EQ(Card(boost1).count, 1);
    table->LoadMembers(table->SaveMembers());
    core::LevelManager::onGameLoaded.Raise();
    EXPECT_EQ(Card(boost1).count, 2) << "the race isn't in the saved game";
    Card(boost1).RemoveCount(1);
    RunSeconds(1.1f);
    EXPECT_FALSE(card.Need<Model>().IsEnabled());

    CarController &own = *race->carControllerList[0], &rival = *race->carControllerList[1];
    own.SetStunned(true);
    EXPECT_THAT(OnTable(1).Need<Model>().Shape(), HasSubstr("#A88A86")) << "grey";
    PlayCard(OnTable(1));
    EXPECT_EQ(Card(missile).count, 2);
    own.SetStunned(false);
    EXPECT_FALSE(card.Need<Collider>().IsEnabled()) << "a played card stays played";
    rival.SetStunned(true);
    PlayCard(OnTable(1));
    EXPECT_EQ(Card(missile).count, 1);
}

TEST_F(CardsTest, TheRivalPlaysOneCardAfterTheOther) {
    StartRaceWith({});
    CarController& rival = *race->carControllerList[1];
    const int most = rival.carDataSO->skillCapacity;
    ASSERT_GE(most, 1);
    race->totalLapCount = 1000;
    rival.SetStunned(true);
    RunSeconds(4);
    EXPECT_EQ(rival.usedSkillCount, 0) << "not while it is stunned";
    rival.SetStunned(false);
    RunSeconds(3.1f);
    EXPECT_EQ(rival.usedSkillCount, 1);
    for (int i = 0; i < 40; ++i) RunSeconds(1);
    EXPECT_EQ(rival.usedSkillCount, most);
}

}  // namespace
}  // namespace race
