#pragma once

#include "core/Singletons.h"
#include "core/input/modes.h"
#include "engine/data/Asset.h"
#include "engine/input/InputAction.h"

#include <functional>

namespace core {

/// What the player can do by a key of their own choice.
enum class InputKeyType {
    Throw,
    StartPlaceModeAndCarryButton,
    CarryOpenCloseObject,
    PlaceableModePlace,
    ShelfAddItemButton,
    ShelfRemoveItemButton,
    FurnitureSellButton,
    OpenPaintStoreButton,
    PaintButton,
    OpenSuprizeBox,
    SendToCollectionButton,
    Backpack,
    ItemWheel
};
BOOST_DESCRIBE_ENUM(InputKeyType, Throw, StartPlaceModeAndCarryButton, CarryOpenCloseObject, PlaceableModePlace,
                    ShelfAddItemButton, ShelfRemoveItemButton, FurnitureSellButton, OpenPaintStoreButton, PaintButton,
                    OpenSuprizeBox, SendToCollectionButton, Backpack, ItemWheel)

struct InputData {
    bool showInKeybindsUI = true;
    InputKeyType inputKeyType = InputKeyType::Throw;
    engine::Key keycode = engine::Key::None;          // unless the player chose another
    std::vector<InputKeyType> cantBeSameKeyList;      // their keys must differ from this one's
    engine::Key selectedKeycode = engine::Key::None;  // the one that counts

    std::string Name() const;  // of the action
    std::string GetSavePath() const { return "INPUT:" + Name(); }
    void LoadKeybinds();
    void SaveKeybind() const;
    void ResetAndSave() { ChangeKeybindAndSave(keycode); }
    void ChangeKeybindAndSave(engine::Key localKeycode);
};
BOOST_DESCRIBE_STRUCT(InputData, (), (showInKeybindsUI, inputKeyType, keycode, cantBeSameKeyList))

/// All keys that players may change, in the order of their screen. One asset: input/keys.
class InputDataHolder : public engine::Asset {
public:
    std::vector<InputData> inputs;

    void LoadKeyboinds();
    void ResetAll();  // those that players may change
    InputData* Find(InputKeyType type);

    BOOST_DESCRIBE_CLASS(InputDataHolder, (engine::Asset), (inputs), (), ())
};

/// Holds the input mode. Whatever takes the player's hands enters a mode with StopInput and leaves it with BackOldInput
/// or ResetInputs; screens do it by way of OpenScreens.h. Which actions a mode leaves on stands in modes.cpp; single
/// actions can be blocked besides, and one that is switched off or blocked stays off until neither holds.
class InputManager : public pinnacrest::Singleton<InputManager> {
public:
    static inline engine::Event<PlayerActionType> OnPlayerInputBlockChanged;
    /// For the player's hands, just before the other one: the new mode, and whether what they are doing ends.
    static inline engine::Event<PlayerActionType, bool> HandsMode;
    PlayerActionType CurrentPlayerActionType = PlayerActionType::Normal;
    bool GamePaused = false;  // carrying, building and painting skip their work
    bool MobileMovementStopped = false, MobileMovementRotateStopped = false;

    /// Enters a mode. Listeners and the interaction handler first see Normal, then the mode.
    void StopInput(PlayerActionType playerActionType, bool endInteraction);
    /// Back to Normal, with everything on.
    void ResetInputs(bool endInteraction);
    /// Back to the mode before this one. One step is remembered.
    void BackOldInput();
    /// For the pause menu, which leaves the current mode as it is.
    void StopInputPauseMenu();
    void ResetInputPauseMenu();

    /// All there is to know of the mode, to come back to it.
    struct Mode {
        PlayerActionType current, old;
        bool pauseMenu;
        bool operator==(const Mode&) const = default;
    };
    Mode GetMode() const { return {CurrentPlayerActionType, oldPlayerActionType, pauseMenu}; }
    void SetMode(Mode mode);

    /// For one press of Escape, in place of what the topmost open screen, or with none the game, does at it. After
    /// that, or once it is removed, the screen's own way back holds again.
    void RegisterBackInputAction(std::function<void()> act);
    void RemoveAllBackInputActions();

    InputDataHolder& GetInputDataHolder() const { return *inputDataHolder; }
    engine::Key GetInputKeycodeByType(InputKeyType inputKeyType) const;

protected:
    void WhenCreated() override;
    void EachFrame() override;

private:
    void Apply(PlayerActionType mode);

    engine::Ref<InputDataHolder> inputDataHolder;  // none given: the one that there is
    engine::Ref<engine::InputAction> interactInput, pauseInput, sitInput, enableDisableShelfSaleInput;
    PlayerActionType oldPlayerActionType = PlayerActionType::Normal;
    bool pauseMenu = false;  // is open over the current mode

    BOOST_DESCRIBE_CLASS(InputManager, (engine::Component), (BackOldInput, StopInput, ResetInputs), (),
                         (inputDataHolder, interactInput, pauseInput, sitInput, enableDisableShelfSaleInput))
};

}  // namespace core
