#include "screens/KeyboardUI.h"

#include "core/input/KeybindsUI.h"
#include "engine/data/describe.h"
#include "engine/input/InputAction.h"
#include "engine/text/Texts.h"
#include "engine/ui/Label.h"
#include "engine/ui/UiImage.h"
#include "player/InteractionHandler.h"
#include "shopfloor/areas/ProductPriceChangeUI.h"
#include "shopfloor/hands/DefaultProductCarryController.h"
#include "shopfloor/hands/InteractProductsHandler.h"

namespace screens {

using namespace engine;
using player::Interactable;

using shopfloor::InteractProductsHandler;
using shopfloor::ProductPriceChangeUI;

REGISTER_COMPONENT(KeyboardUI_Template)
REGISTER_COMPONENT(KeyboardUI)

void KeyboardUI_Template::WhenEnabled() {
    core::KeybindsUI::OnKeybindChanged.Add(this, [this] {
        if (input) ShowKey(core::InputManager::Instance()->GetInputKeycodeByType(*input));
    });
}
void KeyboardUI_Template::WhenDisabled() { core::KeybindsUI::OnKeybindChanged.RemoveAll(this); }

void KeyboardUI_Template::Show(const Phrase& words) {
    const auto* keys = core::InputManager::Instance();
    Show(words, input && keys ? keys->GetInputKeycodeByType(*input) : key);
}

void KeyboardUI_Template::Show(const Phrase& words, Key shownKey) {
    Object().SetActive(true);
    keyInfoText->Need<Label>().SetText(words.IsEmpty() ? action : words);
    ShowKey(shownKey);
}

void KeyboardUI_Template::ShowKey(Key shown) {
    const char* icon = core::KeyIcon(shown);
    mousePicture->SetActive(icon);
    keyCap->SetActive(!icon);
    if (icon) mousePicture->GetComponentInChildren<UiImage>(true)->SetPicture(std::string("icon:") + icon);
    else keyTypeText->Need<Label>().SetText(core::KeyPhrase(shown));
}

void KeyboardUI::OnAttachment() {
    Texts::languageChanged.Add(this, &KeyboardUI::Refresh);
    ProductPriceChangeUI::OnPriceChangeUIOpen.Add(this, [this] { Object().SetActive(false); });
    ProductPriceChangeUI::OnPriceChangeUIClose.Add(this, [this] { Object().SetActive(true); });
    InteractProductsHandler::ProductCarryingCountChanged.Add(this, [this](InteractProductsHandler* hands) {
        const shopfloor::ProductsInfoBase* held = hands->defaultProductCarryController->ProductToMove();
        held && held->GetComponent<shopfloor::OpenableProduct>() ? openProductFurniture->Show()
                                                                 : openProductFurniture->Hide();
    });
    if (auto* hands = GetModule<player::InteractionHandler>()) {
        hands->onHoverInfoChanged.Add(this, &KeyboardUI::Follow);
        Follow(hands->Hovered());
    }
}

void KeyboardUI::OnDetachment() {
    Texts::languageChanged.RemoveAll(this);
    ProductPriceChangeUI::OnPriceChangeUIOpen.RemoveAll(this);
    ProductPriceChangeUI::OnPriceChangeUIClose.RemoveAll(this);
    InteractProductsHandler::ProductCarryingCountChanged.RemoveAll(this);
    if (auto* hands = GetModule<player::InteractionHandler>()) hands->onHoverInfoChanged.RemoveAll(this);
    Follow(nullptr);
}

void KeyboardUI::Follow(Interactable* thing) {
    if (hovered) hovered->onPromptChanged.RemoveAll(this);
    hovered = thing;
    if (thing) thing->onPromptChanged.Add(this, &KeyboardUI::Refresh);
    Refresh();
}

void KeyboardUI::Refresh() {
    const std::string about = hovered ? hovered->DescriptionText() : "";
    description->SetActive(!about.empty());
    description->GetComponentInChildren<Label>(true)->SetText(about);
    for (std::size_t i = 0; i < interactButtons.size(); ++i) {
        const int button = static_cast<int>(i);
        if (!hovered || !hovered->buttons[i].has || hovered->InteractionText(button).empty()) {
            interactButtons[i]->Hide();
            continue;
        }
        interactButtons[i]->Show(hovered->InteractionText(button),
                                 i == 0 && interactInput ? interactInput->MainKey() : hovered->buttons[i].key);
    }
    const bool lacksLevel = hovered && hovered->needLevelForInteract && !hovered->LevelPassed();
    needLevelForInteract->SetActive(lacksLevel);
    if (lacksLevel)
        needLevelForInteract->GetComponentInChildren<Label>(true)->SetText(
            {"{level}: " + std::to_string(hovered->unlockLevel),
             {{"level", Phrase::Entry("LinnetGeneralTable/Level")}}});
}

}  // namespace screens
