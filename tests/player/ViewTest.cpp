#include "core/EventManager.h"
#include "core/record/ScriptableSaver.h"
#include "engine/time/Random.h"
#include "player/ObjectDropHandler.h"
#include "player/PlayerInRoom.h"
#include "player/WGTEventHandler.h"
#include "player/camera/CameraFOVHandler.h"
#include "player/camera/CameraMotionHandler.h"
#include "player/camera/CameraShakeHandler.h"
#include "player/camera/PlayerLookFollow.h"
#include "player/motion/StuckTeleportController.h"

#include <gmock/gmock.h>

using namespace engine;
using testing::ElementsAre;

namespace player {
namespace {

class ViewTest : public PlayerInRoom {
protected:
    /// Turns the view by the mouse, evenly within `seconds`.
    void Look(Vec2 pixels, float seconds, float frame) {
        const int frames = static_cast<int>(std::lround(seconds / frame));
        for (int i = 0; i < frames; ++i) {
            Input::MovePointerBy(pixels / static_cast<float>(frames));
            RunFrames(1, frame);
        }
        RunSeconds(0.3f, frame);
    }
    static Vec2 Angles() { return Part<PlayerLookHandler>().LookAngle(); }
    /// How far the eye is off the place and the turn that look and body give it.
    static Vec3 Offset() { return Eye().Parent()->LocalPosition(); }
    static float Tilt() { return AngleBetween(Eye().Parent()->LocalRotation(), noTurn); }
};

constexpr float frameRates[] = {1 / 20.0f, 1 / 60.0f, 1 / 240.0f};

TEST_F(ViewTest, TurnsAsFarAtAnyFrameRateAndStaysThere) {
    RunSeconds(2);
    for (const float frame : frameRates) {
        PutAt({0, 0, 0});
        Look({300, -200}, 0.5f, frame);
        EXPECT_NEAR(Angles().y, 30, 0.05f) << frame;
        EXPECT_NEAR(Angles().x, 20, 0.05f) << frame;
        const Vec2 there = Angles();
        RunSeconds(1, frame);
        EXPECT_EQ(Angles(), there);
        Look({0, 5000}, 0.5f, frame);
        EXPECT_EQ(Angles().x, -75);
    }
}

TEST_F(ViewTest, TurnsEvenlyInUnevenFrames) {
    RunSeconds(2);
    for (int i = 0; i < 60; ++i) {
        const float frame = i % 3 ? 0.02f : 0.05f, before = Angles().y;
        Input::MovePointerBy(Vec2(400, 0) * frame);
        RunFrames(1, frame);
        if (i < 10) continue;
        EXPECT_NEAR((Angles().y - before) / frame, 40, 0.5f);
    }
}

TEST_F(ViewTest, ZoomsWhileTheButtonIsHeld) {
    auto& eye = *Eye().GetComponent<VirtualCamera>();
    for (const float frame : frameRates) {
        Input::Press(Key::Mouse1);
        RunSeconds(1, frame);
        EXPECT_NEAR(eye.fieldOfView, 38, 3) << frame;
        Input::Release(Key::Mouse1);
        RunSeconds(2, frame);
        EXPECT_NEAR(eye.fieldOfView, 60, 0.2f) << frame;
    }
    Part<CameraFOVHandler>().SetCustomWorldFOV(50);
    RunSeconds(2);
    EXPECT_NEAR(eye.fieldOfView, 50, 0.2f);
}

TEST_F(ViewTest, FeelsStepsAndLandingsAlikeAtAnyFrameRate) {
    for (const float frame : frameRates) {
        SCOPED_TRACE(frame);
        PutAt({0, 0, 0});
        RunSeconds(2, frame);
        EXPECT_LT(glm::length(Offset()), 1e-3f);
        EXPECT_LT(Tilt(), 0.01f);
        Input::Press(Key::W);
        float bob = 0;
        for (float time = 0; time < 3; time += frame) {
            RunFrames(1, frame);
            bob = std::max(bob, std::abs(Offset().x));
        }
        Input::Release(Key::W);
        EXPECT_NEAR(bob, 0.012f, 0.002f);
        RunSeconds(2, frame);

        Part<CharacterControllerMotor>().Teleport({0, 2, 0}, noTurn);
        float jolt = 0;
        for (float time = 0; time < 1; time += frame) {
            RunFrames(1, frame);
            jolt = std::max(jolt, Tilt());
        }
        EXPECT_NEAR(jolt, 2.3f, 0.5f);
    }
}

TEST_F(ViewTest, HeadBobbingCanBeSwitchedOff) {
    Part<CameraMotionHandler>().UpdateHeadbobStatus(false);
    Input::Press(Key::W);
    for (int i = 0; i < 100; ++i) {
        RunFrames(1);
        EXPECT_LT(glm::length(Offset()), 1e-3f);
    }
}

TEST_F(ViewTest, ShakesPassAndWeakenWithTheDistance) {
    CameraShakeInfo shake;
    shake.m_ShakeSettings = {.RotationAmplitude = Vec3(5), .Duration = 0.5f, .Speed = 30};
    std::vector<float> strengths;
    for (const float distance : {0.0f, 5.0f, 10.0f}) {
        Random::Seed(3);
        CameraShakeHandler::DoShake(shake, Eye().Position() + right * distance);
        float most = 0;
        for (int i = 0; i < 25; ++i) {
            RunFrames(1);
            most = std::max(most, Tilt());
        }
        strengths.push_back(most);
        RunSeconds(2);
        EXPECT_LT(Tilt(), 0.01f);
    }
    EXPECT_GT(strengths[0], 1);
    EXPECT_NEAR(strengths[1] / strengths[0], 0.75f, 0.05f);
    EXPECT_LT(strengths[2], 0.01f);
}

TEST(SpringTest, SpreadsAForceOverSteps) {
    for (const auto& [distribution, steps] : {std::pair(1, 1), std::pair(10, 10), std::pair(50, 20)}) {
        Spring spring({Vec3(0), Vec3(0)}, 0);  // nothing pulls it back or slows it down
        spring.AddForce({5, 0, 0}, distribution);
        std::vector<float> speeds;
        for (float before = 0; speeds.size() < 30; before = spring.Position().x) {
            spring.FixedUpdate(Time::step);
            spring.Update(0);
            speeds.push_back((spring.Position().x - before) / Time::step);
        }
        const auto last =
            std::find_if(speeds.rbegin(), speeds.rend(), [](float speed) { return std::abs(speed - 5) > 0.01f; });
        EXPECT_NEAR(speeds.rend() - last, steps, 1) << distribution;
        EXPECT_NEAR(speeds.back(), 5, 0.01f);
    }
}

TEST_F(ViewTest, TheEyeFollowsTeleportsAtOnce) {
    Part<CharacterControllerMotor>().TeleportNew({0, 0, 0}, {30, 90, 0}, true);
    AddBox({20, 9.5f, 0}, {4, 1, 4});
    Part<CharacterControllerMotor>().Teleport({20, 10, 0}, FromEuler({40, 200, 10}));
    RunFrames(1);
    EXPECT_NEAR(Eye().Position().y, 11.63f, 0.03f);
    EXPECT_LT(AngleBetween(Eye().Forward(), FromEuler({30, 200, 0}) * forward), 0.1f);
    EXPECT_EQ(Me().GetTransform().Up(), up);
}

TEST_F(ViewTest, SomeThingsFollowTheViewWithoutHangingOnIt) {
    WriteData({{"templates/rig.json", R"({ "name": "Rig", "children": [
                    { "name": "Pole" },
                    { "name": "Lamp", "position": [0, 0, 1], "PlayerLookFollow": { "m_Parent": "../Pole" } } ] })"}});
    Transform& rig = Instantiate(*Template::Find("rig")).GetTransform();
    Transform &pole = *rig.Find("Pole"), &lamp = *rig.Find("Lamp");
    lamp.GetComponent<PlayerLookFollow>()->InititalizeBehaviour(Me());
    pole.SetPosition({0, 5, 0});
    pole.SetEulerAngles({0, 90, 0});
    RunFrames(1);
    EXPECT_LT(glm::distance(lamp.Position(), Vec3(1, 5, 0)), 1e-4f);
    EXPECT_LT(AngleBetween(lamp.Forward(), right), 0.01f);
}

TEST_F(ViewTest, AStuckPlayerIsTakenToTheNearestPlace) {
    CreateObject("Rescue").AddComponent<StuckTeleportController>();
    const auto stuckAt = [&](Vec3 place) {
        PutAt(place);
        core::EventManager::StuckTeleportEvent.Raise();
        return Feet().x;
    };
    EXPECT_NEAR(stuckAt({3, 0, 0}), 3, 0.01f);  // nowhere to go
    for (const float x : {-10.0f, 20.0f, 50.0f}) {
        SceneObject& point = CreateObject("Point");
        point.GetTransform().SetPosition({x, 0, 0});
        point.AddComponent<TownSpawnPoint>().teleportInHomeTutorialOnly = x == 50;
    }
    EXPECT_NEAR(stuckAt({3, 0, 0}), -10, 0.01f);
    EXPECT_NEAR(stuckAt({40, 0, 0}), 20, 0.01f);
    auto& record = CreateObject("Record").AddComponent<core::ScriptableSaver>();
    record.playerDatabase->tutorialData = {.tutorialCompleted = false, .currentTutorialIndex = 3};
    EXPECT_NEAR(stuckAt({3, 0, 0}), 50, 0.01f);
}

TEST_F(ViewTest, DroppedThingsFlyOrAreLaidDown) {
    WriteData(
        {{"templates/hand.json", R"({ "name": "Hand", "position": [0, 1.2, 0.4],
                    "ObjectDropHandler": { "m_DropTransform": ".", "m_DropObstacleMask": ["Wall"] } })"},
         {"layers.json", R"({ "names": ["Default", "Player", "Wall"], "ignore": [] })"},
         {"templates/apple.json", R"({ "name": "Apple", "SphereCollider": { "radius": 0.05 }, "Rigidbody": {} })"}});
    PutAt({0, 0, 0});
    auto& hand = *Instantiate(*Template::Find("hand"), &Me().GetTransform()).GetComponent<ObjectDropHandler>();
    const ObjectDropSettings settings{.PositionOffset = {0, 0, 0.5f}, .DropSpeed = 3};
    const SceneObject& apple = Template::Find("apple")->Original();
    SceneObject& thrown = hand.DropObject(settings, apple);
    EXPECT_NEAR(thrown.GetTransform().Position().z, 0.9f, 0.01f);
    RunSeconds(0.3f);
    EXPECT_NEAR(thrown.GetTransform().Position().z, 1.8f, 0.1f);

    // Before a wall, and over a table that it would stick in.
    for (const auto& [height, lower] : {std::pair(2.0f, 0.0f), std::pair(0.8f, 0.5f)}) {
        SceneObject& obstacle = AddBox({0, height / 2, 1}, {2, height, 0.4f});
        obstacle.SetLayer(2);
        SceneObject& laid = hand.DropObject({.PositionOffset = {0, -lower, 0.5f}, .DropSpeed = 3}, apple);
        EXPECT_NEAR(laid.GetTransform().Position().z, 0.2f, 0.01f) << height;
        EXPECT_EQ(laid.GetComponent<Rigidbody>()->Velocity(), Vec3(0));
        World::Get().DestroyNow(&obstacle);
    }
}

TEST(WGTEventHandlerTest, TellsThoseWhoAskedForTheName) {
    WGTEventHandler events;
    float heard = 0;
    events.GetEvent("On Reload").Add([&](float value) { heard += value; });
    events.TriggerAction("On Reload", 2);
    events.TriggerAction("On Aim End", 5);
    EXPECT_EQ(heard, 2);
}

}  // namespace
}  // namespace player
