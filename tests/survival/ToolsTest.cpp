#include "core/effects/LightEffect.h"
#include "core/effects/PoolingManager.h"
#include "engine/data/ObjectLoader.h"
#include "engine/data/describe.h"
#include "player/PlayerInRoom.h"
#include "player/camera/CameraFOVHandler.h"
#include "player/camera/MotionMixer.h"
#include "support/Screen.h"
#include "survival/gathering/TreeBehaviours.h"
#include "survival/hands/FPCompassModule.h"
#include "survival/hands/MeleeWeapon.h"
#include "survival/hands/ObjectCarryController.h"
#include "survival/hands/WieldableInventorySelectionHandler.h"
#include "survival/hands/WieldableObjectSpawnEffect.h"
#include "survival/items/ItemPickup.h"
#include "world/day/WorldManager.h"

#include <gmock/gmock.h>
#include <nlohmann/json.hpp>

using namespace engine;

namespace survival {
namespace {

/// The player on a meadow, with any tool in the hands.
class ToolsTest : public player::PlayerInRoom {
protected:
    ToolsTest() {
        Input::ShowPointer(false);  // as in play
    }
    Wieldable& Take(const char* name, float durability = 100) {
        auto tool = std::make_shared<Item>(ItemDatabase::GetItemByName(name));
        if (ItemProperty* wear = tool->GetProperty("Durability")) wear->SetFloat(durability);
        Part<Inventory>().AddItem(tool, ItemContainerFlags::Holster);
        RunSeconds(1.2f);
        return *dynamic_cast<Wieldable*>(Part<WieldablesController>().ActiveWieldable());
    }
    static float Durability() {
        return dynamic_cast<Wieldable*>(Part<WieldablesController>().ActiveWieldable())->ItemDurability()->Float();
    }
    /// A birch one good step ahead, and the eye on the place where it is to be hit.
    Gatherable& PlantBirch() {
        auto& tree = Instantiate(*Template::Find("camp/birch"), {0, 0, 1.2f}, noTurn).Need<Gatherable>();
        const Vec3 way = tree.GatherPoint() - Eye().Position();
        Part<player::CharacterControllerMotor>().TeleportNew({0, 0, 0}, ToEuler(LookRotation(way)), true);
        RunFrames(3);
        return tree;
    }
    void Strike() {
        Tap(Key::Mouse0);
        RunSeconds(0.95f);
    }
    static int BarkOf(const Gatherable& tree) {
        int pieces = 0;
        for (const SceneObject* one : tree.GetTransform().FindDeep("Bark")->Object().ChildObjects())
            pieces += one->IsActive();
        return pieces;
    }
    template <class T>
    static std::size_t Count(const char* id) {
        const auto all = World::Get().FindAll<T>();
        return static_cast<std::size_t>(
            std::count_if(all.begin(), all.end(), [&](const T* one) { return one->Object().TemplateId() == id; }));
    }
};

TEST_F(ToolsTest, ATreeFallsBlowByBlowAndLeavesItsLogs) {
    Gatherable& tree = PlantBirch();
    Take("Hatchet");
    Strike();
    EXPECT_EQ(tree.Health(), 80);
    EXPECT_EQ(BarkOf(tree), 8);
    EXPECT_EQ(Durability(), 99);
    EXPECT_FALSE(tree.GetTransform().Find("Look")->Object().IsActive());
    Strike();
    const auto saved = tree.SaveMembers();

    for (int i = 0; i < 3; ++i) Strike();
    EXPECT_TRUE(tree.IsGone());
    EXPECT_EQ(tree.Damage({.Damage = 10}), player::DamageResult::Ignored);
    RunSeconds(4);
    EXPECT_EQ(Count<Carriable>("carriables/log"), 2u);
    EXPECT_EQ(Count<ItemPickup>("items/log"), 3u);
    for (const auto* log : World::Get().FindAll<Carriable>())
        EXPECT_GT(log->GetTransform().Position().z, 1.2f) << "it falls away from whoever cuts it";
    EXPECT_FALSE(tree.GetTransform().FindDeep("Trunk"));
    EXPECT_TRUE(tree.GetTransform().FindDeep("Stump"));
    World::Get().FindFirst<Carriable>()->OnInteract(Me());
    EXPECT_EQ(Part<ObjectCarryController>().CarriedObjectsCount(), 1);

    // As in a loaded game: the one is half cut, the other gone.
    auto& half = Instantiate(*Template::Find("camp/birch"), {5, 0, 5}, noTurn).Need<Gatherable>();
    half.LoadMembers(saved);
    EXPECT_EQ(half.Health(), 60);
    EXPECT_EQ(BarkOf(half), 6);
    auto& gone = Instantiate(*Template::Find("camp/birch"), {9, 0, 5}, noTurn).Need<Gatherable>();
    gone.LoadMembers(tree.SaveMembers());
    RunSeconds(1);
    EXPECT_FALSE(gone.GetTransform().FindDeep("Trunk"));
    EXPECT_EQ(Count<ItemPickup>("items/log"), 3u) << "no second harvest";

    // By next morning it has grown again, unless something stands there.
    SceneObject& hut = AddBox({9, 1, 5}, {1, 2, 1});
    world::WorldManager::OnNextDayStarted.Raise();
    EXPECT_FALSE(tree.IsGone());
    EXPECT_TRUE(tree.GetTransform().Find("Look")->Object().IsActive());
    EXPECT_EQ(half.Health(), 60);
    EXPECT_TRUE(gone.IsGone());
    World::Get().DestroyNow(&hut);
    world::WorldManager::OnNextDayStarted.Raise();
    EXPECT_FALSE(gone.IsGone());
}

TEST_F(ToolsTest, ATreeThatWasSavedInItsFallFallsAgain) {
    auto& tree = Instantiate(*Template::Find("camp/birch"), {0, 0, 6}, noTurn).Need<Gatherable>();
    tree.Damage({.Damage = 100, .HitDirection = forward});
    RunSeconds(0.2f);
    auto& loaded = Instantiate(*Template::Find("camp/birch"), {9, 0, 6}, noTurn).Need<Gatherable>();
    loaded.LoadMembers(tree.SaveMembers());
    RunSeconds(5);
    EXPECT_EQ(Count<ItemPickup>("items/log"), 6u);
}

TEST_F(ToolsTest, OnlyTheRightToolAtTheRightHeightCutsATree) {
    Gatherable& tree = PlantBirch();
    Take("Hammer");
    Strike();
    EXPECT_EQ(tree.Health(), 100);
    EXPECT_LT(Durability(), 100) << "it was hit all the same";
    Take("Hatchet");
    Part<player::CharacterControllerMotor>().TeleportNew({0, 0, 0}, {-30, 0.001f, 0}, true);
    Strike();
    EXPECT_EQ(tree.Health(), 100) << "too high up";
}

TEST_F(ToolsTest, WhatIsWornOutRests) {
    PlantBirch();
    Wieldable& hatchet = Take("Hatchet", 1);
    int swings = 0;
    hatchet.GetComponent<player::IUseHandler>()->onUse.Add([&] { ++swings; });
    Strike();
    EXPECT_EQ(Durability(), 0);
    Strike();
    EXPECT_EQ(swings, 1);

    Wieldable& torch = Take("Torch", 0.1f);
    const auto shines = [&] { return torch.GetComponentInChildren<core::LightEffect>()->IsPlaying(); };
    EXPECT_TRUE(shines());
    Tap(Key::Mouse0);
    RunSeconds(5);
    EXPECT_GT(Durability(), 0) << "switched off, it keeps its battery";
    Tap(Key::Mouse0);
    RunSeconds(3);
    EXPECT_EQ(Durability(), 0);
    EXPECT_FALSE(shines());
    Tap(Key::Mouse0);
    EXPECT_FALSE(shines());
    torch.ItemDurability()->SetFloat(50);
    RunFrames(2);
    EXPECT_TRUE(shines());
}

TEST_F(ToolsTest, ACompassPointsNorth) {
    const Wieldable& compass = Take("Compass");
    const Transform& rose = *compass.GetTransform().FindDeep("Rose");
    for (const float yaw : {90.0f, 200.0f, 0.0f}) {
        PutAt({0, 0, 0}, yaw);
        RunSeconds(3);
        EXPECT_LT(AngleBetween(rose.LocalRotation() * forward, AngleAxis(-yaw, up) * forward), 1) << yaw;
    }
}

TEST_F(ToolsTest, ASpearIsThrownOnceItAims) {
    AddBox({0, 1, 8}, {4, 4, 0.5f});
    Take("javelin");
    Strike();
    EXPECT_EQ(Count<ItemPickup>("items/thrown_javelin"), 0u) << "only thrust";
    Input::Press(Key::Mouse1);
    RunSeconds(0.2f);
    Tap(Key::Mouse0);  // too soon
    RunSeconds(0.3f);
    const float durability = Durability();
    Tap(Key::Mouse0);
    RunSeconds(0.2f);
    EXPECT_EQ(Count<ItemPickup>("items/thrown_javelin"), 0u);
    RunSeconds(1.5f);
    Input::Release(Key::Mouse1);
    ASSERT_EQ(Count<ItemPickup>("items/thrown_javelin"), 1u);
    EXPECT_FALSE(Part<WieldablesController>().ActiveWieldable());
    auto& thrown = *World::Get().FindFirst<ItemPickup>();
    EXPECT_GT(thrown.GetTransform().Position().z, 4);
    EXPECT_EQ(thrown.GetItem()->GetProperty("Durability")->Float(), durability - 1) << "the same one";
    thrown.OnInteract(Me());
    RunSeconds(1);
    ASSERT_TRUE(Part<WieldablesController>().ActiveWieldable());
    EXPECT_TRUE(Part<WieldablesController>().ActiveWieldable()->GetTransform().FindDeep("Tool")->Object().IsActive());
}

/// Says its name, if it is of any use.
struct TestSwing : MeleeSwingBehaviour {
    static inline std::string useful, heard;
    float SwingDuration() const override { return 0.2f; }
    bool CanSwing() const override { return Name() == useful; }
    void DoSwing(player::ICharacter&) override { heard += Name(); }
    BOOST_DESCRIBE_CLASS(TestSwing, (MeleeSwingBehaviour), (), (), ())
};
REGISTER_COMPONENT(TestSwing)

/// Things in the player's hands that stand in no file.
struct ThingsTest : ToolsTest {
    Wieldable& Hold(const std::string& json) {
        const Json content = Json::parse(json);
        SceneObject* made = nullptr;
        {
            const World::Building asleep;
            ObjectLoader loader;
            made = loader.Make(content, "test", &Eye());
            loader.Fill();
        }
        World::Get().Wake({made});
        auto& thing = made->Need<Wieldable>();
        thing.SetWielder(&Me());
        thing.OnEquip();
        RunSeconds(0.7f);
        return thing;
    }
};

TEST_F(ThingsTest, SwingsTakeTurnsAndTheUsefulOnesComeFirst) {
    Wieldable& pike = Hold(R"({ "name": "Pike",
        "MeleeWeapon": { "m_SwingContinuosly": false, "m_Swings": [ { "Swings": ["A"] }, { "Swings": ["B", "C"] } ] },
        "children": [ { "name": "A", "TestSwing": {} }, { "name": "B", "TestSwing": {} }, { "name": "C", "TestSwing": {} } ] })");
    const auto use = [&](player::UsePhase phase) {
        pike.GetComponent<player::IUseHandler>()->Use(phase);
        RunSeconds(0.25f);
    };
    TestSwing::heard.clear();
    use(player::UsePhase::Start);
    use(player::UsePhase::Hold);  // it wants a press each time
    TestSwing::useful = "B";
    for (int i = 0; i < 3; ++i) use(player::UsePhase::Start);
    EXPECT_EQ(TestSwing::heard, "ABCB");
}

TEST_F(ThingsTest, TheViewFollowsWhatTheHandsDo) {
    Wieldable& thing = Hold(R"({ "name": "Thing", "WGTEventHandler": {}, "Wieldable": {},
        "WieldableCameraFOV": { "m_CameraFOVSettings": [ { "EventNames": ["On Aim Start"], "FOVMod": 0.5, "FOVSetDelay": 0.2 } ],
                                "m_CameraFOVResetSettings": ["On Aim End"] },
        "WieldableCameraRecoil": { "m_RecoilSettings": [ { "EventNames": ["On Shoot"], "ControllableRecoil": [0.5, 0] } ] },
        "WieldableCameraAnimator": { "m_AnimationSettings": [ { "EventNames": ["On Swing"], "CameraForces": [ { "Delay": 0.2, "Force": [0, 0, 90] } ] } ] } })");
    const VirtualCamera& eye = *Part<player::CameraFOVHandler>().VirtualCamera();
    thing.Announce("On Aim Start");
    RunSeconds(0.15f);
    EXPECT_NEAR(eye.fieldOfView, 60, 0.1f);
    RunSeconds(1);
    EXPECT_NEAR(eye.fieldOfView, 30, 0.5f);
    thing.Announce("On Aim End");
    RunSeconds(1);
    EXPECT_NEAR(eye.fieldOfView, 60, 0.5f);

    const auto pitchAfterShot = [&](float strength) {
        const float before = Part<player::PlayerLookHandler>().LookAngle().x;
        thing.Announce("On Shoot", strength);
        RunSeconds(1);
        return before - Part<player::PlayerLookHandler>().LookAngle().x;
    };
    const float weak = pitchAfterShot(0.1f);
    EXPECT_GT(weak, 0.1f) << "the view goes up";
    EXPECT_NEAR(pitchAfterShot(0.3f), weak, 0.01f);
    EXPECT_GT(pitchAfterShot(1), 2 * weak);

    const auto roll = [&] { return std::abs(std::remainder(Eye().EulerAngles().z, 360.0f)); };
    thing.Announce("On Swing");
    RunSeconds(0.1f);
    EXPECT_LT(roll(), 0.2f);
    RunSeconds(0.2f);
    EXPECT_GT(roll(), 1);
    RunSeconds(2);
    thing.Announce("On Swing");
    thing.OnHolster(1);
    RunSeconds(0.3f);
    EXPECT_LT(roll(), 0.2f) << "what is put away moves nothing any more";
}

TEST_F(ThingsTest, AThingIsHeldOtherwiseWhileItAims) {
    const Wieldable& thing = Hold(
        R"({ "name": "Thing", "WGTEventHandler": {}, "Wieldable": {}, "children": [ { "name": "Arm", "MotionMixer": {}, "FPWieldableMotion": {
        "m_States": [ {} ], "m_MotionStateSettings": [ { "EventNames": ["On Aim Start"], "State": { "Offset": { "Position": [0, 40, 0] } } } ],
        "m_MotionStateResetSettings": ["On Aim End"] } } ] })");
    const Transform& arm = *thing.GetTransform().Find("Arm");
    EXPECT_NEAR(arm.LocalPosition().y, 0, 0.01f);
    thing.Announce("On Aim Start");
    RunSeconds(1);
    EXPECT_GT(arm.LocalPosition().y, 0.1f);
    thing.Announce("On Aim End");
    RunSeconds(1);
    EXPECT_NEAR(arm.LocalPosition().y, 0, 0.01f);
}

TEST_F(ThingsTest, CasesFlyOffAfterTheirDelay) {
    CreateObject("Pools").AddComponent<core::PoolingManager>();
    const Wieldable& thing = Hold(R"({ "name": "Thing", "Wieldable": {}, "children": [ { "name": "Bolt",
        "WieldableRigidbodyEffect": { "m_Prefab": "items/apple", "m_SpawnDelay": 0.5, "m_VelocityJitter": [0, 0, 0], "m_Speed": 9 } } ] })");
    auto& bolt = *thing.GetComponentInChildren<WieldableObjectSpawnEffect>();
    const auto flying = [] {
        int count = 0;
        for (const Rigidbody* body : World::Get().FindAll<Rigidbody>())
            count += body->Object().TemplateId() == "items/apple" && body->Velocity().z > 8.9f;
        return count;
    };
    bolt.DoEffect(Me());
    RunSeconds(0.1f);
    bolt.DoEffect(Me());
    RunSeconds(0.35f);
    EXPECT_EQ(flying(), 0);
    RunSeconds(0.1f);
    EXPECT_EQ(flying(), 1);
    RunSeconds(0.1f);
    EXPECT_EQ(flying(), 2);
    RunSeconds(2.2f);
    EXPECT_EQ(flying(), 0) << "back in their pool";
}

}  // namespace
}  // namespace survival
