#include "screens/TwitchSettingsUI.h"

#include "core/input/OpenScreens.h"
#include "engine/data/describe.h"
#include "engine/storage/KeyValues.h"
#include "services/streaming/TwitchChatters.h"
#include "services/streaming/TwitchIntegration.h"
#include "ui/PanelUI.h"

#include <cstdlib>

namespace screens {

using namespace engine;
using services::TwitchIntegration;

REGISTER_COMPONENT(TwitchSettingsUI)

void TwitchSettingsUI::WhenStarted() {
    TwitchIntegration* account = services::StreamingSettings::Find() ? TwitchIntegration::Instance() : nullptr;
    twitchButton->Object().SetActive(account);
    if (!account) return;
    twitchButton->onClick.Add(this, &TwitchSettingsUI::TwitchLoadSettings);
    saveButton->onClick.Add(this, &TwitchSettingsUI::TwitchSaveSettings);
    twitchLoginButton->onClick.Add(this, [this] {
        TwitchIntegration::Instance()->OnTwitchLoginClicked();
        ShowAccount();  // signing in chooses anew; "Done" may come before the browser has answered
    });
    twitchLogoutButton->onClick.Add(this, [] { TwitchIntegration::Instance()->Logout(); });
    sendBidButton->onClick.Add(this, [] { TwitchIntegration::Instance()->OnTestBitEvent(); });
    account->SignInAgain();
}

void TwitchSettingsUI::WhenCreated() {
    TwitchIntegration::OnAccountChanged.AddWhileEnabled(this, &TwitchSettingsUI::ShowAccount);
}

void TwitchSettingsUI::ShowAccount() {
    const services::TwitchChatters& hub = *services::TwitchChatters::Instance();
    twitchNPCToggle->SetQuietly(hub.NPCNamingActive);
    twitchGiftBoxToggle->SetQuietly(hub.TwitchGiftBoxActive);
    twitchNPCBoostToggle->SetQuietly(hub.TwitchNPCBoostActive);
    twitchNPCBoostCommand->SetText(KeyValues::GetText("TwitchNPCBoostCommand"));
    twitchNPCBoostCommandCount->SetText(std::to_string(hub.NPCBoostCommandCount));

    const TwitchIntegration& account = *TwitchIntegration::Instance();
    twitchLoginButton->Object().SetActive(!account.IsSignedIn());
    twitchLogoutButton->Object().SetActive(account.IsSignedIn());
    twitchUserNameText->SetText(account.IsSignedIn() ? Phrase(account.Account())
                                                     : Phrase::Entry("Streaming/signedOut"));
    choices->SetActive(account.MayStream());
    std::string bits;
    for (const int tier : hub.TwitchNPCBit)
        if (tier != -1) bits += (bits.empty() ? "" : ", ") + std::to_string(tier);
    thresholds->SetText(Phrase::Entry("Streaming/tiers", {{"bits", bits.empty() ? "-" : bits}}));
}

void TwitchSettingsUI::TwitchLoadSettings() {
    ShowAccount();
    core::OpenScreens::Open(this, {.back = [this] { TwitchSaveSettings(); }});
    twitchSettingsPanel->Open();
}

void TwitchSettingsUI::TwitchSaveSettings() {
    std::string command = twitchNPCBoostCommand->GetText();
    if (command.empty()) command = Texts::Get("Streaming/example");
    const int count = std::atoi(twitchNPCBoostCommandCount->GetText().c_str());
    const bool boost = twitchNPCBoostToggle->IsOn() && command.size() > 1 && command.starts_with('!') && count >= 1;
    KeyValues::SetInt("TwitchNPCToogle", twitchNPCToggle->IsOn());
    KeyValues::SetInt("TwitchGiftBoxToogle", twitchGiftBoxToggle->IsOn());
    KeyValues::SetInt("TwitchNPCBoostToogle", boost);
    KeyValues::SetText("TwitchNPCBoostCommand", boost ? command : "");
    KeyValues::SetInt("TwitchNPCBoostCommandCount", boost ? count : 100);
    services::TwitchChatters::Instance()->LoadSettings();
    core::OpenScreens::Close(this);
    twitchSettingsPanel->Close();
}

}  // namespace screens
