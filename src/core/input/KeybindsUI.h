#pragma once

#include "core/input/InputManager.h"
#include "engine/data/Template.h"
#include "engine/ui/Label.h"

#include <optional>

namespace engine {
class Button;
class PanelMotion;
}  // namespace engine

namespace core {

/// What a key is called on the screen.
engine::Phrase KeyPhrase(engine::Key key);
/// The icon that says it better: of the mouse's buttons and wheel, for which scroll lock stands. Null for all others.
const char* KeyIcon(engine::Key key);

/// A key that always does the same, for the list below the others.
struct KeyToRead {
    std::vector<engine::Key> keys;
    engine::Phrase action;
};
BOOST_DESCRIBE_STRUCT(KeyToRead, (), (keys, action))

/// One line of the list: an action, its key, and the way back to the usual one. Made from the template ui/keybind_row.
class KeybindUI_Template : public engine::Component {
public:
    InputKeyType inputKeyType = InputKeyType::Throw;

    engine::Ref<engine::Label> inputNameText, sharedText;          // the second: what else the chosen key does
    engine::Ref<engine::Button> selectKeycodeButton, resetButton;  // the first shows the key

    BOOST_DESCRIBE_CLASS(KeybindUI_Template, (engine::Component),
                         (inputNameText, sharedText, selectKeycodeButton, resetButton), (), ())
};

/// Lets players choose their keys. Those of some actions must differ: a new key that another one of them has makes that
/// one take the old key, or a free one. Below them stand, to be read, the actions that nothing else can take a key
/// from, and all other keys. The template ui/keybinds is the whole list, to be put into a screen.
class KeybindsUI : public engine::Component {
public:
    /// Who shows keys reads them again.
    static inline engine::Event<> OnKeybindChanged;

    /// The next key that is pressed counts for this action, unless it is Escape or a fixed one. So does the mouse's
    /// middle or side button; the other two are what one clicks with.
    void SelectKey(InputKeyType inputKeyType);
    void ResetButtonClick(InputKeyType inputKeyType);
    void RefreshUI();

protected:
    void WhenEnabled() override;
    void WhenStarted() override;
    void EachFrame() override;
    void WhenDisabled() override;

private:
    void StopWaiting();
    void AddKeysToRead();
    engine::Phrase WhatElse(const InputData& input) const;  // its key does
    void Change(InputData& inputData, engine::Key keycode);
    void ChangeGroupKeyCodes(const InputData& inputData, engine::Key oldKeycode);
    engine::Key GetUnusedKey() const;

    engine::Ref<InputDataHolder> inputDataHolder;
    std::vector<engine::Ref<engine::InputAction>> fixedActions;
    std::vector<KeyToRead> otherKeys;
    engine::Ref<engine::Template> keybindUI_TemplatePrefab, fixedKeyTemplate;
    engine::Ref<engine::Transform> contentParent;            // of the lines
    engine::Ref<engine::PanelMotion> warningMessagesParent;  // asks for a key
    engine::Ref<engine::Label> takenText;                    // there: why the pressed one won't do
    std::vector<engine::Ref<KeybindUI_Template>> templates;  // the lines
    std::optional<InputKeyType> currentSelected;             // waits for a key
    long selectedInFrame = 0;

    BOOST_DESCRIBE_CLASS(KeybindsUI, (engine::Component), (), (),
                         (inputDataHolder, fixedActions, otherKeys, keybindUI_TemplatePrefab, fixedKeyTemplate,
                          contentParent, warningMessagesParent, takenText))
};

/// Keeps a label at the key of an action, or at one that is always the same, as players call it.
class InputInfoText : public engine::Component {
public:
    void UpdateKeys();

protected:
    void WhenCreated() override;
    void WhenEnabled() override;

private:
    engine::Ref<engine::Label> textmesh;
    InputKeyType inputType = InputKeyType::Throw;
    engine::Key key = engine::Key::None;  // in place of an action's

    BOOST_DESCRIBE_CLASS(InputInfoText, (engine::Component), (UpdateKeys), (), (textmesh, inputType, key))
};

}  // namespace core
