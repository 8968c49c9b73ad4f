#include "core/record/PlayerDatabase.h"
#include "player/ComesBack.h"
#include "player/PlayerInRoom.h"
#include "services/pass/ClothingPassManager.h"
#include "support/Saving.h"
#include "survival/items/Inventory.h"
#include "survival/items/ItemPickup.h"
#include "survival/items/SellStationUI.h"
#include "world/day/WorldManager.h"

using namespace engine;

namespace survival {
namespace {

constexpr int plank = 21, brick = 22, hammer = 31, hatchet = 32, compass = 33, bigBlaster = 40, telescope = 51,
              javelin = 55;

/// The player in the camp, by the fence before the hills in the east.
class LostThingsTest : public Saving<player::PlayerInRoom> {
protected:
    static constexpr Vec3 byTheFence{46.3f, 0.65f, -35.5f};

    LostThingsTest() {
        EnterShop();
        PutAt(byTheFence, 90);
    }
    static std::vector<ItemPickup*> Lying(int id) {
        std::vector<ItemPickup*> all = World::Get().FindAll<ItemPickup>();
        std::erase_if(all, [&](const ItemPickup* one) { return !one->GetItem() || one->GetItem()->Id() != id; });
        return all;
    }
    void Take(int id) {
        Lying(id).front()->OnInteract(Me());
        RunSeconds(1, 0.05f);
    }
};

TEST_F(LostThingsTest, WhateverLeavesTheHandsIsThereAfterALoad) {
    Take(hatchet);
    Tap(Key::G);  // it takes a moment to reach the ground

    ItemPickup& thrown = *Lying(javelin).front();  // over the fence, where nobody can go
    thrown.GetTransform().SetPosition({52, 8, -35});
    player::ComesBack::LetGo(thrown.Object(), byTheFence);
    Lying(telescope).front()->GetTransform().SetPosition({48.5f, -4000, -35});  // by an older game

    ItemPickup& fallen = *Lying(hammer).front();  // through a gap of the ground
    fallen.GetTransform().SetPosition({48, -8, -35});
    player::ComesBack::LetGo(fallen.Object(), byTheFence);
    ItemPickup& onRoof = *Lying(compass).front();
    onRoof.GetTransform().SetPosition({37.5f, 8, -17.5f});
    player::ComesBack::LetGo(onRoof.Object(), byTheFence);

    for (ItemPickup* one : Lying(plank)) World::Get().DestroyNow(&one->Object());
    const auto tent = [] { return World::Get().FindDeep("Tent")->GetComponent<player::Interactable>(); };
    tent()->OnInteract(Me());
    SaveAndLoad();
    EXPECT_FALSE(tent()->InteractionEnabled()) << "once in a while, however often one loads";
    ASSERT_EQ(Lying(hatchet).size(), 1u);
    RunSeconds(8, 0.05f);
    for (const int id : {hammer, hatchet, compass, javelin, telescope}) {
        ASSERT_EQ(Lying(id).size(), 1u) << id;
        EXPECT_LT(glm::distance(Lying(id).front()->GetTransform().Position(), byTheFence), 3) << id;
    }
    EXPECT_TRUE(Lying(plank).empty());
    world::WorldManager::OnNextDayStarted.Raise();
    world::WorldManager::OnNextDayStarted.Raise();
    RunFrames(2);
    ASSERT_EQ(Lying(plank).size(), 1u) << "new ones each morning, but no heap";
    Item& pile = *Lying(plank).front()->GetItem();
    EXPECT_EQ(pile.CurrentStackSize(), 8);
    pile.SetCurrentStackSize(1);  // somebody couldn't carry the last one
    world::WorldManager::OnNextDayStarted.Raise();
    EXPECT_EQ(pile.CurrentStackSize(), 8);
    EXPECT_EQ(Lying(plank).front()->DescriptionText(), pile.Describe().Now());
}

TEST_F(LostThingsTest, TheMorningsSupplyComesBesideWhatWasBuiltOnItsPlace) {
    const auto morning = [&] {
        world::WorldManager::OnNextDayStarted.Raise();
        RunSeconds(1);
        return Lying(brick);
    };
    ASSERT_EQ(Lying(brick).size(), 1u);
    const Vec3 usual = Lying(brick).front()->GetTransform().Position();
    World::Get().DestroyNow(&Lying(brick).front()->Object());
    ASSERT_EQ(morning().size(), 1u);
    EXPECT_LT(glm::distance(Lying(brick).front()->GetTransform().Position(), usual), 0.2f);
    World::Get().DestroyNow(&Lying(brick).front()->Object());

    Instantiate(*Template::Find("buildables/crate"), usual, noTurn);
    ASSERT_EQ(morning().size(), 1u);
    ASSERT_EQ(morning().size(), 1u) << "no heap";
    const Vec3 away = Lying(brick).front()->GetTransform().Position() - usual;
    EXPECT_TRUE(std::abs(away.x) > 0.47f || std::abs(away.z) > 0.32f) << away.x << ", " << away.z;
    EXPECT_LT(glm::length(away), 1.5f);
}

TEST_F(LostThingsTest, TheRestOfASaleAndABoughtSeasonAreThereAfterALoad) {
    auto& stand = *World::Get().FindFirst<SellStation>();
    LookFrom({26.3f, 0.65f, -31}, "Sell area");
    Tap(Key::E);
    RunSeconds(0.5f);
    const auto blaster = std::make_shared<Item>(ItemDatabase::GetItemById(bigBlaster));
    blaster->GetProperty("Sight")->SetItemId(telescope);
    stand.Contents()->AddItem(blaster);
    World::Get().FindFirst<SellStationUI>(true)->SellButtonClicked();
    Tap(Key::Escape);

    core::PlayerDatabase::Instance()->money = Money(50'000);
    auto pass = [] { return services::ClothingPassManager::Instance(); };
    ASSERT_TRUE(pass()->TryBuyPass());
    const int season = ++pass()->clothingPassPlayerData.activeSeasonIndex;  // by a clock that was ahead
    SaveAndLoad();
    EXPECT_EQ(Part<Inventory>().GetItemCount(telescope, ItemContainerFlags::Storage), 1);
    EXPECT_EQ(Part<Inventory>().GetItemCount(bigBlaster, ItemContainerFlags::Everything), 0);
    EXPECT_TRUE(pass()->clothingPassPlayerData.clothingPassPurchased);
    EXPECT_EQ(pass()->clothingPassPlayerData.activeSeasonIndex, season);
}

}  // namespace
}  // namespace survival
