#include "engine/graphics/Light.h"
#include "player/PlayerInRoom.h"
#include "player/characterModules.h"
#include "world/day/DayNightDoor.h"
#include "world/day/WorldManager.h"
#include "world/home/CharacterSleepHandler.h"

using namespace engine;

namespace world {
namespace {

using PlacesTest = player::PlayerInRoom;

TEST_F(PlacesTest, DoorsAndLightsCanFollowTheOpeningHours) {
    WriteData({{"texts/en/General.json", R"({ "Door": "Door" })"},
               {"templates/pavilion.json", R"({ "name": "Pavilion", "children": [
                    { "name": "Leaf", "position": [40, 0, 0], "DayNightDoor": { "leaves": [ { "m_Model": "." } ] } },
                    { "name": "Lamps", "DayNightLight": {}, "children": [ { "name": "Lamp", "active": false, "MovingLight": {} } ] } ] })"}});
    const SceneObject& pavilion = Instantiate(*Template::Find("pavilion"));
    auto& door = *pavilion.GetComponentInChildren<DayNightDoor>();
    const auto& lamp = pavilion.GetComponentInChildren<MovingLight>(true)->Object();
    const auto use = [&] {
        RunSeconds(1);
        door.OnInteract(Me());
        RunSeconds(2);
    };
    use();
    EXPECT_TRUE(door.IsOpen());
    PutAt({15, 0, 0});  // too near for a door that shuts by itself
    WorldManager::ShopIsClosing.Raise();
    EXPECT_TRUE(door.IsOpen());
    EXPECT_TRUE(lamp.IsActive());
    PutAt({0, 0, 0});
    WorldManager::ShopIsClosing.Raise();
    EXPECT_FALSE(door.IsOpen());
    use();
    EXPECT_FALSE(door.IsOpen());
    WorldManager::ShopOpens.Raise();
    EXPECT_FALSE(lamp.IsActive());
    use();
    EXPECT_TRUE(door.IsOpen());
}

TEST_F(PlacesTest, AFireWarmsWhoIsNear) {
    WriteData({{"templates/fire.json", R"({ "name": "Fire", "SphereCollider": { "trigger": true, "radius": 4 },
                                            "TemperatureEffector": { "TemperatureStrength": 0.1 } })"}});
    auto& body = *Me().GetModule<player::ITemperatureManager>();
    const auto gain = [&](float distance) {
        PutAt({distance, 0, 0});
        body.SetTemperature(0.2f);
        RunSeconds(2);
        return body.Temperature() - 0.2f;
    };
    Instantiate(*Template::Find("fire"));
    EXPECT_NEAR(gain(2), 0.1f, 0.01f);
    EXPECT_NEAR(gain(1), 0.15f, 0.01f);
    EXPECT_EQ(gain(6), 0);
}

TEST_F(PlacesTest, NobodySleepsBesideAnEnemy) {
    WriteData({{"texts/en/General1.json", R"({ "SleepingBag": "Sleep" })"},
               {"texts/en/General4.json", R"({ "SleepBedDescription": "Good night" })"},
               {"templates/camp.json", R"({ "name": "Camp", "children": [
                    { "name": "Bed", "SleepingBag": {} },
                    { "name": "Scout", "Character": {}, "HealthManager": {}, "BoxCollider": {}, "Hitbox": {},
                      "CharacterSleepHandler": { "m_CheckForEnemies": true, "m_CheckForEnemiesRadius": 5 } },
                    { "name": "Wolf", "position": [3, 0, 0], "Character": {}, "HealthManager": {}, "BoxCollider": {}, "Hitbox": {} } ] })"}});
    const SceneObject& camp = Instantiate(*Template::Find("camp"));
    RunFrames(1);
    auto& scout = *camp.GetComponentInChildren<CharacterSleepHandler>();
    auto& bed = *camp.GetComponentInChildren<SleepingBag>();
    scout.Sleep(bed);
    RunSeconds(4);
    EXPECT_FALSE(scout.SleepActive());
    camp.GetTransform().Children().back()->SetPosition({30, 0, 0});
    scout.Sleep(bed);
    RunSeconds(4);
    EXPECT_TRUE(scout.SleepActive());
}

}  // namespace
}  // namespace world
