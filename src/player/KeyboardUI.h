#pragma once

#include "core/input/InputManager.h"
#include "engine/data/Template.h"
#include "engine/ui/Phrase.h"
#include "player/PlayerUIBehaviour.h"
#include "ui/TutorialGuide.h"

#include <map>
#include <optional>

namespace player {

class Interactable;

/// A key, and what it does now. All of them stand in data/assets/input/prompts.json.
struct KeyPrompt {
    std::string name;                                         // for code
    engine::TextEntry action;                                 // in words
    std::optional<core::InputKeyType> input;                  // a key of the player's own choice,
    engine::Key key = engine::Key::None;                      // or always this one
    ui::HightLighterType guide = ui::HightLighterType::None;  // the tutorial may point at it

    engine::Key CurrentKey() const;
};
BOOST_DESCRIBE_STRUCT(KeyPrompt, (), (name, action, input, key, guide))

class KeyPrompts : public engine::Asset {
public:
    std::vector<KeyPrompt> prompts;  // from the top down

    BOOST_DESCRIBE_CLASS(KeyPrompts, (engine::Asset), (prompts), (), ())
};

/// One line of the key prompts. Made from the template ui/key_prompt.
class KeyboardUI_Template : public engine::Component {
public:
    KeyPrompt prompt;
    bool hasOtherWords = false;  // than those of the prompt

    /// Other words than its own may take their place, such as a price.
    void Show(const engine::Phrase& words = {}) { Show(words, prompt.CurrentKey()); }
    void Show(const engine::Phrase& words, engine::Key key);
    void Hide() { Object().SetActive(false); }

protected:
    void WhenCreated() override;

private:
    void ShowKey(engine::Key key);

    engine::Ref<engine::SceneObject> keyInfoText, keyCap, keyTypeText, mousePicture;

    BOOST_DESCRIBE_CLASS(KeyboardUI_Template, (engine::Component), (), (),
                         (keyInfoText, keyCap, keyTypeText, mousePicture))
};

/// The column of key prompts in the lower corner: says what is aimed at, which key does what with it, and the level
/// that it needs. The other lines belong to what the player carries, builds, paints or opens, which shows and hides
/// them by their names. A new key is an entry in data/assets/input/prompts.json, and:
///
///     KeyboardUI::Show("cashierBackButton");                     // it is offered now
///     if (KeyboardUI::IsPressed("cashierBackButton")) GetUp();  // in EachFrame; only while it is offered
///     KeyboardUI::Hide("cashierBackButton");
class KeyboardUI : public PlayerUIBehaviour {
public:
    static KeyboardUI* Instance() { return instance; }

    // All of these do nothing where there is no column, as in the main menu.
    static void Show(std::string_view prompt, bool on = true, const engine::Phrase& words = {});
    static void Hide(std::string_view prompt) { Show(prompt, false); }
    static bool IsPressed(std::string_view prompt);
    /// The same for a key that also works while other lines have its room.
    static bool WentDown(std::string_view prompt);
    /// The whole column, for dialogs that have no room beside them.
    static void ShowAll(bool on);

    void OnAttachment() override;
    void OnDetachment() override;

protected:
    void WhenCreated() override;

private:
    static KeyboardUI_Template* Find(std::string_view prompt);
    void Follow(Interactable* thing);
    void Refresh();

    static inline engine::Ref<KeyboardUI> instance;
    engine::Ref<KeyPrompts> prompts;
    engine::Ref<engine::Template> rowTemplate;
    std::map<std::string, engine::Ref<KeyboardUI_Template>, std::less<>> rows;

    std::vector<engine::Ref<KeyboardUI_Template>> interactButtons;  // for the first, second and third button
    engine::Ref<engine::SceneObject> description, needLevelForInteract;
    engine::Ref<engine::InputAction> interactInput;
    engine::Ref<Interactable> hovered;

    BOOST_DESCRIBE_CLASS(KeyboardUI, (PlayerUIBehaviour), (), (),
                         (prompts, rowTemplate, interactButtons, description, needLevelForInteract, interactInput))
};

}  // namespace player
