#include "engine/data/describe.h"
#include "player/ContainerUI.h"
#include "support/TestWorld.h"
#include "survival/hands/WGTWieldableEventsListener.h"

namespace survival {
namespace {

struct Torch : engine::Component, player::IWieldable {
    engine::Ref<player::Character> holder;
    player::Character* Character() const override { return holder; }
    float EquipDuration() const override { return 0; }
    float HolsterDuration() const override { return 0; }
    void Equip(player::Character& by) {
        holder = &by;
        onEquippingStarted.Raise();
    }
};

struct Flicker : WGTWieldableEventsListener<Flicker> {
    int holders = 0;
    float speed = 0;
    void OnInitialized(player::ICharacter&) override { ++holders; }
    void OnWieldableHolstered(float holsterSpeed) override { speed = holsterSpeed; }
};

struct Pocket : engine::Component {
    bool chosen = false;
    void Select() { chosen = true; }
    void Deselect() { chosen = false; }
    BOOST_DESCRIBE_CLASS(Pocket, (engine::Component), (), (), ())
};
REGISTER_COMPONENT(Pocket)

struct Bag : player::ContainerUI<Pocket> {
    BOOST_DESCRIBE_CLASS(Bag, (player::ContainerUI<Pocket>), (), (), ())
};
REGISTER_COMPONENT(Bag)

using GenericBasesTest = TestWorld;

TEST_F(GenericBasesTest, WhatFollowsAThingInTheHandsLearnsOfEachNewHolder) {
    engine::SceneObject& hand = engine::CreateObject("Hand");
    Torch& torch = hand.AddComponent<Torch>();
    Flicker& flicker = engine::CreateObject("Flame", &hand.GetTransform()).AddComponent<Flicker>();
    auto& anna = engine::CreateObject("Anna").AddComponent<player::Character>();
    auto& berk = engine::CreateObject("Berk").AddComponent<player::Character>();
    EXPECT_EQ(Flicker::Instance(), nullptr);
    for (player::Character* holder : {&anna, &anna, &berk}) torch.Equip(*holder);
    EXPECT_EQ(flicker.holders, 2);
    EXPECT_EQ(flicker.Character(), &berk);
    EXPECT_EQ(Flicker::Instance(), &flicker);
    torch.onHolsteringStarted.Raise(2);
    EXPECT_EQ(flicker.speed, 2);
    engine::World::Get().DestroyNow(&hand);
    EXPECT_EQ(Flicker::Instance(), nullptr);
}

TEST_F(GenericBasesTest, SlotsComeFromTheirTemplateAndOneIsChosen) {
    WriteData({{"templates/pocket.json", R"({ "Pocket": {} })"}, {"scenes/room.json", R"({ "objects": [
                   { "name": "Bag", "Bag": { "m_SlotTemplate": "pocket", "m_SlotsParent": "Pockets", "m_DefaultSlotCount": 2 },
                     "children": [ { "name": "Pockets", "children": [ { "name": "Title" } ] } ] },
                   { "name": "Empty", "Bag": {} } ] })"}});
    engine::Scenes::Load("room");
    auto& bag = *engine::World::Get().Find("Bag")->GetComponent<Bag>();
    EXPECT_TRUE(bag.GenerateSlots());
    EXPECT_TRUE(bag.GenerateSlots(4));
    EXPECT_EQ(bag.SlotInterfaces().size(), 4u);
    EXPECT_EQ(engine::World::Get().Find("Bag/Pockets")->GetTransform().ChildCount(), 5);
    bag.Select(1);
    bag.Select(3);
    for (int i = 0; i < 4; ++i) EXPECT_EQ(bag.SlotInterfaces()[static_cast<std::size_t>(i)]->chosen, i == 3);

    engine::ShowLogOnTerminal(false);
    EXPECT_FALSE(engine::World::Get().Find("Empty")->GetComponent<Bag>()->GenerateSlots());
    EXPECT_TRUE(Complained("No slot template"));
}

}  // namespace
}  // namespace survival
