/*
 * Stores the shop's name and runs the screen on which the player edits it. Typed text goes only to
 * the previewed sign; the stored name changes when the player confirms, and SetTabelaName then
 * raises an event with it. Confirming and cancelling both end in CloseCustomize, which puts the
 * stored name on the sign again.
 */
#include "decor/sign/OfficeSignCustomizeController.h"

#include "core/input/OpenScreens.h"
#include "decor/sign/OfficeSignLoader.h"
#include "engine/data/describe.h"
#include "engine/sound/Sound.h"
#include "player/KeyboardUI.h"

namespace decor {

REGISTER_COMPONENT(OfficeSignCustomizeController)
REGISTER_COMPONENT(OfficeSignCustomizeUI)

void OfficeSignCustomizeController::WhenCreated() {
    Singleton::WhenCreated();
    // Has to be noted before a save replaces tabelaName, since HasOwnName compares against it.
    firstName = tabelaName;
}

void OfficeSignCustomizeController::SetTabelaName(std::string name) {
    tabelaName = std::move(name);
    OfficeSignLoader::LoadOfficeSignSettingsEvent.Raise(tabelaName);
}

void OfficeSignCustomizeController::LoadMembers(const SaveList& members) {
    members.Read(tabelaName);
    // Reading alone would change the name silently; going through SetTabelaName also raises the
    // event for the signs.
    SetTabelaName(tabelaName);
}

void OfficeSignCustomizeUI::WhenCreated() {
    inputField->onChange.Add(this, [this](std::string typed) { sign->UpdateTabelaSettings(std::move(typed)); });
    inputField->onSubmit.Add(this, &OfficeSignCustomizeUI::BuyButtonClicked);
    approveButton->onClick.Add(this, &OfficeSignCustomizeUI::BuyButtonClicked);
    closeButton->onClick.Add(this, &OfficeSignCustomizeUI::CloseCustomize);
}

void OfficeSignCustomizeUI::ActiveCustomize(std::function<void()> whenClosed) {
    comeBack = std::move(whenClosed);
    panel->Open();
    inputField->SetQuietly(OfficeSignCustomizeController::Instance()->tabelaName);
    inputField->Focus();
    inputField->SelectAll();
    player::KeyboardUI::ShowAll(false);
    core::OpenScreens::Open(this, {.hud = core::Hud::None, .camera = vCam, .back = [this] { CloseCustomize(); }});
}

void OfficeSignCustomizeUI::BuyButtonClicked() {
    if (!panel->IsVisible()) return;
    engine::Sound::Play("shop/sign");
    // Must come before closing, because CloseCustomize sets the sign from the stored name and
    // would bring back the old one.
    OfficeSignCustomizeController::Instance()->SetTabelaName(inputField->GetText());
    CloseCustomize();
}

void OfficeSignCustomizeUI::CloseCustomize() {
    if (!panel->IsVisible()) return;
    panel->Close();
    player::KeyboardUI::ShowAll(true);
    core::OpenScreens::Close(this);
    sign->UpdateTabelaSettings(OfficeSignCustomizeController::Instance()->tabelaName);
    // The callback is emptied before it runs, so it is called once, and it may open this screen
    // again with a new one.
    if (const auto goOn = std::exchange(comeBack, {})) goOn();
}

}  // namespace decor
