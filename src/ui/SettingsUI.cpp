/*
 * Drives the settings screen: picks the visible page, marks changes that wait, and passes apply,
 * undo and reset on to the KordavelRunner. Every call first checks that a runner exists. Close
 * either leaves at once or asks first, and both answers end in Leave.
 */
#include "ui/SettingsUI.h"

#include "core/input/KeybindsUI.h"
#include "core/input/OpenScreens.h"
#include "engine/data/describe.h"
#include "ui/KordavelRunner.h"
#include "ui/PoppupManager.h"

namespace ui {

REGISTER_COMPONENT(SettingsUI)

void SettingsUI::WhenCreated() {
    sections->onChange.Add(this, &SettingsUI::ShowPage);
    KordavelRunner::onViewChanged.Add(this, &SettingsUI::ShowWhatWaits);
    ShowWhatWaits();
}

void SettingsUI::Open() {
    // The toggles report only a change, so the page of the section already chosen is set here.
    ShowPage(sections->ChosenIndex());
    panel->Open();
    core::OpenScreens::Open(this, {.back = [this] { Close(); }});
    onToggled.Raise(true);
}

void SettingsUI::Close() {
    const auto* runner = KordavelRunner::Instance();
    // With no runner or nothing waiting there is nothing to ask.
    if (!runner || !runner->IsDirty()) return Leave();
    const auto words = [](const std::string& key) { return engine::Texts::Get("NewSettingsMenu/" + key); };
    PoppupManager::OpenPopup(words("waiting"), words("waitingTitle"), words("apply"), words("undo"), true)
        ->OnClickYesButton([this] {
            Apply();
            Leave();
        })
        ->OnClickNoButton([this] { Leave(); });
}

void SettingsUI::Leave() {
    // Undo runs on every way out, so the No button needs no call of its own; Apply must therefore
    // come before Leave.
    Undo();
    panel->Close();
    core::OpenScreens::Close(this);
    onToggled.Raise(false);
}

void SettingsUI::ShowPage(int index) {
    for (int i = 0; i < static_cast<int>(pages.size()); ++i) pages[i]->SetActive(i == index);
}

void SettingsUI::ShowWhatWaits() {
    const auto* runner = KordavelRunner::Instance();
    waiting->SetActive(runner && runner->IsDirty());
}

void SettingsUI::Apply() {
    if (auto* runner = KordavelRunner::Instance()) runner->ApplySettings();
}
void SettingsUI::Undo() {
    if (auto* runner = KordavelRunner::Instance()) runner->UndoSettings();
}
void SettingsUI::Reset() {
    if (auto* runner = KordavelRunner::Instance()) runner->ResetSettings();
    keys->ResetAll();
    core::KeybindsUI::OnKeybindChanged.Raise();
}

}  // namespace ui
