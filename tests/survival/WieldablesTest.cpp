#include "player/WGTEventHandler.h"
#include "support/TestWorld.h"
#include "survival/hands/WieldablesController.h"

using namespace engine;

namespace survival {
namespace {

TEST_F(TestWorld, HandsHoldOneThingAtATime) {
    WriteData({{"templates/lamp.json", R"({ "name": "Lamp", "Wieldable": { "m_Holstering": { "Duration": 0.4 } } })"},
               {"templates/axe.json", R"({ "name": "Axe", "WGTEventHandler": {}, "Wieldable": {} })"},
               {"templates/stone.json", R"({ "name": "Stone" })"},
               {"templates/person.json",
                R"({ "name": "Person", "Character": {}, "WieldablesController": { "m_DefaultWieldable": "lamp" } })"}});
    auto& hands = *Instantiate(*Template::Find("person")).GetComponent<WieldablesController>();
    std::string heard;
    const auto name = [](Component* thing) { return thing ? thing->Name() : "nothing"; };
    hands.onWieldableHolsterStart.Add([&](Component* thing) { heard += "away " + name(thing) + " "; });
    hands.onWieldableEquipped.Add([&](Component* thing) { heard += "up " + name(thing) + " "; });
    RunFrames(2);
    EXPECT_EQ(heard, "up Lamp ");
    heard.clear();

    Wieldable* axe = hands.SpawnWieldable(*Template::Find("axe"));
    EXPECT_FALSE(axe->Object().IsActive());
    axe->GetComponent<player::WGTEventHandler>()->GetEvent("On Equip").Add([&](float) { heard += "ready "; });
    EXPECT_TRUE(hands.TryEquipWieldable(axe, 2));
    EXPECT_FALSE(hands.TryEquipWieldable(nullptr));  // one is at it
    RunSeconds(0.16f);
    EXPECT_EQ(heard, "away Lamp ");
    EXPECT_FALSE(axe->Object().IsActive());
    RunSeconds(0.1f);
    EXPECT_EQ(heard, "away Lamp ready up Axe ");
    EXPECT_EQ(hands.ActiveWieldable(), axe);
    EXPECT_EQ(axe->Character(), hands.GetCharacter());

    EXPECT_FALSE(hands.TryEquipWieldable(&CreateObject("Stranger").AddComponent<Wieldable>()));
    EXPECT_EQ(hands.SpawnWieldable(*Template::Find("stone")), nullptr);
    EXPECT_TRUE(Complained("can't be held"));
    EXPECT_TRUE(hands.TryEquipWieldable(nullptr));
    RunSeconds(0.6f);
    EXPECT_EQ(name(hands.ActiveWieldable()), "Lamp");
}

}  // namespace
}  // namespace survival
