#pragma once

#include "core/input/InputManager.h"
#include "engine/ui/Phrase.h"
#include "ui/PlayerUIBehaviour.h"

#include <optional>

namespace player {
class Interactable;
}

namespace screens {

/// One line of the key prompts: what a key does now. Made from the template ui/key_prompt.
class KeyboardUI_Template : public engine::Component {
public:
    /// With the words and the key that data gives it; other words may take their place, such as a price.
    void Show(const engine::Phrase& words = {});
    void Show(const engine::Phrase& words, engine::Key key);
    void Hide() { Object().SetActive(false); }

protected:
    void WhenEnabled() override;
    void WhenDisabled() override;

private:
    void ShowKey(engine::Key key);

    engine::TextEntry action;
    std::optional<core::InputKeyType> input;  // a key of the player's own choice,
    engine::Key key = engine::Key::None;      // or always this one
    engine::Ref<engine::SceneObject> keyInfoText, keyCap, keyTypeText, mousePicture;

    BOOST_DESCRIBE_CLASS(KeyboardUI_Template, (engine::Component), (), (),
                         (action, input, key, keyInfoText, keyCap, keyTypeText, mousePicture))
};

/// The column of key prompts in the lower corner: says what is aimed at, which key does what with it, and the level
/// that it needs. The other rows belong to what the player carries, builds, paints or opens, which shows and hides
/// them: KeyboardUI::Instance()->placeableRotate->Show().
class KeyboardUI : public ui::PlayerUIBehaviour {
public:
    static KeyboardUI* Instance() { return instance; }

    using Row = engine::Ref<KeyboardUI_Template>;
    Row carryObjectUiThrowButton, carryObjectUI_OpenBox, carryObjectUI_CloseBox, carryObjectUI_ActivePlaceableMode,
        carryObjectUI_SellButton;
    Row placeablePlace, placeableRotate, placeableCarryButton, placeableBackOldPositionButton;
    Row cashierBackButton, cashierSpaceButton, cashierScanButton;
    Row paintStoreButton, paintButton;
    Row openSupriseBoxButton, openAllBoxesButton, openSkillSupriseBoxButton, openProductFurniture, inspectCarButton,
        sendToCollectionButton;
    Row EnableSaleButton, DisableSaleButton;
    Row HuntHouseBuy, huntHouseThrow;
    Row openTabletButton, closeTabletButton;

    void OnAttachment() override;
    void OnDetachment() override;

protected:
    void WhenCreated() override { instance = this; }

private:
    static inline engine::Ref<KeyboardUI> instance;
    void Follow(player::Interactable* thing);
    void Refresh();

    std::vector<engine::Ref<KeyboardUI_Template>> interactButtons;  // for the first, second and third button
    engine::Ref<engine::SceneObject> description, needLevelForInteract;
    engine::Ref<engine::InputAction> interactInput;
    engine::Ref<player::Interactable> hovered;

    BOOST_DESCRIBE_CLASS(KeyboardUI, (ui::PlayerUIBehaviour),
                         (carryObjectUI_OpenBox, carryObjectUI_CloseBox, carryObjectUI_ActivePlaceableMode,
                          carryObjectUI_SellButton, carryObjectUiThrowButton, placeablePlace, placeableRotate,
                          placeableCarryButton, placeableBackOldPositionButton, cashierSpaceButton, cashierBackButton,
                          cashierScanButton, paintButton, paintStoreButton, openSupriseBoxButton, openAllBoxesButton,
                          openSkillSupriseBoxButton, openProductFurniture, inspectCarButton, sendToCollectionButton,
                          EnableSaleButton, DisableSaleButton, HuntHouseBuy, huntHouseThrow, openTabletButton,
                          closeTabletButton),
                         (), (interactButtons, description, needLevelForInteract, interactInput))
};

}  // namespace screens
