#include "core/input/OpenScreens.h"
#include "core/saves/LevelManager.h"
#include "core/saves/SaveableObject.h"
#include "engine/storage/Background.h"
#include "engine/time/Random.h"
#include "player/Hitbox.h"
#include "player/PlayerInRoom.h"
#include "support/Saving.h"
#include "support/Screen.h"
#include "survival/firearms/FirearmAimerBehaviour.h"
#include "survival/firearms/FirearmReloaderBehaviour.h"
#include "survival/firearms/FirearmShooterBehaviour.h"
#include "survival/firearms/FirearmTriggerBehaviour.h"
#include "survival/firearms/ShaftedProjectile.h"
#include "survival/hands/WieldableInventorySelectionHandler.h"
#include "survival/items/ItemContainerUI.h"
#include "survival/items/ItemPickup.h"

#include <gmock/gmock.h>

using namespace engine;

namespace survival {
namespace {

constexpr int dart = 35, arrow = 39, loaded = 21, store = 25, drum = 53;

/// Writes down what hits it.
class Plate : public Component, public player::IDamageReceiver {
public:
    player::DamageResult HandleDamage(player::DamageInfo hit) override {
        damages.push_back(hit.Damage);
        return player::DamageResult::Default;
    }
    std::vector<float> damages;
};

/// Of one kind, wherever it is: in the pockets, in what they hold, and on the ground.
int CountAll(int id) {
    int count = 0;
    const auto add = [&](const std::shared_ptr<Item>& item) {
        if (!item) return;
        if (item->Id() == id) count += item->CurrentStackSize();
        const bool holdsIt = id == arrow ? item->Id() == 38 : item->Id() == 34 || item->Id() == 40;
        if (const ItemProperty* magazine = item->GetProperty(loaded); magazine && holdsIt) count += magazine->Integer();
    };
    for (const ItemPickup* pickup : World::Get().FindAll<ItemPickup>()) {
        add(pickup->GetItem());
        if (!pickup->GetItem()) ++count;  // was shot in this frame
    }
    for (const auto& container : player::Player::LocalPlayer()->GetModule<Inventory>()->Containers())
        for (const ItemSlot& slot : container->Slots()) add(slot.GetItem());
    return count;
}

/// The player on a wide floor, with empty hands.
class FirearmsTest : public player::PlayerInRoom {
protected:
    FirearmsTest() {
        Input::ShowPointer(false);  // as in play
    }
    static Inventory& Pockets() { return Part<Inventory>(); }
    static Firearm& Held() { return *dynamic_cast<Firearm*>(Part<WieldablesController>().ActiveWieldable()); }
    /// Lies in front of the player for a moment, and is in their hands.
    void Take(const char* pickup) {
        ItemPickup& thing = *Instantiate(*Template::Find(pickup), {0, 0.1f, 1}, noTurn).GetComponent<ItemPickup>();
        RunFrames(2);
        thing.OnInteract(Me());
        RunSeconds(1);
    }
    static Plate& PutPlate(Vec3 place, Vec3 size = {20, 20, 0.2f}) {
        SceneObject& box = AddBox(place, size);
        return box.AddComponent<Plate>();
    }
    static int Loaded() { return Held().Rounds(); }
    static int Spare(int id) { return Pockets().GetItemCount(id, ItemContainerFlags::Storage); }
};

TEST_F(FirearmsTest, AHitIsWorthLessFromAfar) {
    SceneObject& gun = CreateObject("Gun");
    gun.GetTransform().SetPosition({0, 50, 0});
    gun.AddComponent<Firearm>();
    auto& shooter = gun.AddComponent<FirearmHitscanShooter>();
    const std::pair<float, float> hits[] = {{0.01f, 15}, {80, 7.5f}, {99.99f, 0}, {101, -1}};
    for (const auto& [distance, damage] : hits) {
        const Ref<Plate> plate = &PutPlate({0, 50, distance + 0.1f});
        shooter.Shoot(1);
        ASSERT_EQ(plate->damages.size(), damage < 0 ? 0u : 1u) << "from " << distance << " m";
        if (damage >= 0) {
            EXPECT_NEAR(plate->damages[0], damage, 0.01f) << "from " << distance << " m";
        }
        World::Get().DestroyNow(&plate->Object());
    }
}

TEST_F(FirearmsTest, ABlasterIsLoadedDartByDart) {
    Take("items/dart_blaster");
    Pockets().AddItems(dart, 10, ItemContainerFlags::Storage);
    EXPECT_EQ(Loaded(), 6);
    Plate& wall = PutPlate({0, 0, 6});
    for (int i = 0; i < 4; ++i) {
        Tap(Key::Mouse0);
        RunSeconds(0.4f);
    }
    EXPECT_EQ(Loaded(), 2);
    EXPECT_EQ(wall.damages.size(), 4u);
    Tap(Key::R);
    RunSeconds(0.9f);  // 0.3 to the first, 0.4 to the next
    EXPECT_EQ(Loaded(), 4);
    EXPECT_EQ(Spare(dart), 8);
    Tap(Key::Mouse0);  // ends it without a shot
    RunSeconds(0.6f);
    EXPECT_EQ(Loaded(), 4);
    EXPECT_FALSE(Held().IsReloading());
    Tap(Key::R);
    RunSeconds(2);
    EXPECT_EQ(Loaded(), 6);
    EXPECT_EQ(CountAll(dart), 16);
}

TEST_F(FirearmsTest, NoDartIsEverLostOrDoubled) {
    Random::Seed(7);
    Take("items/dart_blaster");
    Take("items/big_blaster");
    PutPlate({0, 0, 5});
    Pockets().AddItems(dart, 40, ItemContainerFlags::Storage);
    ASSERT_EQ(CountAll(dart), 52);
    for (int step = 0; step < 1500; ++step) {
        auto& selection = Part<WieldableInventorySelectionHandler>();
        std::string what;
        const auto act = [&](const char* name, auto does) {
            what = name;
            does();
        };
        switch (Random::Int(0, 12)) {
            case 0:
                act("exchange", [&] { selection.SelectAtIndex(Random::Int(0, 3)); });
                break;
            case 1:
            case 2:
                act("reload", [&] { Tap(Key::R); });
                break;
            case 3:
                act("another way", [&] { Tap(Key::T); });
                break;
            case 4:
                act("aim", [&] { Hold({Key::Mouse1}, Random::Float(0, 0.6f)); });
                break;
            case 5:
                act("other magazine", [&] {
                    for (ItemSlot& slot : Pockets().GetContainerWithName("Holster")->Slots())
                        if (ItemProperty* place = slot.HasItem() ? slot.GetItem()->GetProperty(store) : nullptr)
                            place->SetItemId(place->ItemId() == drum ? -100 : drum);
                });
                break;
            case 6:
                act("gather", [&] {
                    for (ItemPickup* lying : World::Get().FindAll<ItemPickup>()) lying->OnInteract(Me());
                });
                break;
            case 7:
                act("put down", [&] { Tap(Key::G); });
                break;
            case 8:
                if (Random::Int(0, 6) == 0)
                    act("save and load", [&] {
                        const auto saved = Me().GetComponent<core::SaveableObject>()->Save();
                        World::Get().DestroyNow(&Me().Object());
                        Instantiate(*Template::Find("player/player")).GetComponent<core::SaveableObject>()->Load(saved);
                    });
                break;
            default:
                act("shoot", [&] { Hold({Key::Mouse0}, Random::Float(0, 0.8f)); });
        }
        RunSeconds(Random::Float(0.02f, 0.7f));
        if (what == "put down") RunSeconds(0.5f);  // it is in the air for a moment
        ASSERT_EQ(CountAll(dart), 52) << "after step " << step << ": " << what;
    }
}

TEST_F(FirearmsTest, WaysToShoot) {
    Take("items/big_blaster");
    Pockets().AddItems(dart, 50, ItemContainerFlags::Storage);
    int shots = 0;
    Held().onUse.Add([&] { ++shots; });
    const auto shotsIn = [&](float seconds) {
        shots = 0;
        Held().SetRounds(6);
        Hold({Key::Mouse0}, seconds);
        RunSeconds(1);
        return shots;
    };
    EXPECT_EQ(shotsIn(0.5f), 1);
    Tap(Key::T);
    EXPECT_EQ(shotsIn(0.02f), 3);
    Tap(Key::T);
    EXPECT_EQ(shotsIn(0.1f), 1) << "a click is enough";
    EXPECT_EQ(shotsIn(0.4f), 4) << "800 a minute, the first after an interval";
    Tap(Key::T);
    EXPECT_EQ(shotsIn(0.5f), 1);
}

TEST_F(FirearmsTest, WhatFitsOnABlasterChangesIt) {
    Take("items/big_blaster");
    Pockets().AddItems(dart, 50, ItemContainerFlags::Storage);
    Item& item = *Held().AttachedItem();
    EXPECT_EQ(Held().Reloader->MagazineSize(), 6);
    item.GetProperty(store)->SetItemId(drum);
    EXPECT_EQ(Held().Reloader->MagazineSize(), 18);
    Tap(Key::R);
    RunSeconds(2.5f);
    EXPECT_EQ(Loaded(), 18);
    Take("items/torch");
    item.GetProperty(store)->SetItemId(-100);  // in the pocket
    EXPECT_EQ(item.GetProperty(loaded)->Integer(), 18);
    Part<WieldableInventorySelectionHandler>().SelectAtIndex(0);
    RunSeconds(1.5f);
    EXPECT_EQ(Loaded(), 6);
    EXPECT_EQ(Spare(dart), 50);

    const float fromTheHip = Held().GetCrosshairAccuracy();
    item.GetProperty("Sight")->SetItemId(51);
    Hold({Key::Mouse1}, 0.5f);
    RunFrames(1);
    EXPECT_FALSE(Held().IsAiming());
    Input::Press(Key::Mouse1);
    RunSeconds(0.5f);
    EXPECT_TRUE(Held().IsAiming());
    EXPECT_LT(Held().GetCrosshairAccuracy(), fromTheHip * 0.1f);
    Input::Press(Key::LeftShift);
    Input::Press(Key::W);
    RunSeconds(0.6f);
    EXPECT_FALSE(Held().IsAiming()) << "nobody aims in full run";
}

TEST_F(FirearmsTest, WhatFitsIsDraggedOntoTheBlaster) {
    SceneObject& screen = CreateObject("Screen");
    screen.AddComponent<Canvas>();
    Instantiate(*Template::Find("ui/camp/inventory"), &screen.GetTransform());
    screen.AddComponent<player::PlayerUIBehavioursManager>().AttachToPlayer(&Me());
    Take("items/big_blaster");
    Pockets().AddItems(51, 1, ItemContainerFlags::Storage);
    Pockets().AddItems(drum, 1, ItemContainerFlags::Storage);
    Tap(Key::I);
    RunSeconds(0.5f);
    const auto at = [](const std::string& view, std::size_t index) {
        return Find(view).Need<ItemContainerUI>().SlotInterfaces()[index]->Need<Element>().ScreenCenter();
    };
    const std::string places = "Screen/Inventory/Columns/Right/Item/Thing/Attachments/",
                      backpack = "Screen/Inventory/Columns/Middle/Backpack/Slots";
    Input::MovePointerTo(at("Screen/Inventory/Columns/Middle/Backpack/Holster", 0));
    RunFrames(1);
    Tap(Key::Mouse0);
    RunFrames(2);
    const auto on = [](const char* place) { return Held().AttachedItem()->GetProperty(place)->ItemId(); };
    Drag(at(backpack, 0), at(places + "Store", 0));  // a telescope is no magazine
    EXPECT_EQ(on("Store"), -100);
    Drag(at(backpack, 0), at(places + "Sight", 0));
    EXPECT_EQ(on("Sight"), 51);
    EXPECT_EQ(Spare(51), 0);
    Drag(at(backpack, 1), at(places + "Store", 0));
    EXPECT_EQ(on("Store"), drum);
    EXPECT_EQ(Held().Reloader->MagazineSize(), 18);
    Drag(at(places + "Sight", 0), at(backpack, 5));
    EXPECT_EQ(on("Sight"), -100);
    EXPECT_EQ(Spare(51), 1);
    EXPECT_EQ(Spare(drum), 0);
}

TEST_F(FirearmsTest, ArrowsStickInStrawAndCanBePulledOut) {
    Take("items/bow");
    Pockets().AddItems(arrow, 5, ItemContainerFlags::Storage);
    Plate& straw = PutPlate({0, 1, 4}, {3, 3, 0.2f});
    straw.Object().AddComponent<world::SurfaceIdentity>().Surface = Assets::Find<world::SurfaceInfo>("straw");
    const auto shoot = [&](float seconds) {
        Tap(Key::R);
        RunSeconds(0.6f);
        Hold({Key::Mouse0}, seconds);
        RunSeconds(1);
    };
    const auto inTheAir = [] {
        int count = 0;
        for (const auto* one : World::Get().FindAll<ShaftedProjectile>())
            count += one->GetTransform().Position().y > 0.5f;
        return count;
    };
    shoot(0.1f);  // hardly drawn
    EXPECT_EQ(Loaded(), 1);
    shoot(1);
    ASSERT_EQ(inTheAir(), 1);
    ASSERT_EQ(straw.damages.size(), 1u);
    EXPECT_GT(straw.damages[0], 30);
    EXPECT_EQ(Loaded(), 0);

    const Ref<ShaftedProjectile> stuck = World::Get().FindFirst<ShaftedProjectile>();
    const Vec3 before = stuck->GetTransform().Position();
    EXPECT_NEAR(before.z, 3.9f - 0.26f, 0.05f);
    straw.GetTransform().Translate({0, 1, 0});
    RunFrames(3);
    EXPECT_NEAR(stuck->GetTransform().Position().y, before.y + 1, 0.01f) << "goes along";

    // A game that is saved and loaded now finds it there.
    const auto saved = stuck->GetComponent<core::SaveableObject>()->Save();
    World::Get().DestroyNow(&stuck->Object());
    SceneObject& again = Instantiate(*Template::Find("items/shot_arrow"));
    again.GetComponent<core::SaveableObject>()->Load(saved);
    RunSeconds(1);
    EXPECT_EQ(inTheAir(), 1);
    EXPECT_EQ(again.GetComponent<ItemPickup>()->InteractionText(), Texts::Get("Camp", "pullOut"));
    again.GetComponent<ItemPickup>()->OnInteract(Me());
    RunFrames(2);
    EXPECT_EQ(inTheAir(), 0);
    EXPECT_EQ(Spare(arrow), 5);

    shoot(1);
    straw.Object().SetActive(false);
    RunSeconds(2);
    EXPECT_EQ(inTheAir(), 0) << "falls when there is nothing left to stick in";
    EXPECT_EQ(World::Get().FindFirst<ShaftedProjectile>()->Need<ItemPickup>().InteractionText(),
              Texts::Get("General1", "PickUp"));
    PutPlate({0, 1, 4}, {3, 3, 0.2f});
    shoot(1);
    RunSeconds(1);
    EXPECT_EQ(inTheAir(), 0) << "sticks to straw and to nothing else";
    EXPECT_EQ(CountAll(arrow), 5);
}

TEST_F(FirearmsTest, ADrawnBowIsLoweredWithoutAShot) {
    Take("items/bow");
    Pockets().AddItems(arrow, 5, ItemContainerFlags::Storage);
    Tap(Key::R);
    RunSeconds(0.6f);
    const auto draw = [&](auto then) {
        Input::Press(Key::Mouse0);
        RunSeconds(0.5f);
        EXPECT_TRUE(Held().Trigger->IsTriggerHeld());
        then();
        RunSeconds(1);
        Input::Release(Key::Mouse0);
        RunFrames(2);
    };
    draw([&] { core::OpenScreens::Open(&Me()); });
    core::OpenScreens::Close(&Me());
    RunFrames(2);
    draw([&] { Part<WieldableInventorySelectionHandler>().SelectAtIndex(5); });
    EXPECT_EQ(World::Get().FindAll<ShaftedProjectile>().size(), 0u);
    EXPECT_EQ(CountAll(arrow), 5);
}

TEST_F(FirearmsTest, WhatIsShotAtAnswers) {
    Scenes::Add("town/camp");
    RunFrames(3);
    const auto hit = [](SceneObject& thing) {
        thing.Need<player::Hitbox>().HandleDamage({.Damage = 15, .HitImpulse = 1});
    };
    const auto tilt = [](const SceneObject& thing) { return AngleBetween(thing.GetTransform().Up(), up); };

    SceneObject& duck = *World::Get().FindDeep("Duck 1");
    duck.Need<player::IDamageReceiver>().HandleDamage({});
    RunSeconds(0.3f);
    EXPECT_NEAR(tilt(duck), 90, 1);
    duck.Need<player::IDamageReceiver>().HandleDamage({});  // it is down already
    RunSeconds(3.5f);
    EXPECT_NEAR(tilt(duck), 0, 1);

    const Transform& dummy = World::Get().FindDeep("Straw Sam")->GetTransform();
    SceneObject &body = dummy.Find("Body")->Object(), &head = dummy.Find("Head")->Object();
    const Vec3 place = head.GetTransform().Position();
    for (int i = 0; i < 2; ++i) hit(body);
    RunSeconds(1);
    EXPECT_NEAR(head.GetTransform().Position().y, place.y, 0.01f);
    hit(head);  // counts twice
    RunSeconds(1.5f);
    EXPECT_LT(head.GetTransform().Position().y, place.y - 0.6f);
    RunSeconds(3.5f);
    EXPECT_LT(glm::distance(head.GetTransform().Position(), place), 0.01f);
    EXPECT_NEAR(tilt(body), 0, 1);
    hit(head);
    RunSeconds(1);
    EXPECT_NEAR(head.GetTransform().Position().y, place.y, 0.01f) << "is as good as new";
}

TEST_F(SavedGame, TheRangeIsSavedInTheMiddleOfAReload) {
    Scenes::Load("shop");
    RunSeconds(2, 0.05f);
    auto* me = player::Player::LocalPlayer();
    const auto take = [&](int id) {
        for (ItemPickup* lying : World::Get().FindAll<ItemPickup>())
            if (lying->GetItem() && lying->GetItem()->Id() == id) return lying->OnInteract(*me);
        FAIL() << "no " << ItemDatabase::GetItemById(id).m_Name << " lies there";
    };
    const auto held = [] {
        auto* hands = player::Player::LocalPlayer()->GetModule<WieldablesController>();
        return dynamic_cast<Firearm*>(hands->ActiveWieldable());
    };
    const int darts = CountAll(dart), arrows = CountAll(arrow);
    take(34);
    take(dart);
    RunSeconds(1.5f, 0.05f);
    ASSERT_TRUE(held());
    for (int i = 0; i < 5; ++i) held()->Shoot(1);
    held()->StartReloading();
    RunSeconds(0.9f, 0.05f);
    ASSERT_TRUE(held()->IsReloading());
    const int inside = held()->Rounds();
    SaveAndLoad();
    ASSERT_TRUE(held());
    EXPECT_GE(held()->Rounds(), inside);
    EXPECT_EQ(CountAll(dart), darts);
    EXPECT_EQ(CountAll(arrow), arrows);
}

}  // namespace
}  // namespace survival
