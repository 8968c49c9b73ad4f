#include "collection/PlayerCollectionsManager.h"
#include "collection/lists/CollectionTemplateUI.h"
#include "collection/lists/carChoices.h"
#include "computer/TabletControllerPCX.h"
#include "core/catalogue/CarDataSO.h"
#include "engine/data/Scenes.h"
#include "support/Screen.h"
#include "support/TestWorld.h"

#include <gmock/gmock.h>

using namespace engine;
using testing::HasSubstr;
using testing::Not;

namespace computer {
namespace {

TEST_F(TestWorld, TenCarsAreOfferedAtTheSwapMeetAndComeBack) {
    Scenes::Load("shop");
    RunSeconds(4);
    PressKey(Key::Escape);  // closes the welcome
    const auto all = collection::FindCars(collection::allSeries, 1, false);
    for (int i = 0, plain = 0; plain < 12; ++i) {
        const core::CarDataSO& car = *all.at(std::size_t(i))->productData.carDataSO;
        plain += !car.isPaintable;
        collection::CollectionSaveData(car)->AddCount(1);
    }
    PressKey(Key::Tab);
    RunSeconds(0.5f);
    TabletControllerPCX& tablet = *TabletControllerPCX::Instance();
    tablet.computerUI->OpenProgramByName("swapMeet");
    RunSeconds(0.3f);
    EXPECT_FALSE(tablet.tabletOpen);
    EXPECT_THAT(Screen(), HasSubstr("Nobody is at home")) << "said before anybody chooses";

    const std::string page = "Player interface/Swap meet/Page/Content/";
    const auto cars = Find(page + "List/Cars").GetTransform().Children();
    const auto pick = [&](std::size_t i) {
        cars.at(i)->Find("Choose")->Need<Button>().Click();
        RunFrames(2);
    };
    std::vector<std::size_t> plain;
    for (std::size_t i = 0; i < cars.size(); ++i) {
        const auto& row = cars[i]->Object().Need<collection::CollectionTemplateUI>();
        if (!row.ProductScriptableObjects->productData.carDataSO->isPaintable) plain.push_back(i);
    }
    for (int i = 0; i < 9; ++i) pick(plain.at(std::size_t(i)));
    pick(plain[0]);
    pick(plain[9]);
    EXPECT_THAT(Screen(), HasSubstr("9 / 10")) << "one was given back";
    Click(page + "Head/Continue");
    RunFrames(2);
    EXPECT_THAT(Screen(), HasSubstr("You must choose 10 cars."));
    RunSeconds(0.6f);
    const std::string message = "Player interface/Swap meet/Page/Messages/First";
    Click(message);
    EXPECT_THAT(Screen(), Not(HasSubstr("9 / 10"))) << "the car that the message covers was clicked";
    Click(message);
    EXPECT_THAT(Screen(), HasSubstr("9 / 10"));
    pick(plain[10]);
    pick(plain[11]);
    EXPECT_THAT(Screen(), HasSubstr("10 / 10")) << "there is no eleventh place";
    RunSeconds(0.5f);
    Click(page + "Head/Continue");
    RunFrames(2);
    EXPECT_THAT(Screen(), testing::AllOf(HasSubstr("Nobody is at home"), HasSubstr("0 / 10")));
    EXPECT_EQ(collection::CollectionSaveData(*all[0]->productData.carDataSO)->count, 1);

    PressKey(Key::Escape);
    RunSeconds(0.3f);
    EXPECT_TRUE(tablet.tabletOpen);
    EXPECT_THAT(Screen(), Not(HasSubstr("0 / 10")));
}

}  // namespace
}  // namespace computer
