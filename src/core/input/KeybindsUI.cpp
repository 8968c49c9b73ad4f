#include "core/input/KeybindsUI.h"

#include "core/input/OpenScreens.h"
#include "engine/data/describe.h"
#include "engine/input/Input.h"
#include "engine/input/InputAction.h"
#include "engine/sound/Sound.h"
#include "engine/storage/KeyValues.h"
#include "engine/time/Time.h"
#include "engine/ui/Button.h"
#include "engine/ui/PanelMotion.h"

namespace core {

using engine::Input;
using engine::Key;

REGISTER_COMPONENT(KeybindUI_Template)
REGISTER_COMPONENT(KeybindsUI)
REGISTER_COMPONENT(InputInfoText)

engine::Phrase KeyPhrase(Key key) {
    const auto left = [](const char* name) { return engine::Phrase::Entry("KeybindsTable/leftKey", {{"key", name}}); };
    const auto right = [](const char* name) {
        return engine::Phrase::Entry("KeybindsTable/rightKey", {{"key", name}});
    };
    switch (key) {
        case Key::Space:
            return engine::Phrase::Entry("KeybindsTable/spaceBar");
        case Key::Escape:
            return "Esc";
        case Key::Left:
            return "\u2190";
        case Key::Right:
            return "\u2192";
        case Key::Up:
            return "\u2191";
        case Key::Down:
            return "\u2193";
        case Key::LeftShift:
            return left("Shift");
        case Key::RightShift:
            return right("Shift");
        case Key::LeftControl:
            return left("Ctrl");
        case Key::RightControl:
            return right("Ctrl");
        case Key::LeftAlt:
            return left("Alt");
        case Key::RightAlt:
            return right("Alt");
        case Key::Mouse0:
            return engine::Phrase::Entry("KeybindsTable/leftButton");
        case Key::Mouse1:
            return engine::Phrase::Entry("KeybindsTable/rightButton");
        case Key::Mouse3:
        case Key::Mouse4:
            return engine::Phrase::Entry("KeybindsTable/sideButton", {{"number", key == Key::Mouse3 ? "1" : "2"}});
        default:
            return KeyLabel(key);
    }
}

const char* KeyIcon(Key key) {
    switch (key) {
        case Key::Mouse0:
            return "mouseL";
        case Key::Mouse1:
            return "mouseR";
        case Key::Mouse2:
        case Key::ScrollLock:
            return "wheel";
        default:
            return nullptr;
    }
}

void KeybindsUI::WhenEnabled() {
    OnKeybindChanged.Add(this, &KeybindsUI::RefreshUI);
    RefreshUI();
}

void KeybindsUI::WhenStarted() {
    inputDataHolder->LoadKeyboinds();  // the main menu has no game that did it
    for (const InputData& input : inputDataHolder->inputs) {
        if (!input.showInKeybindsUI) continue;
        auto& line = engine::Instantiate(*keybindUI_TemplatePrefab, contentParent).Need<KeybindUI_Template>();
        const InputKeyType type = line.inputKeyType = input.inputKeyType;
        line.inputNameText->SetEntry("KeybindsTable/" + input.Name());
        line.selectKeycodeButton->onClick.Add(this, [this, type] { SelectKey(type); });
        line.resetButton->onClick.Add(this, [this, type] { ResetButtonClick(type); });
        templates.push_back(&line);
    }
    AddKeysToRead();
    RefreshUI();
}

/// One key by its name; several, with which one walks, by what is printed on them.
static engine::Phrase NameOf(const engine::InputAction& action) {
    const std::string printed = action.KeyText();
    return printed == KeyLabel(action.MainKey()) ? KeyPhrase(action.MainKey()) : engine::Phrase(printed);
}

void KeybindsUI::AddKeysToRead() {
    const auto add = [&](const engine::Phrase& action, const engine::Phrase& keys) {
        engine::SceneObject& line = engine::Instantiate(*fixedKeyTemplate, contentParent);
        line.GetTransform().FindDeep("Action")->Need<engine::Label>().SetText(action);
        line.GetTransform().FindDeep("Name")->Need<engine::Label>().SetText(keys);
    };
    for (const auto& action : fixedActions)
        add(engine::Phrase::Entry("KeybindsTable/" + action->Name()), NameOf(*action));
    for (const KeyToRead& other : otherKeys) {
        engine::Phrase keys;
        for (const Key key : other.keys)
            keys = keys.IsEmpty() ? KeyPhrase(key)
                                  : engine::Phrase("{some}/{more}", {{"some", keys}, {"more", KeyPhrase(key)}});
        add(other.action, keys);
    }
}

engine::Phrase KeybindsUI::WhatElse(const InputData& input) const {
    if (input.selectedKeycode == input.keycode) return {};  // the usual keys get on with each other
    engine::Phrase all;
    const auto add = [&](const engine::Phrase& action) {
        const engine::Phrase comma = engine::Phrase::Entry("General/comma");
        all = all.IsEmpty()
                  ? action
                  : engine::Phrase("{some}{comma}{more}", {{"some", all}, {"comma", comma}, {"more", action}});
    };
    for (const InputData& other : inputDataHolder->inputs)
        if (other.showInKeybindsUI && other.inputKeyType != input.inputKeyType &&
            other.selectedKeycode == input.selectedKeycode)
            add(engine::Phrase::Entry("KeybindsTable/" + other.Name()));
    for (const KeyToRead& other : otherKeys)
        if (std::find(other.keys.begin(), other.keys.end(), input.selectedKeycode) != other.keys.end())
            add(other.action);
    return all.IsEmpty() ? all : engine::Phrase::Entry("KeybindsTable/shared", {{"actions", all}});
}

void KeybindsUI::WhenDisabled() {
    OnKeybindChanged.RemoveAll(this);
    StopWaiting();
    if (warningMessagesParent) warningMessagesParent->Object().SetActive(false);  // or it comes back with the screen
}

void KeybindsUI::RefreshUI() {
    for (const auto& line : templates) {
        const InputData& input = *inputDataHolder->Find(line->inputKeyType);
        const Key key = input.selectedKeycode;
        const char* icon = KeyIcon(key);
        line->selectKeycodeButton->SetIcon(icon ? icon : "");
        line->selectKeycodeButton->SetText(icon ? engine::Phrase() : KeyPhrase(key));
        const engine::Phrase shared = WhatElse(input);
        line->sharedText->SetText(shared);
        line->sharedText->Object().SetActive(!shared.IsEmpty());
    }
}

void KeybindsUI::SelectKey(InputKeyType inputKeyType) {
    if (currentSelected) return;  // the key that is being chosen pressed the button
    currentSelected = inputKeyType;
    selectedInFrame = engine::Time::frame;
    takenText->Object().SetActive(false);
    warningMessagesParent->Open();
    OpenScreens::Open(warningMessagesParent, {.back = [this] { StopWaiting(); }});
}

void KeybindsUI::StopWaiting() {
    currentSelected.reset();
    if (!warningMessagesParent) return;
    warningMessagesParent->Close();
    OpenScreens::Close(warningMessagesParent);
}

void KeybindsUI::EachFrame() {
    if (!currentSelected || selectedInFrame == engine::Time::frame) return;
    std::vector<Key> pressed = Input::NewlyDown();
    std::erase_if(pressed, [](Key key) { return key == Key::Mouse0 || key == Key::Mouse1; });
    if (pressed.empty()) return;
    const Key key = pressed.front();
    for (const auto& action : fixedActions)
        if (action->IsKnownBy(key)) {
            takenText->SetText(engine::Phrase::Entry(
                "KeybindsTable/taken",
                {{"key", KeyPhrase(key)}, {"action", engine::Phrase::Entry("KeybindsTable/" + action->Name())}}));
            takenText->Object().SetActive(true);
            engine::Sound::Play("ui/warning");
            return;
        }
    InputData& chosen = *inputDataHolder->Find(*currentSelected);
    StopWaiting();
    Change(chosen, key);
    OnKeybindChanged.Raise();
}

void KeybindsUI::ResetButtonClick(InputKeyType inputKeyType) {
    InputData& input = *inputDataHolder->Find(inputKeyType);
    Change(input, input.keycode);
    OnKeybindChanged.Raise();
}

void KeybindsUI::Change(InputData& inputData, Key keycode) {
    const Key old = inputData.selectedKeycode;
    inputData.ChangeKeybindAndSave(keycode);
    ChangeGroupKeyCodes(inputData, old);
    engine::KeyValues::Save();
}

/// The first action that must differ from the changed one, but doesn't any more, gets its old key. Where that one
/// wouldn't do either, it gets a free one.
void KeybindsUI::ChangeGroupKeyCodes(const InputData& inputData, Key oldKeycode) {
    const auto contains = [](const std::vector<InputKeyType>& list, InputKeyType type) {
        return std::find(list.begin(), list.end(), type) != list.end();
    };
    auto& inputs = inputDataHolder->inputs;
    const auto other = std::find_if(inputs.begin(), inputs.end(), [&](const InputData& one) {
        return one.showInKeybindsUI && one.selectedKeycode == inputData.selectedKeycode &&
               contains(one.cantBeSameKeyList, inputData.inputKeyType);
    });
    if (other == inputs.end()) return;
    const bool isTaken = std::any_of(inputs.begin(), inputs.end(), [&](const InputData& one) {
        return one.showInKeybindsUI && one.selectedKeycode == oldKeycode &&
               contains(other->cantBeSameKeyList, one.inputKeyType);
    });
    other->ChangeKeybindAndSave(isTaken ? GetUnusedKey() : oldKeycode);
}

Key KeybindsUI::GetUnusedKey() const {
    for (const Key key : {Key::T, Key::R, Key::Y, Key::U, Key::F, Key::G, Key::H, Key::J, Key::O, Key::K, Key::P}) {
        const auto has = [&](const InputData& one) { return one.showInKeybindsUI && one.selectedKeycode == key; };
        if (std::none_of(inputDataHolder->inputs.begin(), inputDataHolder->inputs.end(), has)) return key;
    }
    return Key::None;
}

void InputInfoText::WhenCreated() { KeybindsUI::OnKeybindChanged.AddWhileEnabled(this, &InputInfoText::UpdateKeys); }

void InputInfoText::WhenEnabled() { UpdateKeys(); }

void InputInfoText::UpdateKeys() {
    const InputManager* input = InputManager::Instance();
    if (!textmesh || (!input && key == Key::None)) return;
    textmesh->SetText(KeyPhrase(key == Key::None ? input->GetInputKeycodeByType(inputType) : key));
}

}  // namespace core
