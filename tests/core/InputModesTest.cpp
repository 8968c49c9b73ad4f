#include "core/input/InputManager.h"
#include "engine/storage/KeyValues.h"
#include "support/TestWorld.h"

#include <gmock/gmock.h>

using engine::InputAction;
using engine::Key;
using testing::ElementsAre;

namespace core {
namespace {

class InputModesTest : public TestWorld {
protected:
    InputModesTest() {
        WriteData({{"scenes/game.json", R"({ "objects": [{ "name": "Input", "InputManager": {
                        "inputDataHolder": "keys", "interactInput": "interact", "pauseInput": "pause", "sitInput": "sit" } }] })"},
                   {"assets/keys.json", R"({ "InputDataHolder": { "keys": { "inputs": [
                        { "inputKeyType": "Throw", "keycode": "G" }, { "inputKeyType": "PaintButton", "keycode": "P" }] } } })"},
                   {"assets/actions.json", R"({ "InputAction": {
                        "move": { "group": "movement", "keys": ["W"] }, "look": { "group": "look", "keys": ["L"] },
                        "other": { "group": "other", "keys": ["O"] }, "pause": { "keys": ["P"] },
                        "interact": { "keys": ["E"] }, "sit": { "keys": ["Z"] } } })"}});
    }
    /// The first letters of what works: movement, look, other, pause, interact, sit.
    static std::string Working() {
        std::string on;
        for (const char* name : {"move", "look", "other", "pause", "interact", "sit"})
            on += engine::Assets::Find<InputAction>(name)->IsEnabled() ? name[0] : '-';
        return on;
    }
};

TEST_F(InputModesTest, EachLeavesItsOwnActionsOn) {
    using enum PlayerActionType;
    engine::Scenes::Load("game");
    InputManager& input = *InputManager::Instance();
    const std::pair<PlayerActionType, const char*> modes[] = {{Buildable, "ml--is"},
                                                              {ManageCashRegister, "-l--is"},
                                                              {ProductCarrying, "ml-pis"},
                                                              {Carryable, "ml-pis"},
                                                              {Pause, "------"},
                                                              {CarryPaintRoller, "mlopis"},
                                                              {PlaceableAndCarryable, "ml-pis"},
                                                              {OfficePaintStore, "mlopis"},
                                                              {ProductBox, "ml-pis"},
                                                              {CarCarrying, "ml-pis"},
                                                              {CashierPosMachine, "mlopis"},
                                                              {HuntHouseToyCarCarry, "ml-pis"}};
    for (const auto& [mode, working] : modes) {
        input.StopInput(mode, true);
        EXPECT_EQ(Working(), working) << static_cast<int>(mode);
        EXPECT_EQ(input.GamePaused, mode == Pause);
    }
    input.StopInputPauseMenu();
    EXPECT_EQ(Working(), "---p-s");
    EXPECT_EQ(input.CurrentPlayerActionType, HuntHouseToyCarCarry);
    input.ResetInputPauseMenu();
    EXPECT_EQ(Working(), "ml-pis");

    std::vector<PlayerActionType> told;
    InputManager::OnPlayerInputBlockChanged.Add(&input, [&](PlayerActionType mode) { told.push_back(mode); });
    input.StopInput(Carryable, true);
    input.StopInput(ProductBox, true);
    input.BackOldInput();
    EXPECT_THAT(told, ElementsAre(Normal, Carryable, Normal, ProductBox, Normal, Carryable));
    engine::Assets::Find<InputAction>("move")->Block();
    engine::Scenes::Load("game");  // brings everything back
    EXPECT_EQ(Working(), "mlopis");
}

TEST_F(InputModesTest, KeysAreThePlayersOwn) {
    engine::KeyValues::SetText("INPUT:PaintButton", "Mouse1");
    engine::KeyValues::SetText("INPUT:Throw", "no key");
    engine::Scenes::Load("game");
    const InputManager& input = *InputManager::Instance();
    EXPECT_EQ(input.GetInputKeycodeByType(InputKeyType::PaintButton), Key::Mouse1);
    EXPECT_EQ(input.GetInputKeycodeByType(InputKeyType::Throw), Key::G);
    EXPECT_EQ(input.GetInputKeycodeByType(InputKeyType::FurnitureSellButton), Key::None);
    EXPECT_TRUE(Complained("no key"));
    EXPECT_EQ(engine::KeyValues::GetText("INPUT:Throw"), "G");
}

}  // namespace
}  // namespace core
