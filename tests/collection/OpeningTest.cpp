#include "collection/BrandRarityProfileSO.h"
#include "collection/LdHelper.h"
#include "collection/PlayerCollectionsManager.h"
#include "collection/opening/HypervaneBox.h"
#include "collection/opening/SkillBoxOpenable.h"
#include "core/GameSettings.h"
#include "core/catalogue/ContainerManager.h"
#include "core/record/PlayerDatabase.h"
#include "player/PlayerInRoom.h"
#include "shopfloor/hands/InteractProductsHandler.h"
#include "shopfloor/hands/SupriseBoxProductCarryController.h"
#include "shopfloor/registry/LinnetController.h"
#include "support/Screen.h"

#include <gmock/gmock.h>

using namespace engine;
using core::PlayerDatabase;
using core::RarityValue;
using shopfloor::SupriseBoxProductCarryController;
using testing::HasSubstr;
using testing::Not;

namespace collection {
namespace {

/// In the shop with boxes in the hands.
class OpeningTest : public player::PlayerInRoom {
protected:
    OpeningTest() {
        EnterShop();
        hands = Part<shopfloor::InteractProductsHandler>()
                    .supriseBoxProductCarryController->GetComponent<SupriseBoxProductCarryController>();
    }
    void Take(int product, int count = 1) {
        hands->LoadMembers({std::vector<int>(std::size_t(count), product)});
        RunSeconds(0.3f);
    }
    void Click() {  // beside everything
        Input::MovePointerTo({640, 150});
        Tap(Key::Mouse0);
    }
    void OpenLid() {
        Tap(Key::Q);
        RunSeconds(0.6f);
        Click();
    }
    HypervaneBox& Box() const { return hands->currentCarBox->Need<HypervaneBox>(); }
    static void Give(HypervaneBox& box, std::initializer_list<const char*> cars) {
        auto card = box.smallBoxes.begin();
        for (const char* car : cars) (*card++)->SetCardPack(*Assets::Find<core::ProductScriptableObjects>(car));
    }
    /// How many of a box's cars the player has, as the screen tells it.
    static std::string Owned(int cars, const char* box) {
        return Text(cars, '/', Assets::Find<core::ProductScriptableObjects>(box)->productData.productsOwnedList.size());
    }
    static int Cars() { return PlayerCollectionsManager::Instance()->GetAllCarCount(); }
    static int Experience() { return PlayerDatabase::Instance()->skillPoint; }
    static core::PlayerActionType Mode() { return core::InputManager::Instance()->CurrentPlayerActionType; }
    int RarestOf() const {
        int rarest = 0;
        for (const auto& card : Box().smallBoxes) rarest = std::max(rarest, int(card->Rarity()));
        return rarest;
    }

    static constexpr int basic = 1101, mega = 1201;
    Ref<SupriseBoxProductCarryController> hands;
};

TEST_F(OpeningTest, ABoxIsTurnedCardByCardIntoTheCollection) {
    Take(basic, 2);
    EXPECT_THAT(Screen(), HasSubstr("OPEN SURPRISE BOX"));
    const char* lesson = "A shop needs goods";
    EXPECT_THAT(Screen(), HasSubstr(lesson));
    Tap(Key::Q);
    RunSeconds(0.6f);
    Give(Box(), {"101", "102", "103", "104", "101"});
    EXPECT_EQ(Cars(), 0) << "a closed box gives nothing away";
    Click();
    EXPECT_EQ(Cars(), 5);
    EXPECT_EQ(PlayerDatabase::Instance()->GetOpenableBoxCount(), 9);
    EXPECT_EQ(hands->SaveMembers(), core::ISaveableComponent::SaveList(std::vector<int>{basic}))
        << "a game saved now doesn't hold the open box once more";
    RunSeconds(2);
    EXPECT_THAT(Screen(), testing::AllOf(HasSubstr(Owned(0, "box_basic")), Not(HasSubstr(lesson))));

    const int before = Experience();
    for (int i = 0; i < 5; ++i) {
        Click();
        RunSeconds(0.6f);
    }
    EXPECT_EQ(Experience() - before, 35) << "34 for the four rarities, and 1 for the second common one";
    RunSeconds(2.2f);
    EXPECT_THAT(Screen(), HasSubstr("Total value"));
    ::Click("Rarities");  // below the words that ask for a click
    RunSeconds(1);
    EXPECT_THAT(Screen(), HasSubstr(Owned(4, "box_basic")));
    EXPECT_EQ(hands->placedProductsCount, 1) << "the next one is there already";
    EXPECT_EQ(hands->currentCarBox->GetState(), HypervaneBox::State::Shut);

    Tap(Key::Escape);
    RunSeconds(0.5f);
    EXPECT_EQ(hands->placedProductsCount, 1);
    EXPECT_EQ(Cars(), 5);
    EXPECT_EQ(Mode(), core::PlayerActionType::ProductCarrying);
    EXPECT_FALSE(Input::IsPointerShown());
}

TEST_F(OpeningTest, AllAtOnceEndsWithFreeHands) {
    Take(basic);
    OpenLid();
    Give(Box(), {"106", "101", "101", "101", "107"});
    RunSeconds(2);
    const int before = Experience();
    ::Click("Turn all");
    RunSeconds(8);
    EXPECT_EQ(Experience() - before, 102) << "(32 + 3 + 44) * 1.3, rounded down once";
    Click();
    RunSeconds(2, 0.1f);  // on a slow computer, too
    EXPECT_FALSE(hands->currentCarBox);
    EXPECT_FALSE(World::Get().FindFirst<ToyCarsPack>(true)) << "no card stays behind";
    EXPECT_EQ(hands->placedProductsCount, 0);
    EXPECT_EQ(Mode(), core::PlayerActionType::Normal);
}

TEST_F(OpeningTest, CardsTurnOneByOneWhileTheButtonIsHeld) {
    Take(basic);
    OpenLid();
    Give(Box(), {"101", "101", "101", "101", "101"});
    RunSeconds(2);
    const auto turned = [this] { return std::ranges::count_if(Box().smallBoxes, [](auto& c) { return c->openPack; }); };
    PointAt("Turn all");
    Hold({Key::Mouse0}, 1.2f);
    RunSeconds(1);
    EXPECT_EQ(turned(), 2) << "the click at its end turns no more";
    ::Click("Turn all");
    RunSeconds(1);
    EXPECT_EQ(turned(), 5);
}

TEST_F(OpeningTest, TheFifthBoxOfANewPlayerHoldsAMythicalCar) {
    business::LinnetReports& reports = shopfloor::LinnetController::Instance()->customerReports;
    const auto* box = Assets::Find<core::ProductScriptableObjects>("box_basic");
    auto& cars = const_cast<core::ProductScriptableObjects*>(box)->productData.productsOwnedList;
    const auto all = cars;
    std::erase_if(cars, [](const auto& car) { return car->productData.rarityValue == RarityValue::MYTHICAL; });
    reports.openBoxSupriseCount = 4;
    Take(basic, 4);
    OpenLid();
    EXPECT_FALSE(reports.unlockedRareCarBefore) << "without such a car the next box keeps the promise";
    cars = all;
    const auto nextBox = [this] {
        RunSeconds(2);
        ::Click("Turn all");
        RunSeconds(12);
        Click();
        RunSeconds(1);
    };
    nextBox();
    EXPECT_GE(RarestOf(), int(RarityValue::MYTHICAL));
    EXPECT_FALSE(reports.unlockedRareCarBefore) << "only an open box has kept it";
    Click();
    EXPECT_TRUE(reports.unlockedRareCarBefore);

    auto& odds =
        const_cast<BrandRarityProfileSO*>(BrandRarityProfileSO::Find(core::QualityType::Basic))->rarityProbabilities;
    const auto usual = std::exchange(odds, {});  // only common cars are drawn
    nextBox();
    EXPECT_EQ(RarestOf(), int(RarityValue::COMMON)) << "nothing is promised any more";
    odds = usual;
}

TEST_F(OpeningTest, BoxesOfTheDayRunOut) {
    PlayerDatabase& player = *PlayerDatabase::Instance();
    player.openableBoxCountInDay = 0;
    Take(basic, 2);
    Tap(Key::Q);
    EXPECT_THAT(Screen(), HasSubstr("NO BOXES LEFT TODAY"));
    EXPECT_FALSE(hands->boxOpeningStarted);
    Tap(Key::T);
    EXPECT_FALSE(hands->boxOpeningStarted);

    player.level = 30;  // opens them all by itself, which costs nothing
    Tap(Key::T);
    RunSeconds(40);
    EXPECT_EQ(Cars(), 10);
    EXPECT_EQ(player.GetOpenableBoxCount(), 0);
    EXPECT_EQ(LdHelper::Instance()->lbData.GetScore("Unboxing Champion(Weekly)"), 2);
    EXPECT_EQ(Mode(), core::PlayerActionType::Normal);
}

TEST_F(OpeningTest, SkillCardsOfABoxBelongToThePlayer) {
    auto& skills = *Part<shopfloor::InteractProductsHandler>().skillSupriseBoxProductCarryController;
    skills.LoadMembers({std::vector<int>{1401}});
    RunSeconds(0.3f);
    EXPECT_THAT(Screen(), HasSubstr("OPEN SKILL BOX"));
    const int before = PlayerCollectionsManager::Instance()->GetSkillCardCount();
    OpenLid();
    RunSeconds(1.3f);
    EXPECT_EQ(PlayerCollectionsManager::Instance()->GetSkillCardCount(), before + 3);
    Click();  // in a hurry
    RunSeconds(1);
    EXPECT_THAT(Screen(), testing::ContainsRegex("Drives faster for a while|A gust lifts the rival"));
    Click();
    RunSeconds(0.5f);
    EXPECT_EQ(skills.placedProductsCount, 0);
    EXPECT_EQ(Mode(), core::PlayerActionType::Normal);
    EXPECT_FALSE(World::Get().FindFirst<SkillBoxSkillCardInfo>());
}

TEST_F(OpeningTest, SixBoxesComeOutOfTheUpperMegaBox) {
    Take(mega, 2);
    Tap(Key::Q);
    RunSeconds(2);
    EXPECT_EQ(hands->placedProductsCount, 7) << "the other mega box waits behind them";
    EXPECT_EQ(hands->ProductToMove()->SpecialId(), basic);
    EXPECT_FALSE(World::Get().FindDeep("Mega box"));
    EXPECT_EQ(Mode(), core::PlayerActionType::ProductCarrying);
    EXPECT_EQ(PlayerDatabase::Instance()->GetOpenableBoxCount(), 10);

    PlayerDatabase::Instance()->level = 30;
    Tap(Key::T);  // all of them, which a mega box isn't part of
    RunSeconds(80);
    EXPECT_EQ(Cars(), 30);
    EXPECT_EQ(hands->placedProductsCount, 1);
    EXPECT_EQ(hands->ProductToMove()->SpecialId(), mega);
    EXPECT_EQ(Mode(), core::PlayerActionType::ProductCarrying);
}

}  // namespace
}  // namespace collection
