#include "core/input/OpenScreens.h"
#include "player/PlayerInRoom.h"
#include "player/input/PlayerUIItemWheelInput.h"
#include "survival/building/CharacterBuildController.h"
#include "survival/building/CharacterStructureDetector.h"
#include "survival/hands/InventoryMaterialsHandler.h"
#include "survival/items/InventoryInspectManager.h"

using namespace engine;

namespace player {
namespace {

std::string heard;

class Pockets : public CharacterBehaviour,
                public player::IBuildingController,
                public player::IStructureDetector,
                public player::IInventoryMaterialsHandler {
public:
    void SelectNextPlaceable(bool next) override { heard += next ? "next " : "previous "; }
    void RotateObject(float notches) override { heard += "turn" + std::to_string(static_cast<int>(notches)) + " "; }
    void PlaceObject() override { heard += "place "; }
    void EndBuilding() override { heard += "end "; }
    Component* StructureInView() const override { return nullptr; }
    void CancelStructureInView() override { heard += "cancel "; }
    void AddMaterial(Component*) override { heard += "add "; }
};

class Bow : public Component, public player::IUseHandler, public player::IAimHandler, public player::IReloadHandler {
public:
    void Use(player::UsePhase phase) override { heard += "shl"[static_cast<int>(phase)]; }
    bool IsAiming() const override { return aiming; }
    void StartAiming() override { aiming = true; }
    void EndAiming() override { aiming = false; }
    void StartReloading() override { heard += "reload "; }
    bool aiming = false;
};

class Wheel : public Component, public player::IItemWheelUI {
public:
    bool IsVisible() const override { return visible; }
    void StartInspection() override { visible = true; }
    void EndInspection() override { visible = false; }
    void UpdateSelection(Vec2 direction) override { chosen = direction; }
    bool visible = false;
    Vec2 chosen{0};
};

class HandsInputTest : public PlayerInRoom {
protected:
    HandsInputTest() {
        World::Get().DestroyNow(&Me().Object());
        SceneObject* me = nullptr;
        {
            const World::Building asleep;
            me = &Instantiate(*Template::Find("player/player"));
            me->AddComponent<Pockets>();
            Destroy(me->GetComponent<survival::CharacterBuildController>());
            Destroy(me->GetComponent<survival::CharacterStructureDetector>());
            Destroy(me->GetComponent<survival::InventoryMaterialsHandler>());
            World::Get().Sweep();
        }
        World::Get().Wake({me});
        RunFrames(2);
        heard.clear();
    }
    static Pockets& pockets() { return *Me().GetComponent<Pockets>(); }
};

TEST_F(HandsInputTest, ButtonsReachWhatIsHeld) {
    Tap(Key::Mouse0);  // nothing is
    RunFrames(1);
    EXPECT_EQ(heard, "place ");
    heard.clear();
    Bow& bow = CreateObject("Bow").AddComponent<Bow>();
    Part<player::IWieldablesController>().onWieldableEquipped.Raise(&bow);
    Input::Press(Key::Mouse1);
    Hold({Key::Mouse0}, 0.06f);
    EXPECT_TRUE(bow.aiming);
    Input::Release(Key::Mouse1);
    RunFrames(2);
    EXPECT_FALSE(bow.aiming);
    Tap(Key::R);
    EXPECT_EQ(heard, "splace hhlreload ");

    const auto playWith = [&] {
        heard.clear();
        Input::Press(Key::Mouse1);
        Hold({Key::Mouse0}, 0.06f);
        Tap(Key::R);
        Input::Release(Key::Mouse1);
        return bow.aiming || heard.find_first_of("sh") != std::string::npos ||
               heard.find("reload") != std::string::npos;
    };
    core::OpenScreens::Open(&bow);
    EXPECT_FALSE(playWith());
    core::OpenScreens::Close(&bow);
    Time::scale = 0;
    EXPECT_FALSE(playWith());
    Time::scale = 1;
    EXPECT_TRUE(playWith());
}

TEST_F(HandsInputTest, KeysReachTheBuilderAndThePockets) {
    for (const Key key : {Key::Right, Key::Left, Key::F, Key::X}) Tap(key);
    Input::TurnWheel({0, -2});
    RunFrames(1);
    EXPECT_EQ(heard, "next previous add end cancel turn-2 ");

    auto& pockets = Part<survival::InventoryInspectManager>();
    pockets.onInspectStarted.Add([](survival::InventoryInspectState) {});  // a screen that shows them
    Tap(Key::I);
    EXPECT_TRUE(pockets.IsInspecting());
    Part<PlayerPauseHandler>().StopPauseHandler = true;
    RunSeconds(0.4f);
    Tap(Key::I);
    EXPECT_TRUE(pockets.IsInspecting());
    Part<PlayerPauseHandler>().StopPauseHandler = false;
    RunFrames(1);
    Tap(Key::I);
    EXPECT_FALSE(pockets.IsInspecting());
}

TEST_F(HandsInputTest, TheWheelIsOpenWhileItsKeyIsHeld) {
    WriteData({{"assets/input/wheel.json", R"({ "InputAction": { "choose": { "source": "PointerMovement" } },
                    "InputDataHolder": { "keys": { "inputs": [{ "inputKeyType": "ItemWheel", "keycode": "B" }] } } })"},
               {"templates/wheel.json",
                R"({ "name": "Wheel", "PlayerUIItemWheelInput": { "m_CursorDeltaInput": "choose" } })"}});
    CreateObject("Keys").AddComponent<core::InputManager>();  // reads those
    SceneObject& root = Instantiate(*Template::Find("wheel"));
    auto& wheel = root.AddComponent<Wheel>();
    root.AddComponent<player::PlayerUIBehavioursManager>().AttachToPlayer(&Me());
    RunFrames(2);
    Input::Press(Key::B);
    RunFrames(1);
    EXPECT_TRUE(wheel.visible);
    Input::MovePointerBy({-3, 0});
    RunFrames(1);
    EXPECT_EQ(wheel.chosen, Vec2(-1, 0));
    Input::Release(Key::B);
    RunFrames(1);
    EXPECT_FALSE(wheel.visible);
}

}  // namespace
}  // namespace player
