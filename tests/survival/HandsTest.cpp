#include "core/effects/LightEffect.h"
#include "core/saves/LevelManager.h"
#include "engine/graphics/Camera.h"
#include "engine/storage/Background.h"
#include "player/PlayerInRoom.h"
#include "support/Saving.h"
#include "support/Screen.h"
#include "survival/body/CharacterActionBlocker.h"
#include "survival/building/CharacterStructureDetector.h"
#include "survival/hands/CharacterRayGenerator.h"
#include "survival/hands/FPWieldableMotion.h"
#include "survival/hands/ObjectCarryController.h"
#include "survival/hands/WieldableInventorySelectionHandler.h"
#include "survival/hands/WieldablePromptsUI.h"
#include "survival/items/ItemPickup.h"

#include <gmock/gmock.h>

using namespace engine;

namespace survival {
namespace {

/// The player with empty hands, and a torch and a feather duster within reach.
class HandsTest : public player::PlayerInRoom {
protected:
    HandsTest() {
        Input::ShowPointer(false);  // as in play
        torch = &Instantiate(*Template::Find("items/torch"), {0, 0.1f, 1}, noTurn);
        duster = &Instantiate(*Template::Find("items/feather_duster"), {1, 0.1f, 1}, noTurn);
        RunFrames(3);
    }
    static void PickUp(const Ref<SceneObject>& thing) { thing->GetComponent<ItemPickup>()->OnInteract(Me()); }
    static std::string Held() {
        const Component* thing = Part<WieldablesController>().ActiveWieldable();
        return thing ? thing->Name() : "nothing";
    }
    static int Lying(const char* id) {
        int count = 0;
        for (const ItemPickup* one : World::Get().FindAll<ItemPickup>()) count += one->Object().TemplateId() == id;
        return count;
    }

    Ref<SceneObject> torch, duster;
};

TEST_F(HandsTest, WhatIsPickedUpIsHeldUsedAndDropped) {
    EXPECT_EQ(Held(), "nothing");
    PickUp(torch);
    RunSeconds(0.5f);
    EXPECT_EQ(Held(), "Torch");
    EXPECT_EQ(Lying("items/torch"), 0);
    const auto* light = Me().GetComponentInChildren<MovingLight>();
    ASSERT_TRUE(light);
    RunSeconds(0.3f);
    EXPECT_GT(light->Strength(), 0.5f);
    Tap(Key::Mouse0);
    RunSeconds(0.3f);
    EXPECT_EQ(Me().GetComponentInChildren<core::LightEffect>()->IsPlaying(), false);

    Tap(Key::G);
    Tap(Key::G);  // too early for another
    RunSeconds(1);
    EXPECT_EQ(Held(), "nothing");
    ASSERT_EQ(Lying("items/torch"), 1);
    for (const ItemPickup* one : World::Get().FindAll<ItemPickup>())
        if (one->Object().TemplateId() == "items/torch") {
            EXPECT_GT(one->GetTransform().Position().z, 0.4f) << "in front of the player";
        }
}

TEST_F(HandsTest, HandsKeepUpWithTheHolster) {
    PickUp(torch);
    PickUp(duster);  // while the torch is still being taken up
    RunSeconds(1.5f);
    EXPECT_EQ(Held(), "Feather duster");
    auto& selection = Part<WieldableInventorySelectionHandler>();
    EXPECT_EQ(selection.SelectedIndex(), 1);
    selection.SelectAtIndex(0);
    RunSeconds(1);
    EXPECT_EQ(Held(), "Torch");
    selection.SelectAtIndex(99);  // the last slot, which is empty
    RunSeconds(1);
    EXPECT_EQ(Held(), "nothing");
    EXPECT_EQ(selection.SelectedIndex(), 7);
    Tap(Key::G);
    RunSeconds(0.5f);
    EXPECT_EQ(Lying("items/torch") + Lying("items/feather_duster"), 0);

    auto& arms = Part<ObjectCarryController>();
    for (int i = 0; i < 3; ++i) arms.TryCarryObject(Assets::Find<CarriableDefinition>("survival/log"));
    RunSeconds(0.5f);
    Tap(Key::G);
    EXPECT_EQ(arms.CarriedObjectsCount(), 2);
}

/// A shed that still wants two of one material, seen by whoever stands before it.
class Shed : public player::CharacterBehaviour, public player::IStructureDetector, public player::IBuildablePreview {
public:
    Component* StructureInView() const override { return const_cast<Shed*>(this); }
    void CancelStructureInView() override {}
    bool TryAddBuildingMaterial(const BuildingMaterialInfo& material) override {
        return material.m_Name == wanted && left > 0 && left--;
    }
    std::string wanted;
    int left = 2;
};

TEST_F(HandsTest, CarriedThingsAreBuiltIn) {
    World::Get().DestroyNow(&Me().Object());
    SceneObject* me = nullptr;
    {
        const World::Building asleep;
        me = &Instantiate(*Template::Find("player/player"));
        me->AddComponent<Shed>();
        Destroy(me->GetComponent<CharacterStructureDetector>());
        World::Get().Sweep();
    }
    World::Get().Wake({me});
    RunFrames(2);
    auto& arms = Part<ObjectCarryController>();
    int emptied = 0;
    arms.onObjectCarryEnd.Add([&] { ++emptied; });
    auto* log = Assets::Find<CarriableDefinition>("survival/log");
    for (int i = 0; i < 3; ++i) arms.TryCarryObject(log);
    auto& shed = Part<Shed>();
    arms.UseCarriedObject();
    EXPECT_EQ(arms.CarriedObjectsCount(), 3) << "of something else";
    shed.wanted = BuildMaterialsDatabase::GetBuildingMaterialById(log->m_BuildMaterial)->m_Name;
    for (int i = 0; i < 3; ++i) arms.UseCarriedObject();
    EXPECT_EQ(arms.CarriedObjectsCount(), 1) << "it needed two";
    EXPECT_EQ(emptied, 0);
    shed.left = 1;
    for (int i = 0; i < 2; ++i) arms.UseCarriedObject();
    EXPECT_EQ(arms.CarriedObjectsCount(), 0);
    EXPECT_EQ(emptied, 1);
}

TEST_F(HandsTest, WhoRunsCanNotDust) {
    PickUp(duster);
    RunSeconds(1);
    Component* held = Part<WieldablesController>().ActiveWieldable();
    int swings = 0;
    held->GetComponent<player::IUseHandler>()->onUse.Add([&] { ++swings; });
    Tap(Key::Mouse0);
    EXPECT_EQ(swings, 1);
    Input::Press(Key::Mouse0);
    RunSeconds(1);
    EXPECT_EQ(swings, 3) << "again and again while the button is held";
    Hold({Key::W, Key::LeftShift}, 0.6f);
    swings = 0;
    Hold({Key::W, Key::LeftShift}, 0.5f);
    EXPECT_EQ(swings, 0);
    RunSeconds(1.5f);
    EXPECT_GT(swings, 0);
    Input::Release(Key::Mouse0);
}

TEST_F(HandsTest, TheHandFollowsStepsAlikeAtAnyFrameRate) {
    PickUp(duster);
    RunSeconds(1.5f);
    const Transform& arm = Me().GetComponentInChildren<FPWieldableMotion>()->GetTransform();
    const auto travel = [&](std::initializer_list<Key> keys, float frame) {
        PutAt({0, 0, 0});
        RunSeconds(1);
        Bounds places;
        for (const Key key : keys) Input::Press(key);
        for (float time = 0; time < 2; time += frame) {
            RunFrames(1, frame);
            places.Include(arm.LocalPosition());
        }
        for (const Key key : keys) Input::Release(key);
        return glm::length(places.Size());
    };
    EXPECT_LT(travel({}, 0.02f), 0.01f);
    const float walking = travel({Key::W}, 1 / 20.0f);
    EXPECT_GT(walking, 0.015f);
    EXPECT_LT(walking, 0.15f);
    EXPECT_NEAR(travel({Key::W}, 1 / 240.0f), walking, 0.01f);
}

TEST_F(HandsTest, WhatIsAimedAtIsUsedInsteadOfTheThingHeld) {
    PickUp(duster);
    RunSeconds(1);
    int swings = 0;
    Part<WieldablesController>().ActiveWieldable()->GetComponent<player::IUseHandler>()->onUse.Add([&] { ++swings; });
    const Vec3 way = torch->GetComponent<Collider>()->GetBounds().Center() - Eye().Position();
    Part<player::CharacterControllerMotor>().TeleportNew(Feet(), ToEuler(LookRotation(way)), true);
    RunFrames(3);
    Hold({Key::Mouse0}, 0.25f);  // the torch is gone long before the button is let go
    RunSeconds(1.5f);
    EXPECT_EQ(swings, 0);
    EXPECT_EQ(Held(), "Torch");
}

TEST_F(HandsTest, WhoWatchesTelevisionLowersThem) {
    PickUp(duster);
    RunFrames(2);
    const Transform& arm = Me().GetComponentInChildren<FPWieldableMotion>()->GetTransform();
    EXPECT_LT(arm.LocalPosition().y, -0.3f) << "comes up from below";
    RunSeconds(1);
    EXPECT_NEAR(arm.LocalPosition().y, 0, 0.02f);
    Part<player::PlayerPauseHandler>().StopPauseHandler = true;
    RunSeconds(0.5f);
    EXPECT_LT(arm.LocalPosition().y, -0.3f);
    Part<player::PlayerPauseHandler>().StopPauseHandler = false;
    RunSeconds(1);
    EXPECT_NEAR(arm.LocalPosition().y, 0, 0.02f);
}

TEST_F(HandsTest, KeysAreExplainedOnceNoScreenLiesOverThem) {
    Instantiate(*Template::Find("ui/player_interface")).Need<player::PlayerUIBehavioursManager>().AttachToPlayer(&Me());
    const auto explains = [] { return Screen().find("PUT DOWN") != std::string::npos; };
    PickUp(torch);
    player::KeyboardUI::ShowAll(false);  // the tablet, before the torch is up
    RunSeconds(1);
    EXPECT_FALSE(explains());
    player::KeyboardUI::ShowAll(true);
    RunSeconds(0.1f);
    EXPECT_TRUE(explains());
    player::KeyboardUI::ShowAll(false);
    Tap(Key::G);
    RunSeconds(1);
    player::KeyboardUI::ShowAll(true);
    RunSeconds(0.1f);
    EXPECT_FALSE(explains());
    EXPECT_FALSE(WieldablePromptsUI::Explains());
}

TEST_F(HandsTest, ArentSeenFromASeat) {
    Camera& camera = CreateObject("Camera").AddComponent<Camera>();
    camera.followsVirtual = true;
    const auto seesThem = [&] { return camera.layers.Has(Layers::Find("Hands")); };
    RunSeconds(1);
    EXPECT_TRUE(seesThem());
    SceneObject& seat = CreateObject("Seat");
    seat.GetTransform().SetPosition({3, 1, 3});
    seat.AddComponent<VirtualCamera>().priority = 9;
    RunSeconds(1);
    EXPECT_FALSE(seesThem());
    seat.SetActive(false);
    RunSeconds(1);
    EXPECT_TRUE(seesThem());
}

TEST_F(HandsTest, RaysSpreadByMovement) {
    PutAt({0, 0, 0}, 90);
    const auto& rays = Part<CharacterRayGenerator>();
    EXPECT_LT(AngleBetween(rays.GenerateRay(0).direction, Eye().Forward()), 0.1f);
    float widest = 0;
    for (int i = 0; i < 200; ++i)
        widest = std::max(widest, AngleBetween(rays.GenerateRay(5).direction, Eye().Forward()));
    EXPECT_GT(widest, 4);
    EXPECT_LT(widest, 7.2f);  // five to each side, and up and down
}

TEST_F(SavedGame, TheHolsterIsSavedAndChosenFromAWheel) {
    const auto held = [] {
        const Component* thing = player::Player::LocalPlayer()->GetModule<WieldablesController>()->ActiveWieldable();
        return thing ? thing->Name() : "nothing";
    };
    const auto pickups = [] { return World::Get().FindAll<ItemPickup>().size(); };
    Scenes::Load("shop");
    screens::TutorialController::Instance()->tutorialListHolder.tutorialStarted = true;  // no welcome
    RunSeconds(3, 0.05f);
    EXPECT_EQ(held(), "nothing") << "a new player has nothing in the hands";
    const std::size_t lying = pickups();
    for (const char* name : {"Torch", "Feather duster"}) {
        const auto all = World::Get().FindAll<ItemPickup>();
        const auto lies = std::find_if(all.begin(), all.end(), [&](const auto* one) { return one->Name() == name; });
        ASSERT_NE(lies, all.end()) << name;
        (*lies)->OnInteract(*player::Player::LocalPlayer());
        RunSeconds(1, 0.05f);
        EXPECT_EQ(held(), name);
    }
    EXPECT_THAT(Screen(), testing::HasSubstr("PUT DOWN"));
    SaveAndLoad();
    EXPECT_EQ(held(), "Feather duster");
    EXPECT_EQ(pickups(), lying - 2) << "lies there again";

    const auto choose = [&](Vec2 way) {
        Input::Press(Key::B);
        for (int i = 0; i < 60; ++i) {
            Input::MovePointerBy(way);
            RunFrames(1);
        }
        Input::Release(Key::B);
        RunSeconds(1);
    };
    choose({0, 5});
    EXPECT_EQ(held(), "Torch");
    choose({0, -5});  // an empty slot
    EXPECT_EQ(held(), "nothing");
    choose({-4, 4});
    EXPECT_EQ(held(), "Feather duster");
}

}  // namespace
}  // namespace survival
