#include "engine/animation/Morph.h"
#include "player/PlayerInRoom.h"
#include "support/Screen.h"
#include "survival/body/RadiationEffector.h"
#include "survival/camp/BodyClothing.h"
#include "survival/camp/Consumable.h"
#include "world/day/WorldManager.h"

#include <gmock/gmock.h>

using namespace engine;

namespace survival {
namespace {

struct CampTest : player::PlayerInRoom {
    static void Give(std::initializer_list<const char*> names, ItemContainerFlags where = ItemContainerFlags::Storage) {
        for (const char* name : names)
            Part<Inventory>().AddItem(std::make_shared<Item>(ItemDatabase::GetItemByName(name)), where);
    }
    static int Has(const char* name) {
        return Part<Inventory>().GetItemCount(ItemDatabase::GetItemByName(name).m_Id, ItemContainerFlags::Storage);
    }
};

TEST_F(CampTest, BerriesAreEatenByTheHungryAndComeBack) {
    SceneObject& grove = World::Get().CreateInactive("Grove");
    grove.AddComponent<ConsumableManager>();
    for (int i = 0; i < 2; ++i)
        Instantiate(*Template::Find("camp/berry_bush"), {2.0f * i, 0, 3}, noTurn, &grove.GetTransform());
    grove.SetActive(true);
    const auto berries = grove.GetComponentsInChildren<Consumable>();
    auto& hunger = Part<player::IHungerManager>();
    auto& thirst = Part<player::IThirstManager>();

    hunger.SetHunger(100);
    thirst.SetThirst(100);
    berries[0]->OnInteract(Me());
    EXPECT_TRUE(berries[0]->Object().IsActive()) << "nobody eats who is full";
    thirst.SetThirst(50);
    berries[0]->OnInteract(Me());
    EXPECT_EQ(hunger.Hunger(), 100);
    EXPECT_THAT(thirst.Thirst(), testing::AllOf(testing::Ge(55), testing::Lt(60)));
    EXPECT_FALSE(berries[0]->Object().IsActive());

    RunSeconds(30, 0.1f);
    const auto saved = grove.GetComponent<ConsumableManager>()->SaveMembers();
    RunSeconds(31, 0.1f);
    EXPECT_TRUE(berries[0]->Object().IsActive());
    grove.GetComponent<ConsumableManager>()->LoadMembers(saved);
    EXPECT_FALSE(berries[0]->Object().IsActive());
    RunSeconds(31, 0.1f);
    EXPECT_TRUE(berries[0]->Object().IsActive());

    Part<player::IHealthManager>().ReceiveDamage(40);
    hunger.SetHunger(30);
    world::WorldManager::OnNextDayStarted.Raise();
    world::WorldManager::OnNextDayStarted.Raise();
    EXPECT_EQ(hunger.Hunger(), 25) << "a night makes hungry, but nobody starves";
    EXPECT_EQ(Part<player::IHealthManager>().Health(), 100) << "and it heals";
}

TEST_F(CampTest, TheScarecrowTriesOnWhatOneHas) {
    auto& crow = Instantiate(*Template::Find("camp/scarecrow"), {0, 0, 2}, noTurn).Need<Scarecrow>();
    const auto wears = [&](const char* piece) { return crow.GetTransform().Find(piece)->Object().IsActive(); };
    crow.OnInteract(Me());
    EXPECT_FALSE(wears("Hat"));

    Give({"Woolly Hat", "Apple", "Raincoat"});
    crow.OnInteract(Me());
    crow.OnInteract(Me());
    EXPECT_TRUE(wears("Hat") && wears("Coat") && !wears("Boots") && !wears("Hair"));
    EXPECT_EQ(Has("Woolly Hat") + Has("Raincoat"), 0);
    EXPECT_EQ(crow.GetTransform().Find("Coat")->GetComponent<Morph>()->Weight("folded"), 1);

    auto& loaded = Instantiate(*Template::Find("camp/scarecrow"), {4, 0, 2}, noTurn).Need<Scarecrow>();
    loaded.LoadMembers(crow.SaveMembers());
    EXPECT_TRUE(loaded.GetTransform().Find("Coat")->Object().IsActive());

    Give({"Woolly Hat"});
    crow.OnInteract(Me());  // has one already, so all comes back
    EXPECT_EQ(Has("Woolly Hat"), 2);
    EXPECT_EQ(Has("Raincoat"), 1);
    EXPECT_TRUE(!wears("Hat") && !wears("Coat") && wears("Hair"));
}

TEST_F(CampTest, TheBarrelHurtsOnlyWithinItsReachAndNobodyInAMask) {
    const auto& health = Part<player::IHealthManager>();
    RunSeconds(70, 0.1f);
    EXPECT_EQ(health.Health(), 100);
    Instantiate(*Template::Find("camp/leaking_barrel"), {0, 0, 5}, noTurn);
    PutAt({0, 0, 4});
    RunSeconds(5);
    EXPECT_THAT(health.Health(), testing::AllOf(testing::Gt(50), testing::Lt(95)));
    PutAt({0, 0, 0});
    RunSeconds(2);
    const float left = health.Health();
    RunSeconds(5);
    EXPECT_EQ(health.Health(), left);
    Give({"divingMask"}, ItemContainerFlags::Equipment);
    PutAt({0, 0, 4});
    RunSeconds(5);
    EXPECT_EQ(health.Health(), left);
}

}  // namespace
}  // namespace survival
