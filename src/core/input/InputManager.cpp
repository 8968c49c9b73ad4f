#include "core/input/InputManager.h"

#include "core/input/OpenScreens.h"
#include "engine/base/log.h"
#include "engine/data/Scenes.h"
#include "engine/data/describe.h"
#include "engine/input/Input.h"
#include "engine/input/Keyboard.h"
#include "engine/storage/KeyValues.h"

namespace core {

using engine::InputAction;
using engine::Key;

REGISTER_ASSET(InputDataHolder)
REGISTER_COMPONENT(InputManager, -50)

// Keys

namespace {

/// What is held is let go with one key, whether it is a box, a car or a tool.
void TakeAlong(const InputData& input) {
    if (input.inputKeyType != InputKeyType::Throw) return;
    if (auto* drop = engine::Assets::Find<InputAction>("input/drop_item"))
        drop->Rebind(drop->MainKey(), input.selectedKeycode);
}

}  // namespace

std::string InputData::Name() const { return boost::describe::enum_to_string(inputKeyType, ""); }

void InputData::LoadKeybinds() {
    selectedKeycode = keycode;
    const std::string stored = engine::KeyValues::GetText(GetSavePath());
    if (!stored.empty() && engine::KeyFromName(stored, selectedKeycode)) return TakeAlong(*this);
    if (!stored.empty()) engine::LogWarning("The stored key '", stored, "' is unknown; the usual one is used.");
    SaveKeybind();
}

void InputData::SaveKeybind() const {
    engine::KeyValues::SetText(GetSavePath(), engine::KeyName(selectedKeycode));
    TakeAlong(*this);
}

void InputData::ChangeKeybindAndSave(Key localKeycode) {
    selectedKeycode = localKeycode;
    SaveKeybind();
}

void InputDataHolder::ResetAll() {
    for (InputData& input : inputs)
        if (input.showInKeybindsUI) input.ResetAndSave();
    engine::KeyValues::Save();
}

void InputDataHolder::LoadKeyboinds() {
    for (InputData& input : inputs) input.LoadKeybinds();
    // A chosen key was once stored by the letter that it wrote, and is now by its place on an English keyboard.
    constexpr const char* byPlace = "INPUT:byPlace";
    if (engine::KeyValues::Has(byPlace)) return;
    engine::KeyValues::SetInt(byPlace, 1);
    for (InputData& input : inputs)
        if (input.selectedKeycode != input.keycode)
            input.ChangeKeybindAndSave(engine::Keyboard::PlaceOf(input.selectedKeycode));
}

InputData* InputDataHolder::Find(InputKeyType type) {
    for (InputData& input : inputs)
        if (input.inputKeyType == type) return &input;
    return nullptr;
}

// Modes

namespace {

void Switch(std::string_view group, bool on) {
    for (InputAction* action : InputAction::InGroup(group)) action->SetEnabled(on);
}

void Switch(InputAction* action, bool on) {
    if (action) action->SetEnabled(on);
}

}  // namespace

void InputManager::Apply(PlayerActionType mode) {
    const SwitchedOff& off = InputMode::Of(mode).off;
    Switch("movement", !off.movement);
    Switch("look", !off.look);
    Switch("other", !off.other);
    Switch(pauseInput, !off.pause);
    Switch(interactInput, !off.interact);
    Switch(sitInput, !off.sit);
    GamePaused = mode == PlayerActionType::Pause;
    pauseMenu = false;
    MobileMovementStopped = MobileMovementRotateStopped = off.movement;
}

void InputManager::ResetInputs(bool endInteraction) {
    CurrentPlayerActionType = PlayerActionType::Normal;
    Apply(CurrentPlayerActionType);
    HandsMode.Raise(CurrentPlayerActionType, endInteraction);
    OnPlayerInputBlockChanged.Raise(CurrentPlayerActionType);
}

void InputManager::StopInput(PlayerActionType playerActionType, bool endInteraction) {
    oldPlayerActionType = CurrentPlayerActionType;
    ResetInputs(endInteraction);
    CurrentPlayerActionType = playerActionType;
    Apply(playerActionType);
    HandsMode.Raise(playerActionType, endInteraction);
    OnPlayerInputBlockChanged.Raise(playerActionType);
}

void InputManager::BackOldInput() {
    CurrentPlayerActionType = oldPlayerActionType;
    StopInput(CurrentPlayerActionType, true);
}

void InputManager::StopInputPauseMenu() {
    oldPlayerActionType = CurrentPlayerActionType;
    pauseMenu = true;
    GamePaused = MobileMovementStopped = MobileMovementRotateStopped = true;
    for (const char* group : {"movement", "look", "other"}) Switch(group, false);
    Switch(interactInput, false);
    OnPlayerInputBlockChanged.Raise(PlayerActionType::Pause);
}

void InputManager::ResetInputPauseMenu() { BackOldInput(); }

void InputManager::SetMode(Mode mode) {
    if (mode == GetMode()) return;
    StopInput(mode.current, true);
    if (mode.pauseMenu) StopInputPauseMenu();
    oldPlayerActionType = mode.old;
}

void InputManager::RegisterBackInputAction(std::function<void()> act) {
    engine::Referable* screen = OpenScreens::Topmost();
    engine::Input::TakeEscape(screen ? screen : this, [this, act = std::move(act)] {
        RemoveAllBackInputActions();  // first: the handler may register the next one
        act();
    });
}

void InputManager::RemoveAllBackInputActions() {
    if (OpenScreens::Any()) OpenScreens::ResetEscape();
    else engine::Input::LeaveEscape(this);
}

Key InputManager::GetInputKeycodeByType(InputKeyType inputKeyType) const {
    const InputData* input = inputDataHolder ? inputDataHolder->Find(inputKeyType) : nullptr;
    return input ? input->selectedKeycode : Key::None;
}

void InputManager::WhenCreated() {
    engine::Scenes::sceneLoaded.AddWhileEnabled(this, [this] { ResetInputs(true); });
    Singleton::WhenCreated();
    if (const auto all = engine::Assets::All<InputDataHolder>(); !inputDataHolder && !all.empty())
        inputDataHolder = all.front();
    if (inputDataHolder) inputDataHolder->LoadKeyboinds();
    for (InputAction* action : engine::Assets::All<InputAction>()) action->ClearBlocks();  // of the scene before
    Switch(enableDisableShelfSaleInput, true);
}

void InputManager::EachFrame() { OpenScreens::CloseDestroyed(); }

}  // namespace core
