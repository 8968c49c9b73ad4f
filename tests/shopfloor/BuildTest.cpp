#include "core/catalogue/ContainerManager.h"
#include "core/input/OpenScreens.h"
#include "customers/checkout/CashierController.h"
#include "customers/checkout/PlaceableCashier.h"
#include "player/PlayerInRoom.h"
#include "shopfloor/carry/CarryController.h"
#include "shopfloor/carry/FurnitureOpener.h"
#include "shopfloor/furniture/unpack.h"
#include "shopfloor/painting/PaintableArea.h"
#include "shopfloor/placing/BuildableController.h"
#include "shopfloor/placing/BuildableGround.h"
#include "shopfloor/placing/Placeable.h"
#include "shopfloor/registry/LinnetController.h"
#include "shopfloor/trash/TrashBoxController.h"
#include "ui/MessageDisplayerUI.h"

namespace shopfloor {

using namespace engine;
using core::InputKeyType;
using core::PlayerActionType;

/// A player on a shop floor that ends at a wall 5 m ahead, with the catalogue of furniture.
class BuildTest : public player::PlayerInRoom {
protected:
    BuildTest() {
        Scenes::Add("shop/catalogue");
        floor = &AddBox({0, 0, 0}, {10, 0.02f, 10});
        Allow(buildArea::ShopArea);
        AddBox({0, 1.5f, 5.1f}, {10, 3, 0.2f}).SetLayer(Layers::Find("Wall"));
        RunFrames(2);
    }

    void Allow(buildArea area) {
        auto* ground = floor->GetComponent<BuildableGround>();
        if (!ground) ground = &floor->AddComponent<BuildableGround>();
        ground->buildAreas = {area};
    }
    Placeable& Put(const char* name, Vec3 place, float yaw = 0) {
        return Instantiate(*Template::Find(name), place, FromEuler({0, yaw, 0})).Need<Placeable>();
    }
    /// Stands at `from` and looks at a point.
    void LookAt(Vec3 from, Vec3 point) {
        const Vec3 eye = from + Eye().Position() - Feet();
        Part<player::CharacterControllerMotor>().TeleportNew(from, ToEuler(LookRotation(point - eye)), true);
        RunSeconds(1);  // until it has glided there
    }
    void Press(InputKeyType type) {
        RunSeconds(0.35f);
        Tap(input->GetInputKeycodeByType(type));
    }

    Ref<SceneObject> floor;
};

TEST_F(BuildTest, MovesFurnitureWithKeysAndWheelAndBackWithEscape) {
    Placeable& shelf = Put("furniture/shop_shelf", {0, 0, 3}, 180);
    LookFrom({0, 0, 1}, "Shop Shelf");
    shelf.StartMove(false);
    EXPECT_EQ(input->CurrentPlayerActionType, PlayerActionType::Buildable);
    LookAt({0, 0, -2}, {-2, 0, 1});
    EXPECT_TRUE(shelf.CanPlace);
    EXPECT_NEAR(shelf.GetTransform().Position().x, -2, 0.03f);

    Input::TurnWheel({0, 1});
    RunFrames(1);
    Press(InputKeyType::PlaceableModePlace);
    EXPECT_TRUE(shelf.isPlaced);
    EXPECT_NEAR(shelf.GetTransform().EulerAngles().y, 210, 0.1f);
    EXPECT_EQ(input->CurrentPlayerActionType, PlayerActionType::Normal);

    // Also when it couldn't stand where it is at that moment.
    const Vec3 old = shelf.GetTransform().Position();
    shelf.StartMove(false);
    Allow(buildArea::CantBuildArea);
    LookAt({0, 0, -2}, {2, 0, 1});
    EXPECT_FALSE(shelf.CanPlace);
    Press(InputKeyType::PlaceableModePlace);
    EXPECT_TRUE(shelf.buildingMoveActive) << "red: it stays in the hands";
    Tap(Key::Escape);
    EXPECT_TRUE(shelf.isPlaced);
    EXPECT_LT(glm::distance(shelf.GetTransform().Position(), old), 0.001f);
    EXPECT_NEAR(shelf.GetTransform().EulerAngles().y, 210, 0.1f);
}

/// In a long frame a button of a question goes down, up, and is away before furniture is asked.
TEST_F(BuildTest, AClickThatClosesAScreenDoesntPutFurnitureDown) {
    Placeable& shelf = Put("furniture/shop_shelf", {0, 0, 3}, 180);
    shelf.StartMove(false);
    LookAt({0, 0, -2}, {-2, 0, 1});
    core::OpenScreens::Open(&shelf);
    RunFrames(3, 0.1f);
    core::OpenScreens::Close(&shelf);
    for (int clicks = 0; clicks < 2; ++clicks) {
        Tap(input->GetInputKeycodeByType(InputKeyType::PlaceableModePlace));
        EXPECT_TRUE(shelf.buildingMoveActive);
        RunSeconds(0.5f);
    }
    Press(InputKeyType::PlaceableModePlace);
    EXPECT_TRUE(shelf.isPlaced);
}

TEST_F(BuildTest, StandsOnlyOnItsGroundAndWhereThereIsRoom) {
    Placeable& shelf = Put("furniture/shop_shelf", {0, 0, -3});
    AddBox({2.6f, 0.5f, 2.2f}, {0.1f, 1, 0.1f});
    shelf.StartMove(false);
    const struct {
        buildArea ground;
        Vec3 point;
        bool fits;
    } cases[] = {{buildArea::ShopArea, {-2, 0, 1}, true},    {buildArea::StorageArea, {-2, 0, 1}, true},
                 {buildArea::StoreFront, {-2, 0, 1}, false}, {buildArea::CantBuildArea, {-2, 0, 1}, false},
                 {buildArea::ShopArea, {1.9f, 0, 2}, false}, {buildArea::ShopArea, {0, 0, 4.9f}, true},
                 {buildArea::ShopArea, {0, 0, 6}, true}};
    for (const auto& [ground, point, fits] : cases) {
        Allow(ground);
        LookAt({0, 0, 0.2f}, point);
        EXPECT_EQ(shelf.CanPlace, fits) << int(ground) << " at " << point.x << " " << point.z;
    }
    // The last two looked at the wall and the floor below it: it stands close to the wall, and not in it.
    Press(InputKeyType::PlaceableModePlace);
    EXPECT_NEAR(shelf.GetTransform().Position().z + shelf.form.max.z, 5 - 0.01f, 0.001f);
}

TEST_F(BuildTest, LeavesRoomBeforeAWallForWhoUsesIt) {
    const struct {
        const char *furniture, *user;
        float yaw;  // the user's side is towards the wall
    } cases[] = {{"till/register", "Cashier", 180}, {"furniture/paint_bench", "Top/View", 0}};
    for (const auto& [furniture, user, yaw] : cases) {
        Placeable& thing = Put(furniture, {0, 0, -3}, yaw);
        thing.StartMove(false);
        LookAt({0, 0, 0.2f}, {0, 0, 4.9f});
        EXPECT_TRUE(thing.CanPlace) << furniture;
        Press(InputKeyType::PlaceableModePlace);
        const float free = 5 - thing.GetTransform().Find(user)->Position().z;
        EXPECT_TRUE(free > 0.2f && free < 0.4f) << furniture << " leaves " << free;
        thing.Object().SetActive(false);
    }
}

TEST_F(BuildTest, UnpackedFurnitureShowsItsFront) {
    for (const float yaw : {0.0f, 80.0f, 200.0f}) {
        Part<player::CharacterControllerMotor>().TeleportNew({0, 0, 0}, {0, yaw, 0}, true);
        RunSeconds(0.5f);
        Unpack(*Template::Find("furniture/shop_shelf"), 0);
        Placeable& shelf = *Part<BuildableController>().BuildableObject();
        const Vec3 toPlayer = Feet() - shelf.GetTransform().Position();
        EXPECT_GT(glm::dot(shelf.GetTransform().Forward(), glm::normalize(toPlayer)), 0.8f) << yaw;
        RunSeconds(0.5f);
        Press(InputKeyType::PlaceableModePlace);
        shelf.Object().SetActive(false);
    }
}

TEST_F(BuildTest, SaysWhatIsInTheWay) {
    Put("furniture/shop_shelf", {1, 0, 2.6f}, 180);
    Put("furniture/shop_shelf", {3.5f, 0, 2.6f}, 180);
    Placeable& pedestal = Put("furniture/pedestal", {0, 0, -3});
    std::vector<std::string> said;
    ui::MessageDisplayerUI::onCenterMessage.Add(&pedestal,
                                                [&](const std::string& text, auto) { said.push_back(text); });
    pedestal.StartMove(false);
    for (const Vec3 point : {Vec3(2.25f, 0, 2.6f), Vec3(-2, 0, 1)}) {
        LookAt({point.x, 0, 0.2f}, point);
        if (point.x < 0) Allow(buildArea::CantBuildArea);
        Press(InputKeyType::PlaceableModePlace);
        RunSeconds(0.5f);
    }
    EXPECT_EQ(said, (std::vector<std::string>{"In the way: Shop Shelf", "It doesn't belong here"}));
}

TEST_F(BuildTest, TheFloorShowsWhereFurnitureStands) {
    floor->SetLayer(Layers::Find("Ground"));
    const Placeable &shelf = Put("furniture/shop_shelf", {-2, 0, 3}), &rug = Put("furniture/rug", {2, 0, 3}),
                    &onShelf = Put("furniture/speaker", {-2, 1.7f, 3});
    Placeable& moved = Put("furniture/plant", {0, 0, 2});
    RunFrames(1);
    const auto isMarked = [](const Placeable& piece) {
        return piece.GetTransform().Find("Outline/Floor mark")->Object().IsActive();
    };
    moved.StartMove(false);
    EXPECT_TRUE(isMarked(shelf));
    for (const Placeable* one : {&rug, &onShelf, &std::as_const(moved)})
        EXPECT_FALSE(isMarked(*one)) << one->Object().Name();
    Tap(Key::Escape);
    EXPECT_FALSE(isMarked(shelf));
}

TEST_F(BuildTest, JoinsItsNeighbour) {
    Placeable& first = Put("furniture/shop_shelf", {0, 0, 3}, 180);
    Placeable& second = Put("furniture/shop_shelf", {0, 0, -3}, 180);
    RunFrames(2);
    second.StartMove(false);
    const float width = second.form.Size().x;
    LookAt({0, 0, 0}, {1.7f, 0, 3.1f});
    EXPECT_TRUE(second.CanPlace);
    Press(InputKeyType::PlaceableModePlace);
    const Vec3 apart = second.GetTransform().Position() - first.GetTransform().Position();
    EXPECT_LT(glm::distance(apart, Vec3(width, 0, 0)), 0.002f);
}

// Each piece of the catalogue goes the whole way: moved, packed, sold or unpacked.
TEST_F(BuildTest, EveryPieceCanBeMovedPackedAndUnpacked) {
    for (const auto& piece :
         core::ContainerManager::Instance()->baseFurnituresScriptableObjects->allFurnitureDataList) {
        SCOPED_TRACE(piece->Id());
        PutAt({0, 0, 0});
        Ref<Placeable> furniture = &Put(piece->furnitureData.prefab->Id().c_str(), {0, 0, 2.5f});
        RunFrames(2);
        furniture->StartMove(false);
        RunSeconds(0.4f);
        auto& builder = Part<BuildableController>();
        ASSERT_TRUE(furniture->CanCarry());
        builder.CarryStart();
        RunSeconds(0.4f);
        EXPECT_FALSE(furniture);
        auto& arms = Part<CarryController>();
        ASSERT_TRUE(arms.currentCarryable);
        Press(InputKeyType::CarryOpenCloseObject);
        EXPECT_FALSE(arms.Moving);
        ASSERT_TRUE(builder.BuildableObject());
        EXPECT_EQ(builder.BuildableObject()->Object().TemplateId(), piece->furnitureData.prefab->Id());
        builder.Cancel();
        EXPECT_TRUE(builder.BuildableObject()) << "there is no old place to go back to";
        LookAt({0, 0, 0}, {0, 0, 2.6f});
        Press(InputKeyType::PlaceableModePlace);
        EXPECT_FALSE(builder.BuildableObject());
        for (Placeable* placed : World::Get().FindAll<Placeable>()) Destroy(&placed->Object());
        RunFrames(1);
    }
}

TEST_F(BuildTest, APackWallKeepsItsPaintInThePackage) {
    const core::PaintData& paint =
        core::ContainerManager::Instance()->basePaintScriptableObject->allPaintDataList.front()->paintData;
    Placeable& wall = Put("furniture/pack_wall", {0, 0, 2.5f});
    RunFrames(2);
    wall.GetComponentInChildren<PaintableArea>(true)->Wear(paint.paintName);
    wall.StartMove(false);
    RunSeconds(0.4f);
    Part<BuildableController>().CarryStart();
    RunSeconds(0.4f);
    auto& package = Part<CarryController>().currentCarryable->Need<FurnitureOpener>();
    const auto saved = package.SaveMembers();
    package.paintName.clear();
    package.LoadMembers(saved);
    package.Open(true);
    const Placeable& again = *Part<BuildableController>().BuildableObject();
    const auto& area = *again.GetComponentInChildren<PaintableArea>(true);
    EXPECT_EQ(area.CurrentPaintName(), paint.paintName);
    const Model& surface = area.Need<Model>();
    EXPECT_EQ(&surface.GetMaterial(surface.FindSlot("shop wall")), paint.paintMaterial.Get());
}

TEST_F(BuildTest, WhatStandsOnABenchRidesAlong) {
    Placeable& bench = Put("furniture/bench", {-2, 0, 3}, 180);
    Placeable& speaker = Put("furniture/speaker", {0, 0, 3});
    RunFrames(2);
    speaker.StartMove(true);
    LookAt({-2, 0, 1}, {-2.05f, 0.9f, 2.95f});
    ASSERT_TRUE(speaker.CanPlace);
    Press(InputKeyType::PlaceableModePlace);
    ASSERT_GT(speaker.GetTransform().Position().y, 0.5f);
    EXPECT_FALSE(bench.CanCarry());

    const Vec3 there = speaker.GetTransform().Position(), apart = there - bench.GetTransform().Position();
    bench.StartMove(false);
    LookAt({0, 0, 0}, {1, 0, 2.6f});
    Placeable& loaded = Put("furniture/speaker", {3, 0, -3});
    loaded.LoadMembers(speaker.SaveMembers());
    EXPECT_LT(glm::distance(loaded.GetTransform().Position(), there), 0.01f) << "both are saved where they stood";
    Press(InputKeyType::PlaceableModePlace);
    EXPECT_TRUE(bench.isPlaced);
    EXPECT_LT(glm::distance(speaker.GetTransform().Position() - bench.GetTransform().Position(), apart), 0.01f);

    speaker.StartMove(false);
    EXPECT_TRUE(bench.CanCarry());
}

TEST_F(BuildTest, CustomersKnowATillWhileItStands) {
    auto& shop = CreateObject("Shop").AddComponent<LinnetController>();
    SceneObject& object = World::Get().CreateInactive("Till");
    object.AddComponent<customers::CashierController>();
    auto& till = object.AddComponent<customers::PlaceableCashier>();
    object.SetActive(true);
    RunFrames(1);
    EXPECT_EQ(shop.cashierList.size(), 1u);
    till.StartMove(false);
    EXPECT_TRUE(shop.cashierList.empty());
    Tap(Key::Escape);
    EXPECT_EQ(shop.cashierList.size(), 1u);
}

// It stands with its back to the wall that the player looks at.
TEST_F(BuildTest, WallShelvesTurnToTheRoom) {
    Placeable& shelf = Put("furniture/tall_shelf", {0, 0, -3});
    RunFrames(2);
    shelf.StartMove(false);
    LookAt({0, 0, 0.2f}, {0, 1.2f, 5});
    EXPECT_TRUE(shelf.CanPlace);
    Press(InputKeyType::PlaceableModePlace);
    EXPECT_GT(glm::dot(shelf.GetTransform().Forward(), -forward), 0.999f);
}

TEST_F(BuildTest, WhatIsMovedIsSavedWhereItStood) {
    Placeable& shelf = Put("furniture/shop_shelf", {1, 0, 3}, 90);
    shelf.StartMove(false);
    LookAt({1, 0, 3}, {-2, 0, 1});
    const auto whileInTheWay = shelf.SaveMembers();
    LookAt({0, 0, 0}, {-2, 0, 1});
    Placeable& loaded = Put("furniture/shop_shelf", shelf.GetTransform().Position());
    loaded.LoadMembers(shelf.SaveMembers());
    EXPECT_TRUE(loaded.isPlaced);
    EXPECT_FALSE(loaded.buildingMoveActive);
    EXPECT_LT(glm::distance(loaded.GetTransform().Position(), Vec3(1, 0, 3)), 0.001f);
    loaded.LoadMembers(whileInTheWay);
    EXPECT_GT(glm::distance(loaded.GetTransform().Position(), Vec3(1, 0, 3)), 0.4f);

    Placeable& old = Put("furniture/speaker", {-3, 0, -3});
    old.LoadMembers({true, true});  // from before the last place was saved
    EXPECT_TRUE(old.isPlaced);
    EXPECT_LT(glm::distance(old.GetTransform().Position(), Vec3(-3, 0, -3)), 0.001f);

    AddBox({-2, 0.3f, -2}, {4, 0.6f, 4}).SetLayer(Layers::Find("Town"));
    LookAt({-2, 0.6f, -3}, {-2, 0.6f, -1});
    Placeable& unpacked = Put("furniture/speaker", {-2, 0.6f, -1});
    unpacked.StartMove(true);
    old.LoadMembers(unpacked.SaveMembers());
    EXPECT_NEAR(old.GetTransform().Position().y, 0.6f, 0.1f) << "on the town's turntable, not in it";
}

TEST_F(BuildTest, FurnitureGoesBackThoughACartonHasComeThere) {
    Placeable& shelf = Put("furniture/shop_shelf", {1, 0, 3}, 180);
    shelf.StartMove(false);
    LookAt({0, 0, 0}, {-2, 0, 1});
    auto& carton = Instantiate(*Template::Find("delivery/furniture_package"), {1, 0.1f, 3}, noTurn);
    RunSeconds(1);
    Tap(Key::Escape);
    EXPECT_TRUE(shelf.isPlaced);
    EXPECT_LT(glm::distance(shelf.GetTransform().Position(), Vec3(1, 0, 3)), 0.001f);
    const Vec3 aside = carton.GetTransform().Position();
    EXPECT_GT(glm::distance(aside, Vec3(1, 0, 3)), 0.4f);
    RunSeconds(1);
    EXPECT_LT(glm::distance(carton.GetTransform().Position(), aside), 0.1f) << "nothing flings it away";
}

TEST_F(BuildTest, TheBinSwallowsOneThingAfterTheOther) {
    Instantiate(*Template::Find("delivery/bin"), {0, 0, 1.5f}, noTurn);
    std::vector<Ref<Carryable>> thrown;
    for (int i = 0; i < 2; ++i) {
        auto& package = Instantiate(*Template::Find("delivery/furniture_package")).Need<Carryable>();
        thrown.push_back(&package);
        package.Carry(Part<CarryController>());
        LookFrom({0, 0, 0}, "Bin");
        World::Get().FindFirst<TrashBoxController>()->OnInteract(Me());
        EXPECT_FALSE(Part<CarryController>().Moving);
        RunSeconds(0.4f);
    }
    EXPECT_TRUE(thrown[1]);
    RunSeconds(0.6f);
    EXPECT_FALSE(thrown[0]);
    EXPECT_FALSE(thrown[1]);
}

}  // namespace shopfloor
