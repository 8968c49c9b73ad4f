#include "collection/PlayerCollectionsManager.h"
#include "collection/lists/carChoices.h"
#include "computer/TabletControllerPCX.h"
#include "computer/viewer/BrandCollectionWiewManager.h"
#include "computer/viewer/ToyCarSelectable.h"
#include "engine/graphics/Camera.h"
#include "player/PlayerInRoom.h"
#include "shopfloor/areas/PlaceableInteractExhibit.h"
#include "shopfloor/areas/PlaceableInteractInfoExhibit.h"
#include "support/Screen.h"

#include <gmock/gmock.h>

using namespace engine;
using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

namespace computer {
namespace {

/// In the shop with a few cars in the collection.
class ViewerTest : public player::PlayerInRoom {
protected:
    ViewerTest() {
        EnterShop();
        for (const auto& [car, count] : {std::pair(101, 3), std::pair(106, 1), std::pair(104, 1)})
            Record(car).AddCount(count);
    }
    static collection::CollectionSaveDataBase& Record(int car) {
        return *collection::PlayerCollectionsManager::Instance()->carsCollectionsSaveData.GetCollectionSaveData(car);
    }
    static BrandCollectionWiewManager& Viewer() { return *BrandCollectionWiewManager::Instance(); }
    static std::vector<int> FirstCars(std::size_t count) {
        std::vector<int> ids;
        for (const auto* card : Viewer().Object().GetComponentsInChildren<ToyCarSelectable>())
            ids.push_back(card->car->productData.specialId);
        ids.resize(count);
        return ids;
    }
    void ClickOnCar(int id) {
        for (const auto* card : Viewer().Object().GetComponentsInChildren<ToyCarSelectable>())
            if (card->car->productData.specialId == id) {
                const Vec3 middle = card->GetTransform().PointToWorld({0, 0.1f, 0});
                Input::MovePointerTo(Vec2(Camera::Main()->WorldToScreen(middle)));
            }
        RunFrames(2);
        Tap(Key::Mouse0);
        RunSeconds(0.6f);
    }
};

TEST_F(ViewerTest, ShowsASeriesOnItsRingAndOneCarUpClose) {
    Tap(Key::Tab);
    computer::TabletControllerPCX::Instance()->computerUI->OpenProgramByName("collection");
    RunSeconds(1);
    EXPECT_FALSE(computer::TabletControllerPCX::Instance()->tabletOpen);
    EXPECT_THAT(FirstCars(3), ElementsAre(106, 104, 101)) << "the player's own first, by price";
    const int notOwned = FirstCars(4).back();
    const std::string ofAll = Text("3 /", collection::FindCars(collection::allSeries, 0, false).size());
    const std::string ofSeries = Text("3/", collection::FindCars(0, 0, false).size());
    EXPECT_THAT(Screen(), AllOf(HasSubstr(ofAll), HasSubstr(ofSeries), HasSubstr("×3")));

    // In a hurry: another one while the first still flies back.
    ClickOnCar(106);
    Tap(Key::Escape);
    ClickOnCar(104);
    Tap(Key::Escape);
    RunSeconds(0.5f);
    for (const auto* card : Viewer().Object().GetComponentsInChildren<ToyCarSelectable>())
        EXPECT_EQ(card->pack->Object().IsActive(), card->IsOwned()) << card->car->productData.specialId;

    ClickOnCar(notOwned);
    EXPECT_THAT(Screen(), Not(HasSubstr("Durability"))) << "the shadow of a car";
    ClickOnCar(104);
    EXPECT_THAT(Screen(), AllOf(HasSubstr("Nutshell"), HasSubstr("Durability"), Not(HasSubstr(ofSeries))));
    Tap(Key::Escape);
    EXPECT_THAT(Screen(), AllOf(HasSubstr(ofSeries), Not(HasSubstr("Durability"))));
    Input::MovePointerTo({640, 80});
    Tap(Key::Mouse0);
    EXPECT_THAT(Screen(), Not(HasSubstr("Durability"))) << "a click on nothing";

    ::Click("Collection ring/Screen/Ring/Way round/Left");
    RunSeconds(1);
    ClickOnCar(106);
    EXPECT_THAT(Screen(), Not(HasSubstr("Durability"))) << "it is round the corner";
    Viewer()
        .Object()
        .GetComponentInChildren<BrandCollectionWiewUI>()
        ->GetTransform()
        .Find("Ring/Choices/Which")
        ->Need<Dropdown>()
        .SetValue(1);
    RunSeconds(0.5f);
    EXPECT_EQ(Viewer().Object().GetComponentsInChildren<ToyCarSelectable>().size(), 3u);
    Tap(Key::Escape);
    EXPECT_TRUE(computer::TabletControllerPCX::Instance()->tabletOpen);
    EXPECT_FALSE(computer::TabletControllerPCX::Instance()->computerUI->AnyProgramIsOpen());
}

TEST_F(ViewerTest, OpensOnCarsThatThePlayerHas) {
    const auto parade = [] { return Viewer().Object().GetTransform().Find("Parade")->Object().IsActive(); };
    for (const int car : {101, 106, 104}) Record(car).count = 0;
    Record(301).AddCount(1);
    Viewer().Open();
    RunSeconds(0.2f);
    EXPECT_EQ(FirstCars(1).front(), 301);
    EXPECT_FALSE(parade());
    Viewer().Close();

    for (auto& record :
         collection::PlayerCollectionsManager::Instance()->carsCollectionsSaveData.collectionsSaveDataList)
        record.count = 1;
    constexpr int ultra = 302;
    for (const int car : {101, ultra}) Record(car).count = 0;
    Record(101).AddCount(1);
    EXPECT_THAT(Screen(), Not(HasSubstr("Your collection is complete!"))) << "one is missing";
    Record(ultra).AddCount(1);
    EXPECT_THAT(Screen(), HasSubstr("Your collection is complete!"));
    Viewer().Open();
    EXPECT_TRUE(parade());
    Viewer().Close();
}

TEST_F(ViewerTest, GivesACarToAStandAndTakesTheOldOneBack) {
    auto& stage = World::Get().FindDeep("Exhibit")->Need<shopfloor::PlaceableInteractInfoExhibit>();
    const int old = stage.productsInfoList[1]->SpecialId(), owned = Record(old).count;
    const Component& slot = *stage.GetComponentsInChildren<shopfloor::PlaceableInteractExhibit>()[1];
    const Vec3 eye = Vec3(3.1f, 0, 1.7f) + Eye().Position() - Feet();
    const Vec3 way = slot.GetComponent<Collider>()->GetBounds().Center() - eye;
    Part<player::CharacterControllerMotor>().TeleportNew({3.1f, 0, 1.7f}, ToEuler(LookRotation(way)), true);
    RunFrames(10);
    Tap(Key::E);
    RunSeconds(1);
    ASSERT_TRUE(Viewer().IsActive());
    ClickOnCar(104);
    EXPECT_FALSE(Viewer().IsActive());
    EXPECT_EQ(stage.productsInfoList[1]->SpecialId(), 104);
    EXPECT_EQ(Record(104).count, 0);
    EXPECT_EQ(Record(old).count, owned + 1);
    EXPECT_EQ(core::InputManager::Instance()->CurrentPlayerActionType, core::PlayerActionType::Normal);
    EXPECT_FALSE(Input::IsPointerShown());
}

}  // namespace
}  // namespace computer
