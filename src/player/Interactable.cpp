#include "player/Interactable.h"

#include "core/PlayerDatabase.h"
#include "engine/data/describe.h"
#include "engine/time/Routine.h"
#include "ui/MessageDisplayerUI.h"

namespace player {

using namespace engine;

REGISTER_COMPONENT(Interactable)

void Interactable::SetInteractionEnabled(bool on) {
    if (m_InteractionEnabled == on) return;
    m_InteractionEnabled = on;
    onInteractionEnabledChanged.Raise(on);
}

std::string Interactable::InteractionText(int button) const {
    return texts[button].empty() ? buttons[button].text.Get() : texts[button];
}
std::string Interactable::DescriptionText(int button) const {
    return descriptions[button].empty() ? buttons[button].description.Get() : descriptions[button];
}
void Interactable::SetInteractionText(std::string text, int button) { texts[button] = std::move(text); }
void Interactable::SetDescriptionText(std::string text, int button) {
    descriptions[button] = std::move(text);
    onPromptChanged.Raise();
}
void Interactable::SetHasButton(bool has, int button) {
    buttons[button].has = has;
    onPromptChanged.Raise();
}

bool Interactable::LevelPassed() const {
    const core::PlayerDatabase* record = core::PlayerDatabase::Instance();
    return !record || record->level >= unlockLevel;
}

bool Interactable::IsLevelRequired() {
    if (LevelPassed()) return true;
    ui::MessageDisplayerUI::ShowMessage_Center(Texts::Get("General2", "Level insufficient"), true,
                                               ui::MessageDisplayerColorType::Red, true);
    DisableActiveInteractable();
    return false;
}

void Interactable::DisableActiveInteractable() {
    if (m_HoverActive && Object().IsActiveInTree()) StartRoutine(DisableActiveInteractableIEnumerator());
}

Routine Interactable::DisableActiveInteractableIEnumerator() {
    ++dropped;
    SetInteractionEnabled(false);
    for (int i = 0; i < 3; ++i) co_await NextFrame();
    if (--dropped == 0) SetInteractionEnabled(true);
}

void Interactable::WhenStarted() {
    if (auto* outline = GetComponent<OutlinableFerrow>()) outlinableFerrow = outline;
}

void Interactable::WhenDisabled() {
    // Switching off ends the routine that would have enabled it again.
    if (std::exchange(dropped, 0) > 0) SetInteractionEnabled(true);
}

void Interactable::OnHoverStart(ICharacter&) {
    if (!m_InteractionEnabled) return;
    if (outlinableFerrow) outlinableFerrow->ActiveOutline();
    m_HoverActive = true;
}

void Interactable::OnHoverEnd(ICharacter&) {
    if (outlinableFerrow) outlinableFerrow->DisableOutline();
    m_HoverActive = false;
}

void Interactable::Use(ICharacter& character, int button) {
    if (!m_InteractionEnabled) return;
    onInteracted[button].Raise();
    m_OnInteractCallback.Raise(&character);
}

}  // namespace player
