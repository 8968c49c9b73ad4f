#include "core/input/OpenScreens.h"
#include "core/saves/SaveableObject.h"
#include "engine/graphics/Model.h"
#include "player/PlayerInRoom.h"
#include "survival/body/PlayerDeathHandler.h"
#include "survival/building/PlaceableDatabase.h"
#include "survival/hands/ObjectCarryController.h"
#include "survival/hands/WieldableInventorySelectionHandler.h"
#include "survival/hands/WieldableObjectCarryHandler.h"
#include "survival/items/Inventory.h"
#include "survival/items/InventoryInspectManager.h"
#include "survival/items/ItemDropHandler.h"
#include "survival/items/ItemGenerator.h"
#include "survival/items/ItemPickup.h"

#include <gmock/gmock.h>

using namespace engine;
using testing::ElementsAre;

namespace survival {
namespace {

constexpr auto storage = ItemContainerFlags::Storage, everything = ItemContainerFlags::Everything;

class ItemsTest : public player::PlayerInRoom {
protected:
    ItemsTest() {
        apple = ItemDatabase::GetItemByName("Apple").m_Id;
        plank = ItemDatabase::GetItemByName("Plank").m_Id;
        hammer = ItemDatabase::GetItemByName("Hammer").m_Id;
    }
    static std::shared_ptr<Item> Make(ItemReference id, int count = 1) {
        return std::make_shared<Item>(ItemDatabase::GetItemById(id), count);
    }
    static std::shared_ptr<ItemContainer> Box(int slots, int weight, ItemContainerFlags flag = storage) {
        return std::make_shared<ItemContainer>(
            ContainerGenerator{.m_Name = "Box", .m_MaxWeight = weight, .m_Flag = flag, .m_Size = slots});
    }
    static std::vector<int> Stacks(ItemContainer& container) {
        std::vector<int> all;
        for (const ItemSlot& slot : container.Slots())
            all.push_back(slot.HasItem() ? slot.GetItem()->CurrentStackSize() : 0);
        return all;
    }
    static Inventory& Pockets() { return Part<Inventory>(); }

    ItemReference apple, plank, hammer;
};

TEST_F(ItemsTest, ContainersStackUpToTheirWeight) {
    const auto box = Box(3, 2);  // 2 kg: 13 apples
    EXPECT_EQ(box->AddItem(apple, 14), 0) << "all or none";
    EXPECT_EQ(box->AddItem(apple, 8), 8);
    const auto five = Make(apple, 9);
    EXPECT_EQ(box->AddItem(five), 5) << "as many as can be carried";
    EXPECT_THAT(Stacks(*box), ElementsAre(10, 3, 0));
    EXPECT_EQ(five->CurrentStackSize(), 4);
    EXPECT_EQ(box->RemoveItem(apple, 11), 11);
    EXPECT_THAT(Stacks(*box), ElementsAre(0, 2, 0));
    EXPECT_EQ(box->AddItem(-7, 1), 0) << "there is no such item";

    const auto exact = Box(1, 3);  // tenths of a kilogram add up to a little less or more
    EXPECT_EQ(exact->AddItem(ItemDatabase::GetItemByName("Twine").m_Id, 20), 20);
}

TEST_F(ItemsTest, ContainersTakeOnlyWhatTheyAreFor) {
    const auto fits = [&](ContainerGenerator rules, const char* name) {
        rules.m_MaxWeight = 10;
        rules.m_Size = 1;
        return ItemContainer(rules).AddItem(ItemDatabase::GetItemByName(name).m_Id, 1) == 1;
    };
    const int durability = ItemDatabase::GetPropertyByName("Durability")->Id;
    EXPECT_TRUE(fits({.m_ValidCategories = {"Care", "Food"}}, "Apple"));
    EXPECT_FALSE(fits({.m_ValidCategories = {"Care", "Food"}}, "Plank"));
    EXPECT_TRUE(fits({.m_RequiredProperties = {durability}}, "Hammer"));
    EXPECT_FALSE(fits({.m_RequiredProperties = {durability}}, "Apple"));
    EXPECT_TRUE(fits({.m_RequiredTag = "Clothing"}, "Raincoat"));
    EXPECT_FALSE(fits({.m_RequiredTag = "Clothing"}, "Hammer"));
}

TEST_F(ItemsTest, FullContainersExchangeItems) {
    const auto from = Box(2, 10), to = Box(1, 10);
    from->AddItem(hammer, 1);
    to->AddItem(apple, 3);
    const std::shared_ptr<Item> moved = from->Slots()[0].GetItem();
    from->CanAddItems = false;
    EXPECT_FALSE(to->AddOrSwap(*from, from->Slots()[0]));
    from->CanAddItems = true;
    EXPECT_TRUE(to->AddOrSwap(*from, from->Slots()[0]));
    EXPECT_TRUE(to->Slots()[0].GetItem() == moved);
    EXPECT_EQ(from->GetItemCount(apple), 3);
}

TEST_F(ItemsTest, SearchesLookIntoTheContainersTheyMean) {
    using F = ItemContainerFlags;
    const auto both = static_cast<F>(static_cast<int>(F::Storage) | static_cast<int>(F::Holster));
    struct Case {
        F searched, kind;
        bool found;
    };
    for (const auto& [searched, kind, found] : {Case{F::Storage, F::Storage, true},
                                                {both, F::Storage, true},
                                                {F::Storage, F::Holster, false},
                                                {F::Nothing, F::Storage, false},
                                                {F::Storage, F::Nothing, true},
                                                {F::Nothing, F::Everything, true},
                                                {F::Everything, F::External, true}})
        EXPECT_EQ(Has(searched, kind), found) << static_cast<int>(searched) << " in " << static_cast<int>(kind);
}

TEST_F(ItemsTest, AStackSpreadsOverSeveralContainers) {
    Pockets().GetContainerWithName("Backpack")->CanAddItems = false;
    Pockets().AddContainer(Box(1, 100));
    Pockets().AddContainer(Box(1, 100));
    Pockets().AddContainer(Box(1, 100));
    for (int i = 0; i < 2; ++i) EXPECT_EQ(Pockets().AddItem(Make(plank, 15), storage), 15);
    const auto rest = Make(plank, 20);
    Pockets().AddContainer(Box(1, 12));
    EXPECT_EQ(Pockets().AddItem(rest, storage), 20);
    EXPECT_EQ(Pockets().GetItemCount(plank, storage), 50);
    EXPECT_EQ(rest->CurrentStackSize(), 0);

    // A stack of what no longer stacks, in an old game.
    EXPECT_EQ(Pockets().AddItem(std::make_shared<Item>(hammer, 3, ItemProperties()), everything), 3);
    EXPECT_EQ(Pockets().GetItemCount(hammer, everything), 3);
}

TEST_F(ItemsTest, PocketsAreSavedAndStillTellWhatChanges) {
    Pockets().AddItems(hammer, 1, ItemContainerFlags::Holster);
    Pockets().AddItems(apple, 4, storage);
    Pockets().GetContainerWithName("Holster")->Slots()[0].GetItem()->GetProperty("Durability")->SetFloat(37);
    auto& saveable = *Me().GetComponent<core::SaveableObject>();
    const core::SaveableObject::Data saved = saveable.Save();
    Pockets().RemoveItems(apple, 4, storage);
    Pockets().RemoveItems(hammer, 1, ItemContainerFlags::Holster);

    ASSERT_EQ(saveable.Load(saved), core::SaveableObject::Loaded::All);
    EXPECT_EQ(Pockets().GetItemCount(apple, storage), 4);
    EXPECT_EQ(Pockets().GetItemCount(hammer, storage), 0);
    ItemProperty* durability =
        Pockets().GetContainerWithName("Holster")->Slots()[0].GetItem()->GetProperty("Durability");
    EXPECT_EQ(durability->Float(), 37);

    Input::ShowPointer(false);
    std::vector<ItemSlotChangeType> heard;
    Pockets().onInventoryChanged.Add([&](ItemSlot*, ItemSlotChangeType type) { heard.push_back(type); });
    durability->SetFloat(36);
    durability->SetFloat(36);
    durability->SetInteger(5);  // not its type
    Pockets().RemoveItems(apple, 1, storage);
    EXPECT_THAT(heard, ElementsAre(ItemSlotChangeType::PropertyChanged, ItemSlotChangeType::StackChanged));
    EXPECT_FALSE(Input::IsPointerShown()) << "nobody opened a screen";
}

TEST_F(ItemsTest, TheDeadLoseWhatTheirPocketsHeldIfAtAll) {
    const ItemReference torch = ItemDatabase::GetItemByName("Torch").m_Id;
    Pockets().AddItems(apple, 6, storage);
    Pockets().AddItems(torch, 1, ItemContainerFlags::Holster);
    using Handler = PlayerDeathHandler;
    for (const auto& [type, apples, torches] :
         {std::tuple(Handler::None, 6, 1), std::tuple(Handler::Equipped, 6, 0), std::tuple(Handler::All, 0, 0)}) {
        Part<WieldableInventorySelectionHandler>().Refresh();
        RunSeconds(2);
        Part<Handler>().m_ItemDropType = type;
        Part<player::IHealthManager>().ReceiveDamage({.Damage = 100});
        EXPECT_EQ(Pockets().GetItemCount(apple, everything), apples);
        EXPECT_EQ(Pockets().GetItemCount(torch, everything), torches);
        Part<player::IHealthManager>().RestoreHealth(100);
        RunSeconds(2);
        EXPECT_EQ(bool(Part<WieldablesController>().ActiveWieldable()), torches == 1) << "what was held is held again";
    }
    EXPECT_EQ(World::Get().FindAll<ItemPickup>().size(), 2u);
}

TEST_F(ItemsTest, WhatIsDroppedCanBePickedUpAgain) {
    Pockets().AddItems(apple, 6, storage);
    ItemSlot& slot = Pockets().GetContainerWithName("Backpack")->Slots()[0];
    const std::shared_ptr<Item> apples = slot.GetItem();
    Part<ItemDropHandler>().DropItem(slot);
    EXPECT_EQ(Pockets().GetItemCount(apple, everything), 0);
    RunSeconds(1);
    auto* sack = World::Get().FindFirst<ItemPickup>();
    ASSERT_TRUE(sack);
    EXPECT_TRUE(sack->GetItem() == apples);

    // It survives a load, and what finds no room stays in it.
    const core::SaveableObject::Data saved = sack->GetComponent<core::SaveableObject>()->Save();
    World::Get().DestroyNow(&sack->Object());
    sack = Instantiate(*Template::Find("items/sack")).GetComponent<ItemPickup>();
    sack->GetComponent<core::SaveableObject>()->Load(saved);
    RunFrames(2);
    for (const auto& container : Pockets().Containers()) container->CanAddItems = false;
    Pockets().AddContainer(Box(1, 100));
    Pockets().GetContainerWithName("Box")->AddItem(apple, 8);
    sack->OnInteract(Me());
    RunFrames(2);
    EXPECT_EQ(sack->GetItem()->CurrentStackSize(), 4);
    Pockets().GetContainerWithName("Backpack")->CanAddItems = true;
    sack->OnInteract(Me());  // too soon
    EXPECT_EQ(sack->GetItem()->CurrentStackSize(), 4);
    RunSeconds(0.6f);
    sack->OnInteract(Me());
    RunFrames(2);
    EXPECT_EQ(Pockets().GetItemCount(apple, everything), 14);
    EXPECT_FALSE(World::Get().FindFirst<ItemPickup>());
}

TEST_F(ItemsTest, ThePlayerPicksUpWhatTheyLookAt) {
    RunSeconds(1);  // the view comes to rest
    const float height = Eye().Position().y - 0.06f;
    AddBox({0, height - 0.5f, 1}, {0.4f, 1, 0.4f});
    Instantiate(*Template::Find("items/apple"), {0, height, 1}, noTurn);
    RunSeconds(0.2f);
    Tap(Key::E);
    RunFrames(2);
    EXPECT_EQ(Pockets().GetItemCount(apple, storage), 1);
}

TEST_F(ItemsTest, EverythingStaysWhereItIsThrown) {
    std::vector<Ref<Template>> all{Template::Find("carriables/log"), Template::Find("carriables/bricks")};
    for (const ItemInfo* item : ItemDatabase::GetAllItems().subspan(1)) all.push_back(item->m_Pickup);
    for (const auto& thing : all) {
        const SceneObject& thrown = Instantiate(*thing, {3, 0.5f, 1}, FromEuler({20, 30, 70}));
        RunSeconds(1);
        const Vec3 place = thrown.GetTransform().Position();
        const std::string& shape = thrown.GetComponent<Model>()->Shape();
        EXPECT_LT(glm::distance(place, Vec3(3, 0, 1)), 0.8f) << shape;
        EXPECT_GT(place.y, -0.02f) << shape << " sinks into the ground";
    }
}

TEST_F(ItemsTest, PocketsOpenOnlyWhereTheyAreShown) {
    auto& pockets = Part<InventoryInspectManager>();
    EXPECT_FALSE(pockets.TryInspect()) << "there is no screen for them";
    std::vector<InventoryInspectState> shown;
    pockets.onInspectStarted.Add([&](InventoryInspectState state) { shown.push_back(state); });

    core::OpenScreens::Open(&Me());  // such as the computer
    EXPECT_FALSE(pockets.TryInspect());
    core::OpenScreens::Close(&Me());

    EXPECT_TRUE(pockets.TryInspect());
    EXPECT_TRUE(Part<player::PlayerPauseHandler>().PauseActive());
    EXPECT_FALSE(pockets.TryInspect(InventoryInspectState::External, nullptr));
    EXPECT_FALSE(pockets.TryStopInspecting(false)) << "that was the same press";
    RunSeconds(0.4f);
    Tap(Key::Escape);
    EXPECT_FALSE(pockets.IsInspecting());
    EXPECT_FALSE(Part<player::PlayerPauseHandler>().PauseActive());
    EXPECT_FALSE(core::OpenScreens::Any());
    EXPECT_THAT(shown, ElementsAre(InventoryInspectState::Default));
}

TEST_F(ItemsTest, ArmsHoldSeveralThingsOfOneKind) {
    auto& arms = Part<ObjectCarryController>();
    auto* log = Assets::Find<CarriableDefinition>("survival/log");
    auto* bricks = Assets::Find<CarriableDefinition>("survival/bricks");
    std::string heard;
    arms.onObjectCarryStart.Add([&] { heard += "start "; });
    arms.onObjectCarryEnd.Add([&] { heard += "end "; });
    arms.onCarriedCountChanged.Add([&](int count) { heard += std::to_string(count) + " "; });

    auto& found = *Instantiate(*Template::Find("carriables/log")).GetComponent<Carriable>();
    found.OnInteract(Me());
    for (int i = 0; i < 3; ++i) EXPECT_TRUE(arms.TryCarryObject(log));
    EXPECT_FALSE(arms.TryCarryObject(log)) << "four are enough";
    EXPECT_FALSE(arms.TryCarryObject(bricks)) << "one kind at a time";
    const auto saved = arms.SaveMembers();
    arms.DropCarriedObjects(9);
    EXPECT_EQ(heard, "start 1 2 3 4 0 end ");
    RunFrames(2);
    EXPECT_EQ(World::Get().FindAll<Carriable>().size(), 4u);

    arms.LoadMembers(saved);
    EXPECT_EQ(arms.CarriedObjectsCount(), 4);
    EXPECT_EQ(arms.CarriedObject(), log);
}

TEST_F(ItemsTest, WhatWasDroppedStandsInTheWay) {
    SceneObject& chest = World::Get().CreateTemplate("Chest");
    chest.AddComponent<BoxCollider>().SetSize({2, 1, 0.5f});
    chest.AddComponent<Rigidbody>().SetMass(500);
    PutAt({0, 0, 0});
    const SceneObject& dropped = Part<ItemDropHandler>().DropObject({.PositionOffset = {0, -0.5f, 0.3f}}, chest);
    EXPECT_LT(dropped.GetTransform().Position().z - Feet().z, 0.5f) << "lies on the player's toes";
    Hold({Key::S}, 1.5f);
    RunSeconds(1);
    const float place = dropped.GetTransform().Position().z;
    Hold({Key::W}, 3);
    EXPECT_LT(Feet().z, place) << "walked through it";
    EXPECT_NEAR(dropped.GetTransform().Position().z, place, 0.3f);
}

TEST_F(ItemsTest, WhatTheArmsHoldIsSeenUntilTheHandsTakeSomethingElse) {
    auto& arms = Part<ObjectCarryController>();
    auto& hands = Part<WieldablesController>();
    auto* log = Assets::Find<CarriableDefinition>("survival/log");
    const auto seen = [&] {
        const auto* held = hands.ActiveWieldable();
        const auto* logs = held ? held->GetComponentInChildren<VisualCarriablesHandler>() : nullptr;
        return logs ? std::ranges::count_if(logs->Object().ChildObjects(), &SceneObject::IsActive) : 0;
    };
    Pockets().AddItems(ItemDatabase::GetItemByName("Torch").m_Id, 1, ItemContainerFlags::Holster);
    RunFrames(1);  // the hands are busy
    for (int i = 0; i < 3; ++i) arms.TryCarryObject(log);
    RunSeconds(2);
    EXPECT_EQ(seen(), 3);
    Tap(Key::G);
    EXPECT_EQ(seen(), 2);
    EXPECT_EQ(arms.CarriedObjectsCount(), 2);

    Part<WieldableInventorySelectionHandler>().Refresh();  // the torch
    RunSeconds(2);
    EXPECT_EQ(arms.CarriedObjectsCount(), 0);
    EXPECT_EQ(World::Get().FindAll<Carriable>().size(), 3u);
    ASSERT_TRUE(hands.ActiveWieldable());
    EXPECT_EQ(hands.ActiveWieldable()->Name(), "Torch");

    arms.TryCarryObject(log);
    RunSeconds(2);
    auto& saveable = *Me().GetComponent<core::SaveableObject>();
    const core::SaveableObject::Data saved = saveable.Save();
    World::Get().DestroyNow(&Me().Object());
    Instantiate(*Template::Find("player/player")).GetComponent<core::SaveableObject>()->Load(saved);
    RunSeconds(2);
    EXPECT_EQ(Part<ObjectCarryController>().CarriedObjectsCount(), 1);
    EXPECT_TRUE(Part<WieldablesController>().ActiveWieldable()->GetComponentInChildren<VisualCarriablesHandler>());
}

TEST_F(ItemsTest, TheCataloguesBelongTogether) {
    for (const ItemInfo* item : ItemDatabase::GetAllItems().subspan(1)) {
        EXPECT_EQ(&ItemDatabase::GetItemById(item->m_Id), item) << item->m_Name << " shares its number";
        EXPECT_EQ(&ItemDatabase::GetItemByName(item->m_Name), item) << item->m_Name << " shares its name";
        ASSERT_TRUE(item->m_Pickup) << item->m_Name;
        auto& pickup = *Instantiate(*item->m_Pickup).GetComponent<ItemPickup>();
        RunFrames(1);
        EXPECT_EQ(pickup.GetItem()->Id(), item->m_Id);
        for (const std::string& text : {item->m_Name, item->m_Description})
            EXPECT_TRUE(Texts::Has(item->m_LocalizeTableName, text)) << text;
        for (const CraftRequirement& part : item->m_Crafting.m_Blueprint)
            EXPECT_NE(&ItemDatabase::GetItemById(part.Item), &ItemDatabase::NullItem) << item->m_Name;
    }
    for (const char* material : {"Wood", "Stone", "Metal"})
        EXPECT_NE(&ItemDatabase::GetItemById(BuildMaterialsDatabase::GetBuildingMaterialByName(material)->m_Item),
                  &ItemDatabase::NullItem);
    const BuildingPlaceable* wall = PlaceableDatabase::GetPlaceableByName("Wooden Wall");
    ASSERT_TRUE(wall);
    EXPECT_EQ(PlaceableDatabase::GetPlaceableById(wall->m_PlaceableId), wall);
    EXPECT_EQ(PlaceableDatabase::GetIndexInCategory(wall->m_PlaceableId, "Custom Building"), 1);
    EXPECT_EQ(PlaceableDatabase::GetIndexInCategory(wall->m_PlaceableId, "Camp"), -1);
}

TEST_F(ItemsTest, GeneratorsYieldWhatTheyPromise) {
    const ItemGenerator some{.SpecificItem = apple, .MinCount = 2, .MaxCount = 3};
    std::set<int> counts;
    for (int i = 0; i < 50; ++i) counts.insert(some.GenerateItem()->CurrentStackSize());
    EXPECT_THAT(counts, ElementsAre(2, 3));
    const ItemGenerator food{.Method = ItemGenerationMethod::RandomFromCategory, .Category = "Food"};
    EXPECT_EQ(food.GenerateItem()->Info().m_Category, "Food");
    EXPECT_FALSE((ItemGenerator{.SpecificItem = apple, .MinCount = 0, .MaxCount = 0}.GenerateItem()));
}

}  // namespace
}  // namespace survival
