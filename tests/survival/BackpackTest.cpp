#include "core/input/OpenScreens.h"
#include "core/record/PlayerDatabase.h"
#include "core/record/ScriptableSaver.h"
#include "core/saves/LevelManager.h"
#include "core/saves/SaveableObject.h"
#include "engine/storage/Background.h"
#include "engine/time/Random.h"
#include "support/Saving.h"
#include "survival/PlayerWithBackpack.h"
#include "survival/items/CraftingManager.h"
#include "survival/items/Inventory.h"
#include "survival/items/InventoryInspectManager.h"
#include "survival/items/ItemContainerUI.h"
#include "survival/items/ItemPickup.h"
#include "survival/items/SellStationUI.h"

#include <gmock/gmock.h>

using namespace engine;
using testing::HasSubstr;

namespace survival {
namespace {

class BackpackTest : public PlayerWithBackpack {
protected:
    static Inventory& Pockets() { return Part<Inventory>(); }
    static ItemSlot& Slot(std::string_view container, std::size_t index) {
        return Pockets().GetContainerWithName(container)->Slots()[index];
    }
    static int Carried(std::string_view name) {
        return Pockets().GetItemCount(Id(name), ItemContainerFlags::Everything);
    }
    static int Stack(const ItemSlot& slot) { return slot.HasItem() ? slot.GetItem()->CurrentStackSize() : 0; }

    /// The view of a slot. "Slots" are those of the backpack.
    static Vec2 Place(std::string_view view, std::size_t index) {
        return Find(view).Need<ItemContainerUI>().SlotInterfaces()[index]->Need<Element>().ScreenCenter();
    }
    void Open() {
        Tap(Key::I);
        RunSeconds(0.5f);
    }
    template <class Station>
    Station& Build() {
        SceneObject& thing = World::Get().CreateInactive("Station");
        thing.GetTransform().SetPosition(Feet() + Vec3(0, 1.6f, 1));
        thing.AddComponent<BoxCollider>();
        thing.AddComponent<core::SaveableObject>();
        auto& station = thing.AddComponent<Station>();
        station.interactType = player::InteractionType::Default;
        thing.SetActive(true);
        return station;
    }
    void Use() {
        RunSeconds(0.5f);
        Tap(Key::E);
        RunSeconds(0.5f);
    }
};

constexpr const char *backpack = "Screen/Inventory/Columns/Middle/Backpack/Slots",
                     *holster = "Screen/Inventory/Columns/Middle/Backpack/Holster",
                     *store = "Screen/Inventory/Columns/Left/Store/Slots";

TEST_F(BackpackTest, RandomMovesNeitherLoseNorDoubleAnything) {
    const auto box = std::make_shared<ItemContainer>(
        ContainerGenerator{.m_Name = "Box", .m_MaxWeight = 30, .m_Flag = ItemContainerFlags::External, .m_Size = 6});
    auto all = Pockets().Containers();
    all.push_back(box);
    std::map<int, int> had;
    for (const ItemInfo* info : ItemDatabase::GetAllItems().subspan(1))
        for (int i = 0; i < 2; ++i) {
            const auto item = std::make_shared<Item>(*info, Random::Int(1, info->m_StackSize + 1));
            if (const int added = Random::Pick(all)->AddItem(item)) had[info->m_Id] += added;
        }
    for (int i = 0; i < 10000; ++i) {
        ItemContainer &source = *Random::Pick(all), &target = *Random::Pick(all);
        ItemSlot &from = Random::Pick(source.Slots()), &to = Random::Pick(target.Slots());
        const int stack = Stack(from);
        switch (Random::Int(0, 4)) {
            case 0:
                target.AddOrSwap(source, from);
                break;
            case 1:  // taken out, and given back as far as there is room
                if (const std::shared_ptr<Item> item = from.GetItem()) {
                    from.SetItem(nullptr);
                    if (target.AddItem(item) < stack) from.SetItem(item);
                }
                break;
            default:
                MoveItem(source, from, Random::Int(0, stack + 2), target, to);
        }
        std::map<int, int> has;
        std::set<const Item*> seen;
        for (const auto& container : all)
            for (const ItemSlot& slot : container->Slots())
                if (slot.HasItem()) {
                    has[slot.GetItem()->Id()] += Stack(slot);
                    ASSERT_TRUE(seen.insert(slot.GetItem().get()).second) << "the same thing lies in two slots";
                    ASSERT_GT(Stack(slot), 0);
                }
        ASSERT_EQ(has, had) << "after move " << i;
    }
}

TEST_F(BackpackTest, ThingsAreDraggedToWhereTheyFit) {
    Slot("Backpack", 0).SetItem(Make("Apple", 8));
    Slot("Backpack", 1).SetItem(Make("Apple", 5));
    Slot("Backpack", 2).SetItem(Make("Hammer"));
    Open();
    EXPECT_THAT(Screen(), HasSubstr("x8"));
    Drag(Place(backpack, 1), Place(backpack, 0));
    EXPECT_EQ(Stack(Slot("Backpack", 0)), 10);
    EXPECT_EQ(Stack(Slot("Backpack", 1)), 3) << "what has no room stays";

    Input::Press(Key::LeftShift);
    Drag(Place(backpack, 0), Place(backpack, 5));
    EXPECT_EQ(Stack(Slot("Backpack", 5)), 5);
    Drag(Place(backpack, 5), Place(backpack, 2));
    EXPECT_EQ(Stack(Slot("Backpack", 5)), 5) << "half a stack is exchanged for nothing";
    Slot("Backpack", 8).SetItem(Make("Twine", 19));
    Slot("Backpack", 9).SetItem(Make("Twine", 8));
    Drag(Place(backpack, 9), Place(backpack, 8));
    EXPECT_EQ(Stack(Slot("Backpack", 8)), 20);
    EXPECT_EQ(Stack(Slot("Backpack", 9)), 7) << "the rest of the half goes back";
    Input::Release(Key::LeftShift);

    Drag(Place(backpack, 2), Place(backpack, 5));
    EXPECT_EQ(Slot("Backpack", 5).GetItem()->Name(), "Hammer");
    EXPECT_EQ(Stack(Slot("Backpack", 2)), 5);
    Drag(Place(backpack, 5), Place(holster, 3));
    EXPECT_TRUE(Slot("Holster", 3).HasItem());
    Drag(Place(backpack, 2), Place(holster, 4));
    EXPECT_EQ(Stack(Slot("Backpack", 2)), 5) << "apples are no tool";

    Drag(Place(backpack, 2), Find("Backpack").ToScreen({20, 20}));
    EXPECT_EQ(Stack(Slot("Backpack", 2)), 5);
    Drag(Place(backpack, 2), Vec2(5, 5));  // into the world
    RunFrames(2);
    EXPECT_EQ(Carried("Apple"), 8);
    EXPECT_EQ(World::Get().FindFirst<ItemPickup>()->GetItem()->CurrentStackSize(), 5);
}

TEST_F(BackpackTest, WhatIsBeingDraggedStaysWhenTheBackpackCloses) {
    Slot("Backpack", 0).SetItem(Make("Apple", 8));
    Open();
    Input::MovePointerTo(Place(backpack, 0));
    RunFrames(1);
    Input::Press(Key::Mouse0);
    RunFrames(1);
    Input::MovePointerTo(Place(backpack, 4));
    RunFrames(2);
    Tap(Key::I);
    Input::Release(Key::Mouse0);
    RunSeconds(0.5f);
    EXPECT_EQ(Stack(Slot("Backpack", 0)), 8);
    EXPECT_FALSE(World::Get().FindFirst<ItemPickup>());
}

TEST_F(BackpackTest, ACrateOpensBesideTheBackpackAndKeepsWhatItHolds) {
    Slot("Backpack", 0).SetItem(Make("Apple", 8));
    auto& station = Build<StorageStation>();
    station.Contents()->AddItem(Id("Twine"), 4);
    Use();
    ASSERT_EQ(Part<InventoryInspectManager>().InspectState(), InventoryInspectState::External);
    const auto rightClick = [](Vec2 place) {
        Input::MovePointerTo(place);
        RunFrames(1);
        Input::Press(Key::Mouse1);
        RunFrames(1);
        Input::Release(Key::Mouse1);
        RunFrames(1);
    };
    rightClick(Place(backpack, 0));
    EXPECT_EQ(station.Contents()->GetItemCount(Id("Apple")), 8);
    rightClick(Place(store, 0));
    EXPECT_EQ(Carried("Twine"), 4);
    Tap(Key::Escape);
    EXPECT_FALSE(Part<InventoryInspectManager>().IsInspecting());

    auto& saveable = station.Need<core::SaveableObject>();
    const core::SaveableObject::Data saved = saveable.Save();
    station.Contents()->RemoveItem(Id("Apple"), 8);
    ASSERT_EQ(saveable.Load(saved), core::SaveableObject::Loaded::All);
    Use();
    station.Contents()->RemoveItem(Id("Apple"), 2);
    RunFrames(1);
    EXPECT_THAT(Screen(), HasSubstr("x6")) << "the screen hears of what happens after a load";
}

TEST_F(BackpackTest, MakingSomethingTakesAllItNeedsOrNothing) {
    const ItemInfo& hammerInfo = ItemDatabase::GetItemByName("Hammer");
    auto& maker = Part<CraftingManager>();
    Slot("Backpack", 0).SetItem(Make("Plank", 1));
    EXPECT_FALSE(maker.Craft(hammerInfo));
    Slot("Backpack", 1).SetItem(Make("Steel Tube", 2));
    ASSERT_TRUE(maker.Craft(hammerInfo));
    EXPECT_FALSE(maker.Craft(hammerInfo)) << "one thing after the other";
    RunSeconds(1);
    Slot("Backpack", 1).SetItem(nullptr);
    RunSeconds(4);
    EXPECT_FALSE(maker.IsCrafting());
    EXPECT_EQ(Carried("Plank"), 1) << "the tube has gone, so nothing is made and nothing is lost";
    EXPECT_EQ(Carried("Hammer"), 0);

    Slot("Backpack", 1).SetItem(Make("Steel Tube", 2));
    Open();
    maker.Craft(hammerInfo);
    RunSeconds(1);
    Tap(Key::I);
    RunSeconds(4);
    EXPECT_EQ(Carried("Steel Tube"), 2) << "it ends with the backpack";

    maker.Craft(hammerInfo);
    for (ItemSlot& slot : Pockets().GetContainerWithName("Backpack")->Slots())
        if (!slot.HasItem()) slot.SetItem(Make("Lemonade", 5));
    Slot("Backpack", 0).SetItem(Make("Plank", 2));
    RunSeconds(4.5f);
    EXPECT_EQ(Carried("Steel Tube"), 1);
    EXPECT_EQ(Carried("Hammer"), 0);
    EXPECT_EQ(World::Get().FindFirst<ItemPickup>()->GetItem()->Name(), "Hammer") << "there was no room for it";
}

TEST_F(BackpackTest, WhatIsNotSoldComesBack) {
    CreateObject("Record").AddComponent<core::ScriptableSaver>();
    const auto earned = [before = core::PlayerDatabase::Instance()->money] {
        return core::PlayerDatabase::Instance()->money - before;
    };
    auto& stand = Build<SellStation>();
    Use();
    ASSERT_EQ(Part<InventoryInspectManager>().ExternalContainer(), &stand);
    stand.Contents()->AddItem(Id("Brick"), 9);
    stand.Contents()->AddItem(Id("Compass"), 1);
    RunFrames(1);
    EXPECT_THAT(Screen(), HasSubstr("$42"));
    Click("Sell all");
    EXPECT_EQ(earned(), Money(42));
    EXPECT_THAT(Screen(), HasSubstr("$0"));
    Click("Sell all");
    EXPECT_EQ(earned(), Money(42));

    const auto blaster = Make("bigBlaster");
    blaster->GetProperty("Sight")->SetItemId(Id("telescope"));
    stand.Contents()->AddItem(blaster);
    RunFrames(1);
    Click("Sell all");
    EXPECT_EQ(earned(), Money(102)) << "the bare thing is sold";
    EXPECT_EQ(Carried("telescope"), 1);
    EXPECT_EQ(Carried("Foam Dart"), 6);

    stand.Contents()->AddItem(Make("Brick", 20));  // 40 kg
    stand.Contents()->AddItem(Make("Hammer"));
    Tap(Key::Escape);
    RunFrames(2);
    EXPECT_EQ(Carried("Brick"), 14);
    EXPECT_EQ(Carried("Hammer"), 1);
    EXPECT_EQ(World::Get().FindFirst<ItemPickup>()->GetItem()->CurrentStackSize(), 6) << "too heavy, so it falls down";
}

TEST_F(BackpackTest, ThePickedItemOffersWhatCanBeDoneWithIt) {
    struct Case {
        const char *item, *offers;
    };
    Open();
    for (const auto& [item, offers] : {Case{"Apple", "Eat Drop "},
                                       {"Lemonade", "Drink Drop "},
                                       {"Plasters", "Get well Drop "},
                                       {"Hammer", "Hold Drop Take apart "},
                                       {"Raincoat", "Put on Drop "},
                                       {"Plank", "Drop "}}) {
        Slot("Backpack", 0).SetItem(Make(item));
        Click(backpack + std::string("/Slot"));
        std::string seen;
        for (const SceneObject* button :
             World::Get().Find("Screen/Inventory/Columns/Right/Item/Thing/Actions")->ChildObjects())
            if (button->IsActive()) seen += button->Name() + " ";
        EXPECT_EQ(seen, offers) << item;
    }
}

TEST_F(BackpackTest, ActionsUseUpTheItem) {
    auto& hunger = Part<player::IHungerManager>();
    hunger.SetHunger(20);
    Slot("Backpack", 0).SetItem(Make("Apple", 2));
    Slot("Backpack", 1).SetItem(Make("Hatchet"));
    Slot("Backpack", 1).GetItem()->GetProperty("Durability")->SetFloat(50);
    Open();
    Click(backpack + std::string("/Slot"));
    Click("Eat");
    RunSeconds(0.5f);
    EXPECT_EQ(Carried("Apple"), 2);
    Tap(Key::Escape);  // changed one's mind
    RunSeconds(1);
    EXPECT_EQ(Carried("Apple"), 2);
    EXPECT_TRUE(Part<InventoryInspectManager>().IsInspecting()) << "that was for the apple alone";
    Click("Eat");
    RunSeconds(1.2f);
    EXPECT_EQ(Carried("Apple"), 1);
    EXPECT_NEAR(hunger.Hunger(), 32, 15);

    Input::MovePointerTo(Place(backpack, 1));
    RunFrames(1);
    Input::Press(Key::Mouse0);
    RunFrames(1);
    Input::Release(Key::Mouse0);
    RunFrames(1);
    Click("Take apart");
    RunSeconds(6.2f);
    EXPECT_EQ(Carried("Hatchet"), 0);
    EXPECT_EQ(Carried("Plank"), 1) << "a quarter of one, rounded up";
    EXPECT_EQ(Carried("Steel Tube"), 1) << "half of one";
}

TEST_F(TestWorld, TheLuckyBarrelThrowsAFewThingsThatDontStay) {
    Scenes::Load("shop");
    RunSeconds(0.5f, 0.05f);
    const auto lying = [] { return World::Get().FindAll<ItemPickup>().size(); };
    const std::size_t before = lying();
    auto& barrel = World::Get().FindDeep("Lucky barrel")->Need<player::Interactable>();
    for (int i = 0; i < 2; ++i) {
        if (barrel.InteractionEnabled()) barrel.OnInteract(*player::Player::LocalPlayer());
        RunSeconds(1.5f, 0.05f);
    }
    EXPECT_GE(lying(), before + 2);
    EXPECT_LE(lying(), before + 4) << "it has to rest";
    RunSeconds(16, 0.05f);
    EXPECT_EQ(lying(), before);
}

TEST_F(SavedGame, AfterALoadTheBackpackAndTheCampAreAsTheyWere) {
    Scenes::Load("shop");
    screens::TutorialController::Instance()->tutorialListHolder.tutorialStarted = true;  // no welcome
    RunSeconds(1, 0.05f);
    const auto pockets = [] { return player::Player::LocalPlayer()->GetModule<Inventory>(); };
    const auto look = [] {
        Input::Press(Key::I);
        RunFrames(1);
        Input::Release(Key::I);
        RunSeconds(0.5f);
    };
    const ItemReference apple = ItemDatabase::GetItemByName("Apple").m_Id;
    const auto lying = [] { return World::Get().FindAll<ItemPickup>().size(); };
    const std::size_t things = lying();
    EXPECT_GT(things, 20u);
    pockets()->AddItems(apple, 7, ItemContainerFlags::Storage);
    World::Get().FindFirst<StorageStation>()->Contents()->AddItem(apple, 3);
    look();
    EXPECT_THAT(Screen(), HasSubstr("x7"));

    SaveAndLoad();  // with an open backpack, as a game that saves by itself
    EXPECT_EQ(lying(), things);
    EXPECT_EQ(World::Get().FindFirst<StorageStation>()->Contents()->GetItemCount(apple), 3);
    EXPECT_FALSE(core::OpenScreens::Any());
    look();
    EXPECT_THAT(Screen(), HasSubstr("x7"));
    pockets()->RemoveItems(apple, 1, ItemContainerFlags::Storage);
    EXPECT_THAT(Screen(), HasSubstr("x6"));
}

}  // namespace
}  // namespace survival
