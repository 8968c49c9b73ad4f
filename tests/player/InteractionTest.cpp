#include "core/GameSettings.h"
#include "core/record/ScriptableSaver.h"
#include "engine/sound/Sound.h"
#include "player/MaterialChanger.h"
#include "player/PlayerInRoom.h"
#include "ui/MessageDisplayerUI.h"

#include <gmock/gmock.h>

using namespace engine;
using core::PlayerActionType;
using testing::Each;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::UnorderedElementsAre;

namespace player {
namespace {

/// Level-bound, as a till or a workbench is.
class Machine : public Interactable {
public:
    void OnInteract(ICharacter& character) override {
        if (needLevelForInteract && !IsLevelRequired()) return;
        Interactable::OnInteract(character);
        ++uses;
    }
    int uses = 0;
    BOOST_DESCRIBE_CLASS(Machine, (Interactable), (), (), ())
};

class InteractionTest : public PlayerInRoom {
protected:
    InteractionTest() {
        hands().onHoverInfoChanged.Add(
            [this](Interactable* one) { prompts.push_back(one ? one->InteractionText() : ""); });
        hands().onInteractProgressChanged.Add([this](float share) { progress.push_back(share); });
        PutAt({0, 0, 0});
    }
    static InteractionHandler& hands() { return Part<InteractionHandler>(); }

    /// A box whose front is so far from the player's eyes, in the middle of the view.
    template <class T = Machine>
    static T& AddThing(float distance, std::string text = "Use") {
        SceneObject& box = AddBox(Eye().Position() + forward * (distance + 0.05f), {0.4f, 0.4f, 0.1f});
        T& thing = box.AddComponent<T>();
        thing.SetInteractionText(std::move(text));
        box.AddComponent<Model>();
        box.AddComponent<OutlinableFerrow>();
        return thing;
    }
    static bool IsOutlined(const Interactable& thing) { return thing.GetComponent<Model>()->OutlineWidth() > 0; }

    std::vector<std::string> prompts;
    std::vector<float> progress;
};

TEST_F(InteractionTest, ReachesForWhatIsNear) {
    for (const auto& [distance, aside, reachable] : {std::tuple(2.4f, 0.0f, true), std::tuple(2.7f, 0.0f, false),
                                                     std::tuple(2.0f, 0.3f, true), std::tuple(2.0f, 0.4f, false)}) {
        SCOPED_TRACE(distance + aside);
        Machine& thing = AddThing(distance);
        thing.GetTransform().Translate({aside, 0, 0});
        RunFrames(2);
        EXPECT_EQ(hands().Hovered() == &thing, reachable);
        EXPECT_EQ(IsOutlined(thing), reachable);
        World::Get().DestroyNow(&thing.Object());
        RunFrames(1);
        EXPECT_EQ(hands().Hovered(), nullptr);
    }
    EXPECT_THAT(prompts, ElementsAre("Use", "", "Use", ""));

    Machine& hidden = AddThing(2.2f);
    SceneObject& wall = AddBox({0, 1.5f, 1}, {2, 3, 0.1f});
    for (const char* layer : {"Wall", "Glass", "Building"}) {
        wall.SetLayer(Layers::Find(layer));
        RunFrames(2);
        EXPECT_FALSE(IsOutlined(hidden)) << layer;
    }
}

TEST_F(InteractionTest, FindsSmallThingsOnTheGround) {
    auto& thing = AddBox({0, 0.01f, 1.3f}, {0.04f, 0.02f, 0.04f}).AddComponent<Machine>();
    for (const auto& [aside, reachable] : {std::pair(0.0f, true), std::pair(0.1f, true), std::pair(0.3f, false)}) {
        const Vec3 way = Vec3(aside, 0, 1.3f) - Eye().Position();
        Part<CharacterControllerMotor>().TeleportNew({0, 0, 0}, ToEuler(LookRotation(way)), true);
        RunFrames(3);
        EXPECT_EQ(hands().Hovered() == &thing, reachable) << aside;
    }
}

TEST_F(InteractionTest, AHeldButtonShowsItsProgressAndActsOnce) {
    Machine& thing = AddThing(1);
    thing.m_HoldDuration = 1;
    RunFrames(2);
    Hold({Key::E}, 0.5f);
    RunFrames(1);
    EXPECT_EQ(thing.uses, 0);
    EXPECT_EQ(progress.back(), 0);
    progress.clear();
    Hold({Key::E}, 3);
    EXPECT_EQ(thing.uses, 1);
    EXPECT_NEAR(progress[progress.size() - 2], 0.98f, 0.01f);
    EXPECT_EQ(progress.back(), 0);
    EXPECT_TRUE(std::is_sorted(progress.begin(), progress.end() - 1));
}

TEST_F(InteractionTest, ButtonsFireOncePerPressOrWhileHeld) {
    Machine& thing = AddThing(1);
    std::string used;
    for (int i = 0; i < 3; ++i)
        thing.onInteracted[static_cast<std::size_t>(i)].Add([&used, i] { used += static_cast<char>('1' + i); });
    thing.buttons[1] = {.has = true, .key = Key::F};
    thing.buttons[2] = {.has = true, .inputType = InteractInputTypeEnum::GetKey, .delay = 0.3f, .key = Key::R};
    RunFrames(2);
    Hold({Key::F}, 1);
    Hold({Key::R}, 1);
    EXPECT_EQ(used, "23333");
    used.clear();
    Input::Press(Key::E);
    Input::Release(Key::E);  // a short click in a long frame
    RunFrames(1, 0.1f);
    Input::Press(Key::E);
    RunFrames(1);
    Tap(Key::F);  // not while the first is held
    Input::Release(Key::E);
    RunFrames(1);
    EXPECT_EQ(used, "11");
}

TEST_F(InteractionTest, WhoBuildsOpensDoorsByKeyAlone) {
    Machine& door = AddThing(1);
    door.interactType = InteractionType::Door;
    input->StopInput(PlayerActionType::Buildable, true);
    Input::ShowPointer(false);
    RunSeconds(0.5f);
    Tap(Key::Mouse0);
    EXPECT_EQ(door.uses, 0) << "that button puts furniture down";
    Tap(Key::E);
    EXPECT_EQ(door.uses, 1);
    input->StopInput(PlayerActionType::Normal, true);
    RunSeconds(0.45f);
    Tap(Key::Mouse0);
    EXPECT_EQ(door.uses, 1) << "an unhurried second click after the one that put it down";
    RunSeconds(0.6f);
    Tap(Key::Mouse0);
    EXPECT_EQ(door.uses, 2);
}

TEST_F(InteractionTest, EachModeHasItsOwnThings) {
    using enum InteractionType;
    const std::pair<PlayerActionType, std::vector<InteractionType>> modes[] = {
        {PlayerActionType::Normal, {None, Default, Door, Shelf, Trash, All}},
        {PlayerActionType::ProductCarrying, {Shelf, All}},
        {PlayerActionType::ProductBox, {Shelf, Trash, StorageShelfPoint, All}},
        {PlayerActionType::CashierPosMachine, {Default, All}},
        {PlayerActionType::Pause, {}},
    };
    Machine& thing = AddThing(1);
    for (const auto& [mode, kinds] : modes) {
        std::vector<InteractionType> hovered;
        for (const InteractionType kind : {None, Default, Door, Shelf, Trash, StorageShelfPoint, All}) {
            thing.interactType = kind;
            input->StopInput(mode, true);
            RunFrames(1);
            if (hands().Hovered()) hovered.push_back(kind);
        }
        EXPECT_EQ(hovered, kinds) << static_cast<int>(mode);
    }
}

TEST_F(InteractionTest, NobodyUsesThingsUnderAnOpenScreen) {
    Machine& thing = AddThing(1);
    auto& pause = Part<PlayerPauseHandler>();
    RunFrames(2);
    pause.RegisterLocker(&thing);
    Tap(Key::E);
    pause.UnregisterLocker(&thing);
    pause.StopPauseHandler = true;
    RunFrames(1);
    EXPECT_FALSE(IsOutlined(thing));
    Tap(Key::E);
    pause.StopPauseHandler = false;
    RunFrames(1);
    EXPECT_EQ(thing.uses, 0);
    EXPECT_TRUE(IsOutlined(thing));
}

TEST_F(InteractionTest, ThingsForHigherLevelsRefuse) {
    CreateObject("Record").AddComponent<core::ScriptableSaver>();
    core::PlayerDatabase::SetLevel(4);
    std::vector<std::string> messages;
    SceneObject& screen = CreateObject("Messages");
    ui::MessageDisplayerUI::onCenterMessage.Add(
        &screen, [&](const std::string& text, ui::MessageDisplayerColorType) { messages.push_back(text); });
    Machine& thing = AddThing(1);
    thing.needLevelForInteract = true;
    thing.unlockLevel = 5;
    RunFrames(2);
    prompts.clear();
    Tap(Key::E);
    EXPECT_EQ(thing.uses, 0);
    EXPECT_THAT(messages, ElementsAre(Texts::Get("General2", "Level insufficient")));
    EXPECT_THAT(Sound::Started(), testing::Contains("ui/warning"));
    RunFrames(5);
    EXPECT_THAT(prompts, ElementsAre("", "Use"));  // dropped, and taken up again
    core::PlayerDatabase::SetLevel(5);
    Tap(Key::E);
    EXPECT_EQ(thing.uses, 1);
}

TEST_F(InteractionTest, DroppingTheHoverLeavesTheSwitchAlone) {
    Machine& thing = AddThing(1);
    RunFrames(2);
    thing.DisableActiveInteractable();
    thing.SetInteractionEnabled(false);  // by somebody else meanwhile
    RunFrames(6);
    EXPECT_FALSE(thing.InteractionEnabled());
    thing.SetInteractionEnabled(true);
    RunFrames(1);
    thing.DisableActiveInteractable();
    thing.Object().SetActive(false);
    RunFrames(1);
    thing.Object().SetActive(true);
    RunFrames(4);
    EXPECT_TRUE(thing.InteractionEnabled());
}

TEST_F(InteractionTest, TouchesWorkLikeKeys) {
    Ref<core::GameSettings> settings = Assets::All<core::GameSettings>().front();
    settings->isMobile = true;
    Machine& thing = AddThing(1);
    thing.m_HoldDuration = 1;  // means nothing to a finger
    RunFrames(2);
    ui::MobileInputListener::OnButtonPress.Raise(ui::MobileInputTypes::CarryThrow);
    RunFrames(1);
    ui::MobileInputListener::OnButtonPress.Raise(ui::MobileInputTypes::InteractButtonFirst);
    RunFrames(5);
    ui::MobileInputListener::OnButtonRelease.Raise(ui::MobileInputTypes::InteractButtonFirst);
    settings->isMobile = false;
    EXPECT_EQ(thing.uses, 1);
}

class MaterialChangerTest : public TestWorld {};

TEST_F(MaterialChangerTest, LendsAnotherLookAndGivesTheOwnOneBack) {
    WriteData({{"shapes/cube.json", R"({ "parts": [{ "box": [1, 1, 1], "slot": "paint" }] })"},
               {"assets/looks.json", R"({ "Material": { "paint": { "glow": 0.1 }, "ghost": { "glow": 1 } },
                                          "MaterialChangerInfo": { "warm": { "values": { "glow": 0.5 } } } })"},
               {"templates/thing.json",
                R"({ "name": "Thing", "Model": { "shape": "cube" }, "MaterialChanger": { "m_Info": "warm" } })"}});
    const SceneObject* things[] = {&Instantiate(*Template::Find("thing")), &Instantiate(*Template::Find("thing"))};
    const auto look = [&](int i) { return &things[i]->GetComponent<Model>()->GetMaterial(0); };
    const auto change = [&](int i) { return things[i]->GetComponent<MaterialChanger>(); };
    Material& paint = Material::Get("paint");
    change(0)->SetMaterialWithEffects();
    change(1)->SetMaterialWithEffects();
    EXPECT_EQ(look(0)->Glow(), 0.5f);
    EXPECT_EQ(look(0), look(1));
    change(1)->SetOverrideMaterial(&Material::Get("ghost"));
    EXPECT_EQ(look(1)->Glow(), 1);
    for (const int i : {0, 1}) {
        change(i)->SetDefaultMaterial();
        EXPECT_EQ(look(i), &paint);
    }
}

}  // namespace
}  // namespace player
