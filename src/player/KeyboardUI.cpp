#include "player/KeyboardUI.h"

#include "core/input/KeybindsUI.h"
#include "engine/base/log.h"
#include "engine/data/describe.h"
#include "engine/input/Input.h"
#include "engine/input/InputAction.h"
#include "engine/object/object.h"
#include "engine/text/Texts.h"
#include "engine/ui/Label.h"
#include "engine/ui/UiImage.h"
#include "player/InteractionHandler.h"
#include "ui/TutorialHighlighter.h"

namespace player {

using namespace engine;

REGISTER_ASSET(KeyPrompts)
REGISTER_COMPONENT(KeyboardUI_Template)
REGISTER_COMPONENT(KeyboardUI)

// A line

Key KeyPrompt::CurrentKey() const {
    const auto* keys = core::InputManager::Instance();
    return input && keys ? keys->GetInputKeycodeByType(*input) : key;
}

void KeyboardUI_Template::WhenCreated() {
    core::KeybindsUI::OnKeybindChanged.Add(this, [this] {  // also behind the pause menu
        if (prompt.input) ShowKey(prompt.CurrentKey());
    });
}

void KeyboardUI_Template::Show(const Phrase& words, Key shownKey) {
    Object().SetActive(true);
    hasOtherWords = !words.IsEmpty();
    keyInfoText->Need<Label>().SetText(words.IsEmpty() ? prompt.action : words);
    ShowKey(shownKey);
}

void KeyboardUI_Template::ShowKey(Key shown) {
    const char* icon = core::KeyIcon(shown);
    mousePicture->SetActive(icon);
    keyCap->SetActive(!icon && shown != Key::None);
    if (icon) mousePicture->GetComponentInChildren<UiImage>(true)->SetPicture(std::string("icon:") + icon);
    else keyTypeText->Need<Label>().SetText(core::KeyPhrase(shown));
}

// The column

void KeyboardUI::WhenCreated() {
    instance = this;
    for (const KeyPrompt& prompt : prompts->prompts) {
        auto& row = Instantiate(*rowTemplate, &GetTransform()).Need<KeyboardUI_Template>();
        row.Object().SetName(prompt.name);
        row.prompt = prompt;
        row.Hide();
        if (prompt.guide != ui::HightLighterType::None) {
            auto& guide = row.Object().AddComponent<ui::TutorialHighlighter>();
            guide.hightLighterType = prompt.guide;
            guide.arrowRotation = ui::ArrowRotation::Left;
        }
        rows[prompt.name] = &row;
    }
}

KeyboardUI_Template* KeyboardUI::Find(std::string_view prompt) {
    if (!instance) return nullptr;
    const auto row = instance->rows.find(prompt);
    if (row == instance->rows.end()) throw std::logic_error(Text("input/prompts has no '", prompt, "'"));
    return row->second;
}

void KeyboardUI::Show(std::string_view prompt, bool on, const Phrase& words) {
    KeyboardUI_Template* row = Find(prompt);
    if (!row) return;
    if (!on) return row->Hide();
    if (!row->Object().IsActive() || !words.IsEmpty() || row->hasOtherWords) row->Show(words);
}

bool KeyboardUI::IsPressed(std::string_view prompt) {
    const KeyboardUI_Template* row = Find(prompt);
    return row && row->Object().IsActive() && WentDown(prompt);
}

bool KeyboardUI::WentDown(std::string_view prompt) {
    const KeyboardUI_Template* row = Find(prompt);
    return row && Input::WentDown(row->prompt.CurrentKey());
}

void KeyboardUI::ShowAll(bool on) {
    if (instance) instance->Object().SetActive(on);
}

void KeyboardUI::OnAttachment() {
    Texts::languageChanged.Add(this, &KeyboardUI::Refresh);
    if (auto* hands = GetModule<player::InteractionHandler>()) {
        hands->onHoverInfoChanged.Add(this, &KeyboardUI::Follow);
        Follow(hands->Hovered());
    }
}

void KeyboardUI::OnDetachment() {
    Texts::languageChanged.RemoveAll(this);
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
    if (auto* picture = description->GetComponentInChildren<UiImage>(true)) {
        picture->Object().SetActive(hovered && !hovered->Picture().empty());
        if (picture->Object().IsActive()) picture->SetPicture(hovered->Picture());
    }
    for (std::size_t i = 0; i < interactButtons.size(); ++i) {
        const int button = static_cast<int>(i);
        if (!hovered || !hovered->buttons[i].has || hovered->InteractionText(button).empty()) {
            interactButtons[i]->Hide();
            continue;
        }
        const bool isInteract = i == 0 && interactInput && !hovered->buttons[i].isName;
        interactButtons[i]->Show(hovered->InteractionText(button),
                                 isInteract ? interactInput->MainKey() : hovered->buttons[i].key);
    }
    const bool lacksLevel = hovered && hovered->needLevelForInteract && !hovered->LevelPassed();
    needLevelForInteract->SetActive(lacksLevel);
    if (lacksLevel)
        needLevelForInteract->GetComponentInChildren<Label>(true)->SetText(
            {"{level}: " + std::to_string(hovered->unlockLevel),
             {{"level", Phrase::Entry("LinnetGeneralTable/Level")}}});
}

}  // namespace player
