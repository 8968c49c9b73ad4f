#include "player/Interactable.h"

#include "core/GameSettings.h"
#include "core/record/PlayerDatabase.h"
#include "engine/data/describe.h"
#include "ui/MessageDisplayerUI.h"

namespace player {

using namespace engine;

REGISTER_COMPONENT(Interactable)

void Interactable::SetInteractionEnabled(bool on) {
    if (m_InteractionEnabled == on) return;
    m_InteractionEnabled = on;
    onInteractionEnabledChanged.Raise(on);
}

// Texts

std::string Interactable::InteractionText(int button) const {
    return (texts[button].IsEmpty() ? buttons[button].text : texts[button]).Now();
}
std::string Interactable::DescriptionText(int button) const {
    return (descriptions[button].IsEmpty() ? buttons[button].description : descriptions[button]).Now();
}
void Interactable::SetInteractionText(Phrase text, int button) {
    texts[button] = std::move(text);
    onPromptChanged.Raise();
}
void Interactable::SetDescriptionText(Phrase text, int button) {
    descriptions[button] = std::move(text);
    onPromptChanged.Raise();
}
void Interactable::SetPicture(std::string name) {
    picture = std::move(name);
    onPromptChanged.Raise();
}
void Interactable::SetHasButton(bool has, int button) {
    if (buttons[button].has == has) return;
    buttons[button].has = has;
    onPromptChanged.Raise();
}

// The player's level

bool Interactable::LevelPassed() const {
    const core::PlayerDatabase* record = core::PlayerDatabase::Instance();
    return !record || record->level >= unlockLevel;
}

bool Interactable::IsLevelRequired() {
    if (LevelPassed()) return true;
    ui::MessageDisplayerUI::Refuse("General2/Level insufficient");
    DisableActiveInteractable();
    return false;
}

// Hovering and using

void Interactable::DisableActiveInteractable() {
    const core::GameSettings* settings = core::GameSettings::Instance();
    if (m_HoverActive && !(settings && settings->isMobile)) dropsHoverUntil = Time::frame + 3;
}

void Interactable::WhenStarted() {
    if (auto* outline = GetComponent<OutlinableFerrow>()) outlinableFerrow = outline;
}

void Interactable::OnHoverStart(ICharacter&) {
    if (!InteractionEnabled()) return;
    if (m_MaterialChanger) m_MaterialChanger->SetMaterialWithEffects();
    if (outlinableFerrow) outlinableFerrow->ActiveOutline();
    m_HoverActive = true;
}

void Interactable::OnHoverEnd(ICharacter&) {
    if (m_MaterialChanger) m_MaterialChanger->SetDefaultMaterial();
    if (outlinableFerrow) outlinableFerrow->DisableOutline();
    m_HoverActive = false;
}

void Interactable::Use(ICharacter& character, int button) {
    if (!InteractionEnabled()) return;
    onInteracted[button].Raise();
    m_OnInteractCallback.Raise(&character);
}

}  // namespace player
