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

/// One line of the list: an action, its key, and the way back to the usual one. Made from the template ui/keybind_row.
class KeybindUI_Template : public engine::Component {
public:
    InputKeyType inputKeyType = InputKeyType::Throw;

    engine::Ref<engine::Label> inputNameText;
    engine::Ref<engine::Button> selectKeycodeButton, resetButton;  // the first shows the key

    BOOST_DESCRIBE_CLASS(KeybindUI_Template, (engine::Component), (inputNameText, selectKeycodeButton, resetButton), (),
                         ())
};

/// Lets players choose their keys. Those of some actions must differ: a new key that another one of them has makes that
/// one take the old key, or a free one. The template ui/keybinds is the whole list, to be put into a screen.
class KeybindsUI : public engine::Component {
public:
    /// Who shows keys reads them again.
    static inline engine::Event<> OnKeybindChanged;

    /// The next key that is pressed counts for this action, unless it is Escape or one of the two main mouse buttons.
    void SelectKey(InputKeyType inputKeyType);
    void ResetButtonClick(InputKeyType inputKeyType);
    /// Of all actions on the list; the player has reset the settings.
    void ResetAllInputs();
    void RefreshUI();

protected:
    void WhenEnabled() override;
    void WhenStarted() override;
    void EachFrame() override;
    void WhenDisabled() override;

private:
    void StopWaiting();
    void Change(InputData& inputData, engine::Key keycode);
    void ChangeGroupKeyCodes(const InputData& inputData, engine::Key oldKeycode);
    engine::Key GetUnusedKey() const;

    engine::Ref<InputDataHolder> inputDataHolder;
    engine::Ref<engine::Template> keybindUI_TemplatePrefab;
    engine::Ref<engine::Transform> contentParent;            // of the lines
    engine::Ref<engine::PanelMotion> warningMessagesParent;  // asks for a key
    std::vector<engine::Ref<KeybindUI_Template>> templates;  // the lines
    std::optional<InputKeyType> currentSelected;             // waits for a key
    long selectedInFrame = 0;

    BOOST_DESCRIBE_CLASS(KeybindsUI, (engine::Component), (ResetAllInputs), (),
                         (inputDataHolder, keybindUI_TemplatePrefab, contentParent, warningMessagesParent))
};

/// Keeps a label at the key of an action, as players call it.
class InputInfoText : public engine::Component {
public:
    void UpdateKeys();

protected:
    void WhenEnabled() override;
    void WhenDisabled() override;

private:
    engine::Ref<engine::Label> textmesh;
    InputKeyType inputType = InputKeyType::Throw;

    BOOST_DESCRIBE_CLASS(InputInfoText, (engine::Component), (UpdateKeys), (), (textmesh, inputType))
};

}  // namespace core
