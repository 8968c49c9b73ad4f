#pragma once

#include "engine/input/InputAction.h"
#include "player/Interactable.h"
#include "ui/PlayerUIBehaviour.h"

namespace ui {

/// One line of the key prompts: what a key does now. Made from the template ui/key_prompt.
class KeyboardUI_Template : public engine::Component {
public:
    void Show(const std::string& action, engine::Key key);
    void Hide() { Object().SetActive(false); }

private:
    engine::Ref<engine::SceneObject> keyInfoText, keyCap, keyTypeText, mousePicture;

    BOOST_DESCRIBE_CLASS(KeyboardUI_Template, (engine::Component), (), (),
                         (keyInfoText, keyCap, keyTypeText, mousePicture))
};

/// The column of key prompts in the lower corner: says which key does what with the thing that is aimed at, and the
/// level that it needs.
class KeyboardUI : public PlayerUIBehaviour {
public:
    void OnAttachment() override;
    void OnDetachment() override;

private:
    void Follow(player::Interactable* thing);
    void Refresh();

    std::vector<engine::Ref<KeyboardUI_Template>> interactButtons;  // for the first, second and third button
    engine::Ref<engine::SceneObject> needLevelForInteract;
    engine::Ref<engine::InputAction> interactInput;
    engine::Ref<player::Interactable> hovered;

    BOOST_DESCRIBE_CLASS(KeyboardUI, (PlayerUIBehaviour), (), (),
                         (interactButtons, needLevelForInteract, interactInput))
};

}  // namespace ui
