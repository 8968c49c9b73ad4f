#include "core/record/PlayerDatabase.h"
#include "core/saves/LevelManager.h"
#include "engine/storage/Background.h"
#include "player/ComesBack.h"
#include "player/PlayerInRoom.h"
#include "support/Saving.h"
#include "support/Screen.h"
#include "survival/building/BuildablePreview.h"
#include "survival/building/CharacterBuildController.h"
#include "survival/building/CharacterStructureDetector.h"
#include "survival/hands/InventoryMaterialsHandler.h"
#include "survival/hands/ObjectCarryController.h"
#include "survival/hands/WieldableSurvivalBookHandler.h"
#include "survival/items/Inventory.h"
#include "survival/items/ItemPickup.h"

#include <gmock/gmock.h>

using namespace engine;
using testing::ElementsAre;
using testing::HasSubstr;

namespace survival {
namespace {

using enum BuildableActivationState;
constexpr int plank = 21, brick = 22, tube = 23;

/// The player before the marked ground of the camp, with empty pockets.
class BuildingTest : public Saving<player::PlayerInRoom> {
protected:
    static constexpr Vec3 spot{41.5f, 0.6f, -32.5f}, before{41.5f, 0.65f, -28.6f};

    BuildingTest() {
        EnterShop();
        PutAt(before, 180);
    }
    void LookAt(Vec3 point) {
        Part<player::CharacterControllerMotor>().TeleportNew(Feet(), ToEuler(LookRotation(point - Eye().Position())),
                                                             true);
        RunFrames(3);
    }
    /// By way of the book.
    void Choose(const std::string& chapter, const char* thing) {
        Tap(Key::H);
        RunSeconds(1);
        Click(chapter + " chapter");
        Click(thing);
        RunSeconds(0.8f);
        ASSERT_TRUE(Part<CharacterBuildController>().CurrentPlaceable());
        EXPECT_EQ(Part<CharacterBuildController>().CurrentPlaceable()->m_PlaceableName, thing);
    }
    void PlaceAt(Vec3 point) {
        LookAt(point);
        Tap(Key::Mouse0);
        RunSeconds(0.6f);
    }
    /// Floor, four walls and a roof, none of them built yet.
    void PlanHut() {
        Choose("Custom Building", "Wooden Floor");
        PlaceAt(spot + Vec3(0, 0, 0.6f));
        const Transform& floor = (*Hut()->Buildables().front()).GetTransform();
        const auto wall = [&](Vec3 side) { return floor.PointToWorld(side * 1.22f + up * 1.3f); };
        Tap(Key::Right);
        PlaceAt(wall(forward));  // the far side
        Tap(Key::Right);
        PlaceAt(wall(-forward));
        Tap(Key::Right);
        PlaceAt(wall(right));
        PlaceAt(wall(-right));
        Tap(Key::Right);
        PlaceAt(floor.PointToWorld({0, 2.7f, -1.22f}));
        Tap(Key::X);
    }
    static StructureManager* Hut() { return World::Get().FindFirst<StructureManager>(); }
    static std::vector<std::string> Standing(BuildableActivationState state) {
        std::vector<std::string> names;
        for (const Buildable* one : World::Get().FindAll<Buildable>())
            if (one->ParentStructure && one->ActivationState() == state) names.push_back(one->m_PlaceableName);
        return names;
    }
    static void Fill(int item, int amount) {
        ASSERT_EQ(Part<Inventory>().AddItems(item, amount, ItemContainerFlags::Storage), amount);
    }
    static int Has(int item) { return Part<Inventory>().GetItemCount(item, ItemContainerFlags::Storage); }
    void Add(int times) {
        for (int i = 0; i < times; ++i) Tap(Key::F);
        RunFrames(2);
    }
};

TEST_F(BuildingTest, AHutOfSixPartsIsPlannedBuiltAndSaved) {
    PlanHut();
    ASSERT_TRUE(Hut());
    EXPECT_THAT(Standing(Preview), ElementsAre("Wooden Floor", "Wooden Wall", "Wall with a door", "Wall with a window",
                                               "Wall with a window", "Gable roof"));
    RunSeconds(0.5f);
    EXPECT_THAT(Screen(), HasSubstr("0 / 25"));

    Fill(plank, 12);
    Fill(tube, 3);
    Add(10);
    EXPECT_EQ(Has(plank), 2);
    EXPECT_EQ(Has(tube), 0);
    const Vec3 place = Hut()->GetTransform().Position();
    SaveAndLoad();
    ASSERT_TRUE(Hut()) << "it is gone";
    EXPECT_EQ(Hut()->GetTransform().Position(), place);
    EXPECT_THAT(Standing(Placed), ElementsAre("Wooden Floor", "Wooden Wall"));
    EXPECT_THAT(Standing(Preview), testing::SizeIs(4));
    RunSeconds(0.5f);
    EXPECT_THAT(Screen(), HasSubstr("10 / 25"));

    Add(2);
    Fill(plank, 13);
    Add(13);
    Fill(brick, 10);
    Add(10);
    EXPECT_THAT(Standing(Placed), testing::SizeIs(6));
    EXPECT_EQ(Has(plank) + Has(brick), 0);
    SaveAndLoad();
    EXPECT_THAT(Standing(Placed), testing::SizeIs(6));
    EXPECT_FALSE(Part<CharacterStructureDetector>().StructureInView());
    Tap(Key::X);
    EXPECT_THAT(Standing(Placed), testing::SizeIs(6)) << "what is finished can't be taken back";
}

TEST_F(BuildingTest, WhatIsTakenBackReturnsItsMaterial) {
    PlanHut();
    Fill(plank, 10);
    Fill(tube, 2);
    Add(6);  // the floor, and half a wall
    EXPECT_EQ(Has(plank), 4);
    Tap(Key::X);
    EXPECT_FALSE(Standing(Preview).empty()) << "so soon, it was still meant for the end of building";
    RunSeconds(1);
    Tap(Key::X);
    RunFrames(2);
    EXPECT_THAT(Standing(Placed), ElementsAre("Wooden Floor"));
    EXPECT_TRUE(Standing(Preview).empty());
    EXPECT_EQ(Has(plank), 6);
    EXPECT_EQ(Has(tube), 2);
}

TEST_F(BuildingTest, WhoCarriesLogsBuildsThemIn) {
    Choose("Camp", "Crate");
    PlaceAt(spot);
    auto& arms = Part<ObjectCarryController>();
    for (int i = 0; i < 4; ++i) arms.TryCarryObject(Assets::Find<CarriableDefinition>("survival/log"));
    RunSeconds(1);
    Fill(tube, 1);
    Add(4);
    EXPECT_EQ(arms.CarriedObjectsCount(), 1) << "it needs three";
    EXPECT_EQ(Has(tube), 1) << "the arms are full";
    arms.DropCarriedObjects(1);
    RunSeconds(0.1f);
    Add(1);
    EXPECT_EQ(Has(tube), 0);
    EXPECT_FALSE(Part<CharacterStructureDetector>().StructureInView());
}

TEST_F(BuildingTest, NothingStandsInTheWayOrInTheAir) {
    const auto canStand = [&](Vec3 from, Vec3 point) {
        PutAt(from);
        PlaceAt(point);
        return !Standing(Preview).empty();
    };
    Choose("Custom Building", "Wooden Wall");
    EXPECT_FALSE(canStand(before, spot)) << "without a floor";
    Tap(Key::Left);
    EXPECT_EQ(Part<CharacterBuildController>().CurrentPlaceable()->m_PlaceableName, "Wooden Floor");
    EXPECT_FALSE(canStand(before, before + Vec3(0, 0, 3))) << "beside the marked ground";
    EXPECT_FALSE(canStand({30.75f, 0.65f, -20}, {30.75f, 0.5f, -22})) << "on the path";
    SceneObject& rock = AddBox(spot + up * 0.3f, Vec3(0.6f));
    EXPECT_FALSE(canStand(before, spot + Vec3(0, 0, 0.6f)));
    World::Get().DestroyNow(&rock);
    EXPECT_TRUE(canStand(before, spot + Vec3(0, 0, 0.6f)));
    Tap(Key::Escape);
    EXPECT_FALSE(Part<CharacterBuildController>().CurrentPlaceable());
    EXPECT_EQ(core::InputManager::Instance()->CurrentPlayerActionType, core::PlayerActionType::Normal);

    // Nobody is walled in.
    Fill(plank, 4);
    PutAt(spot + Vec3(0, 0.05f, 0.3f));
    Add(1);
    EXPECT_EQ(Has(plank), 4);
    PutAt(before, 180);
    Add(4);
    EXPECT_EQ(Has(plank), 0);
}

TEST_F(BuildingTest, WhatLiesInsideComesToLieBeside) {
    // As somebody drops them: flat on the ground, and where the one who dropped them stood.
    const auto lay = [](const char* thing, Vec3 place) {
        SceneObject& one = Instantiate(*Template::Find(thing), place, noTurn);
        player::ComesBack::LetGo(one, place);
        return Ref(&one);
    };
    const auto isInside = [](const SceneObject& thing) {
        const Vec3 place = thing.GetTransform().Position() - spot;
        return std::abs(place.x) < 0.45f && std::abs(place.z) < 0.3f;
    };
    Choose("Camp", "Crate");
    PlaceAt(spot);
    const auto javelin = lay("items/javelin", spot + up * 0.03f), compass = lay("items/compass", spot + up * 0.02f);
    const auto log = lay("carriables/log", spot + up * 0.1f);
    RunSeconds(1);
    Fill(plank, 7);
    Fill(tube, 1);
    Add(4);
    RunSeconds(3);
    const auto liesBeside = [&](const SceneObject& thing) {
        return !isInside(thing) && glm::distance(thing.GetTransform().Position(), spot) < 2;
    };
    for (const auto& thing : {javelin, compass, log}) EXPECT_TRUE(liesBeside(*thing)) << thing->Name();

    // Where it was let go is no place any more.
    player::ComesBack::LetGo(*javelin, spot);
    javelin->GetTransform().SetPosition({48, -12, -35});
    RunSeconds(5);
    EXPECT_TRUE(liesBeside(*javelin));

    // An older game has something in there.
    for (const auto& thing : {javelin, compass}) thing->GetTransform().SetPosition(spot + up * 0.03f);
    SaveAndLoad();
    RunSeconds(2);
    for (const ItemPickup* one : World::Get().FindAll<ItemPickup>())
        EXPECT_FALSE(isInside(one->Object())) << one->Name();
}

TEST_F(BuildingTest, SingleThingsComeBackAsTheyWere) {
    const auto states = [] {
        std::vector<std::pair<std::string, bool>> all;
        for (const auto* one : World::Get().FindAll<FreeBuildablePreview>())
            if (one->Name() != "Standing torch") all.emplace_back(one->Name(), one->IsOpen());
        std::sort(all.begin(), all.end());
        return all;
    };
    Choose("Camp", "Garden Torch");
    PlaceAt(spot + right);
    const Money before = core::PlayerDatabase::Instance()->money;
    Add(1);
    EXPECT_EQ(before - core::PlayerDatabase::Instance()->money, Money(15));
    Choose("Camp", "Campfire");
    PlaceAt(spot - right);
    Fill(plank, 1);
    Add(1);
    Choose("Camp", "Crate");  // only held over the ground while the game is saved
    const auto saved = states();
    SaveAndLoad();
    EXPECT_THAT(states(), ElementsAre(std::pair("Campfire", true), std::pair("Garden Torch", false)));
    const auto* fire = Part<CharacterStructureDetector>().StructureInView();
    ASSERT_TRUE(fire);
    EXPECT_EQ(fire->GetAllBuildRequirements().front().m_CurrentAmount, 1);
    Tap(Key::X);
    EXPECT_EQ(Has(plank), 1);
}

TEST_F(BuildingTest, WhoTakesUpABoxBesideAPlanBuysNothing) {
    Choose("Camp", "Garden Torch");
    PlaceAt(spot + right);
    const Money money = core::PlayerDatabase::Instance()->money;
    Instantiate(*Template::Find("delivery/furniture_package"), before - forward * 1.3f, noTurn);
    RunSeconds(1);
    LookFrom(before, "Furniture package");
    ASSERT_TRUE(Part<CharacterStructureDetector>().StructureInView());
    Add(1);
    EXPECT_EQ(core::InputManager::Instance()->CurrentPlayerActionType, core::PlayerActionType::Carryable);
    EXPECT_EQ(core::PlayerDatabase::Instance()->money, money);
}

TEST_F(BuildingTest, ABookThatWasOpenAtTheSaveOpensAgain) {
    auto* book = &Part<WieldableSurvivalBookHandler>();
    Tap(Key::H);
    RunSeconds(1);
    EXPECT_TRUE(book->InspectionActive());
    SaveAndLoad();
    book = &Part<WieldableSurvivalBookHandler>();
    EXPECT_FALSE(book->InspectionActive());
    EXPECT_FALSE(Input::IsPointerShown());
    Tap(Key::H);
    Tap(Key::H);  // too early to put it away again
    RunSeconds(1);
    EXPECT_TRUE(book->InspectionActive());
    EXPECT_THAT(Screen(), HasSubstr("Gable roof"));
    Part<WieldablesController>().TryEquipWieldable(nullptr);  // somebody else needs the hands
    RunSeconds(1);
    EXPECT_FALSE(book->InspectionActive());
    EXPECT_FALSE(Input::IsPointerShown());
}

}  // namespace
}  // namespace survival
