#include "core/saves/LevelManager.h"
#include "player/PlayerInRoom.h"
#include "shopfloor/areas/PlaceableInteractInfoBox.h"
#include "shopfloor/boxes/ProductBoxController.h"
#include "shopfloor/boxes/StorageShelf.h"
#include "shopfloor/boxes/StorageShelfSign.h"
#include "shopfloor/carry/CarryController.h"
#include "shopfloor/placing/BuildableGround.h"
#include "shopfloor/placing/Placeable.h"
#include "shopfloor/registry/LinnetController.h"
#include "support/Screen.h"

namespace shopfloor {

using namespace engine;
using core::InputKeyType;

/// A player before a rack with a box of three toys in their hands.
class RackTest : public player::PlayerInRoom {
protected:
    RackTest() {
        Scenes::Add("shop/catalogue");
        shop = &CreateObject("Registry").AddComponent<LinnetController>();
        AddBox({0, 0, 0}, {10, 0.02f, 10}).AddComponent<BuildableGround>().buildAreas = {buildArea::StorageArea};
        rack = Instantiate(*Template::Find("furniture/storage_rack"), {0, 0, 3}, FromEuler({0, 180, 0}))
                   .GetComponent<StorageShelf>();
        box = &Box({0, 0, -2});
        RunSeconds(0.3f);
        TakeUp(*box);
    }

    static ProductBoxController& Box(Vec3 place) {
        auto& box = Instantiate(*Template::Find("delivery/box"), place, noTurn).Need<ProductBoxController>();
        box.placeableInteractInfoBox->lastProductSpecialId = toy;
        box.placeableInteractInfoBox->SpawnProducts(3);
        return box;
    }
    void TakeUp(ProductBoxController& thing) {
        thing.carryable->Carry(Part<CarryController>());
        RunSeconds(0.3f);
    }
    StorageShelfPoint& Place(int number) { return *rack->boxPoints[std::size_t(number)]; }
    void LookAt(const Component& thing) {
        SceneObject& goal = thing.Object();
        const std::string name = goal.Name();
        goal.SetName("Goal");
        LookFrom({thing.GetTransform().Position().x, 0, 1.2f}, "Goal");
        goal.SetName(name);
    }
    /// "3" as its sign says it; empty without a sign.
    std::string SignOf(int place) {
        StorageShelfSign& sign = *Place(place).sign;
        return sign.Object().IsActive() ? sign.GetTransform().Find("Count")->GetComponent<Label>()->GetText() : "";
    }

    static constexpr int toy = 1101;
    Ref<LinnetController> shop;
    Ref<StorageShelf> rack;
    Ref<ProductBoxController> box;
};

TEST_F(RackTest, KeepsABoxAndRemembersWhatBelongsThere) {
    LookAt(Place(2));
    EXPECT_EQ(Part<player::InteractionHandler>().Hovered(), &Place(2));
    Tap(Key::E);
    EXPECT_FALSE(Part<CarryController>().Moving);
    RunSeconds(1);
    EXPECT_LT(glm::distance(box->GetTransform().Position(), Place(2).GetTransform().Position()), 0.01f);
    EXPECT_EQ(SignOf(2), "3");

    // Nothing else fits there.
    ProductBoxController& second = Box({0, 0, -2});
    TakeUp(second);
    Place(2).AddBox(Part<CarryController>(), true);
    EXPECT_TRUE(Part<CarryController>().Moving);
    Place(3).AddBox(Part<CarryController>(), true);
    EXPECT_FALSE(Part<CarryController>().Moving);
    RunSeconds(1);

    TakeUp(*box);
    EXPECT_EQ(SignOf(2), "0");
    EXPECT_FALSE(box->AssignedStorageShelfPoint);
    Part<CarryController>().StopCarry();
    RunSeconds(1);

    LookAt(*Place(2).sign);
    Tap(Key::R);
    EXPECT_EQ(SignOf(2), "");
    EXPECT_EQ(Place(2).AssignedSignTag, -1);
    EXPECT_EQ(SignOf(3), "3");
}

TEST_F(RackTest, ABoxThatWasPutDownOnAPlaceStandsThere) {
    const Vec3 place = Place(2).GetTransform().Position();
    Part<player::CharacterControllerMotor>().TeleportNew({place.x, 0, 1.2f}, {25, 0, 0}, true);
    Tap(input->GetInputKeycodeByType(InputKeyType::StartPlaceModeAndCarryButton));
    RunSeconds(1);
    Tap(input->GetInputKeycodeByType(InputKeyType::PlaceableModePlace));
    RunSeconds(1);
    EXPECT_EQ(box->AssignedStorageShelfPoint, &Place(2));
    EXPECT_LT(glm::distance(box->GetTransform().Position(), place), 0.01f);
    EXPECT_EQ(SignOf(2), "3");
}

TEST_F(RackTest, ItsBoxesMoveAlong) {
    Place(1).AddBox(Part<CarryController>(), true);
    RunSeconds(1);
    ASSERT_EQ(shop->storageShelfsList.size(), 1u);
    rack->placeable->StartMove(false);
    EXPECT_TRUE(shop->storageShelfsList.empty());
    EXPECT_FALSE(rack->placeable->CanCarry());
    Part<player::CharacterControllerMotor>().TeleportNew({0, 0, 0}, {25, 90, 0}, true);
    RunSeconds(1);
    Tap(input->GetInputKeycodeByType(InputKeyType::PlaceableModePlace));
    RunSeconds(1);
    EXPECT_GT(rack->GetTransform().Position().x, 1);
    EXPECT_EQ(shop->storageShelfsList.size(), 1u);
    EXPECT_FALSE(box->GetTransform().Parent());
    EXPECT_LT(glm::distance(box->GetTransform().Position(), Place(1).GetTransform().Position()), 0.01f);
}

TEST_F(RackTest, FindsItsBoxesAfterALoad) {
    Place(4).AddBox(Part<CarryController>(), true);
    RunSeconds(1);
    rack->placeable->StartMove(false);  // a game that is saved in the middle of it
    const SaveList saved = rack->SaveMembers();
    box->GetTransform().SetParent(nullptr);
    box->GetTransform().SetPosition({3, 1, 1});
    box->boxCollider->SetEnabled(true);
    const Vec3 place = rack->GetTransform().Position();
    World::Get().DestroyNow(&rack->Object());
    rack = Instantiate(*Template::Find("furniture/storage_rack"), place, FromEuler({0, 180, 0}))
               .GetComponent<StorageShelf>();
    rack->LoadMembers(saved);
    core::LevelManager::onGameLoaded.Raise();
    RunSeconds(0.5f);
    EXPECT_EQ(SignOf(4), "3");
    EXPECT_EQ(box->AssignedStorageShelfPoint, &Place(4));
    EXPECT_LT(glm::distance(box->GetTransform().Position(), Place(4).GetTransform().Position()), 0.01f);
}

}  // namespace shopfloor
