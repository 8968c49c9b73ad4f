#include "services/streaming/TwitchIntegration.h"

#include "engine/base/log.h"
#include "engine/data/describe.h"
#include "engine/net/net.h"
#include "engine/storage/KeyValues.h"
#include "engine/text/Texts.h"
#include "services/streaming/TwitchChatters.h"
#include "ui/MessageDisplayerUI.h"

#include <nlohmann/json.hpp>
#include <random>

namespace services {

using namespace engine;
using nlohmann::json;

REGISTER_COMPONENT(TwitchIntegration)

namespace {

constexpr const char* tokenName = "TwitchToken";

/// Nobody can guess it, so that only the page that the game has opened can answer.
std::string NewState() {
    std::random_device chance;
    std::string text;
    for (int i = 0; i < 32; ++i) text += "0123456789abcdef"[chance() % 16];
    return text;
}

std::string Lower(std::string text) {
    for (char& c : text)
        if (c >= 'A' && c <= 'Z') c = static_cast<char>(c - 'A' + 'a');
    return text;
}

/// The first entry of "data"; null when there is none.
json FirstOf(const HttpReply& reply) {
    const json answer = json::parse(reply.Body(), nullptr, false);
    if (!answer.is_object() || !answer.contains("data") || !answer["data"].is_array() || answer["data"].empty())
        return nullptr;
    return answer["data"][0];
}

}  // namespace

void TwitchIntegration::WhenCreated() {
    if (!instance) instance = this;
}

void TwitchIntegration::SignInAgain() {
    if (!StreamingSettings::Find() || IsSignedIn() || signingIn.IsRunning()) return;
    // Earlier versions kept it where everybody can read it.
    if (const std::string plain = KeyValues::GetText(tokenName); !plain.empty() && Secrets::Set(tokenName, plain))
        KeyValues::Remove(tokenName);
    if (const std::string token = Secrets::Get(tokenName); !token.empty()) signingIn = StartRoutine(GetInfo(token));
}

void TwitchIntegration::OnTwitchLoginClicked() {
    if (!StreamingSettings::Find()) return;
    // Clicked again while the browser is out: the same page, so that it doesn't matter in which one they sign in.
    if (oauthListener && signingIn.IsRunning()) return void(OpenInBrowser(page));
    signingIn.Stop();
    signingIn = StartRoutine(SignIn());
}

Routine TwitchIntegration::SignIn() {
    const StreamingSettings& settings = *StreamingSettings::Find();
    const std::string state = NewState();
    oauthListener = nullptr;  // an earlier attempt that nobody finished
    oauthListener = std::make_unique<OneRequestListener>(
        static_cast<std::uint16_t>(settings.listenerPort),
        "<!doctype html><meta charset=utf-8><h2>" + Texts::Get("Streaming", "backToGame") + "</h2>");
    if (oauthListener->Port() == 0) {
        LogError("Signing in is not possible: ", oauthListener->Failure());
        ui::MessageDisplayerUI::Refuse("Streaming/portTaken");
        co_return;
    }
    constexpr const char* scopes = "channel:read:subscriptions bits:read chat:read chat:edit moderator:read:chatters";
    page = settings.identityAddress + "/oauth2/authorize?client_id=" + EncodeUrl(settings.clientId) +
           "&redirect_uri=" + EncodeUrl(settings.redirectUri) + "&response_type=token&scope=" + EncodeUrl(scopes) +
           "&state=" + state;
    OpenInBrowser(page);

    KeyValues::SetInt("TwitchNPCToogle", 1);
    KeyValues::SetInt("TwitchGiftBoxToogle", 1);
    KeyValues::SetInt("TwitchNPCBoostToogle", 0);
    if (auto* hub = TwitchChatters::Instance()) hub->LoadSettings();

    co_await Until([this] { return oauthListener->IsDone(); });
    const std::string token = oauthListener->Query("token");
    const bool isAnswer = oauthListener->Target().starts_with("/?") && oauthListener->Query("state") == state;
    oauthListener = nullptr;
    if (token.empty() || !isAnswer) {
        LogWarning("Signing in brought no token");
        co_return;
    }
    if (!Secrets::Set(tokenName, token)) co_return;
    co_await GetInfo(token);
}

Routine TwitchIntegration::GetInfo(std::string accessToken) {
    const StreamingSettings& settings = *StreamingSettings::Find();
    const auto reply =
        SendHttp({.address = settings.apiAddress + "/helix/users", .headers = settings.Signed(accessToken)});
    co_await reply;
    if (!reply->Succeeded()) {
        LogError("Failed to fetch user info: ", reply->Status(), " / ", reply->Failure());
        co_return;
    }
    const json user = FirstOf(*reply);
    if (!user.is_object()) co_return;
    const std::string id = user.value("id", ""), login = Lower(user.value("login", ""));
    account = user.value("display_name", login);
    KeyValues::SetText("TwitchUserId", id);
    KeyValues::SetText("TwitchUserName", Lower(account));
    const std::string kind = user.value("broadcaster_type", "");
    mayStream = settings.developerMode || kind == "partner" || kind == "affiliate";
    if (mayStream) {
        events.ConnectToEventSub(id, accessToken);
        if (auto* hub = TwitchChatters::Instance()) hub->Join(login, accessToken);
        co_await GetCheermotes(id, accessToken);
    }
    OnAccountChanged.Raise();
}

Routine TwitchIntegration::GetCheermotes(std::string userId, std::string accessToken) {
    const StreamingSettings& settings = *StreamingSettings::Find();
    const auto reply =
        SendHttp({.address = settings.apiAddress + "/helix/bits/cheermotes?broadcaster_id=" + EncodeUrl(userId),
                  .headers = settings.Signed(accessToken)});
    co_await reply;
    if (!reply->Succeeded()) {
        LogError("Cheer tiers fetch failed: ", reply->Failure());
        co_return;
    }
    const json cheers = FirstOf(*reply);
    if (!cheers.is_object() || !cheers.contains("tiers") || !cheers["tiers"].is_array()) {
        LogError("Cheer tiers parse error: there are none in the answer");
        co_return;
    }
    for (std::size_t tier = 0; tier < std::min<std::size_t>(5, cheers["tiers"].size()); ++tier) {
        const json& one = cheers["tiers"][tier];
        if (one.is_object() && one.contains("min_bits") && one["min_bits"].is_number_integer())
            KeyValues::SetInt("TwitchNPCBit" + std::to_string(tier + 1), one["min_bits"].get<int>());
    }
    if (auto* hub = TwitchChatters::Instance()) hub->LoadSettings();
}

void TwitchIntegration::Logout() {
    signingIn.Stop();
    oauthListener = nullptr;
    if (const std::string token = Secrets::Get(tokenName); !token.empty()) {
        StartRoutine(RevokeToken(token));
        Secrets::Remove(tokenName);
    }
    events.Disconnect();
    if (auto* hub = TwitchChatters::Instance()) hub->Leave();
    account.clear();
    mayStream = false;
    OnAccountChanged.Raise();
}

Routine TwitchIntegration::RevokeToken(std::string accessToken) {
    const StreamingSettings& settings = *StreamingSettings::Find();
    const auto reply =
        SendHttp({.address = settings.identityAddress + "/oauth2/revoke",
                  .method = "POST",
                  .headers = {{"Content-Type", "application/x-www-form-urlencoded"}},
                  .body = "client_id=" + EncodeUrl(settings.clientId) + "&token=" + EncodeUrl(accessToken)});
    co_await reply;
    if (!reply->Succeeded()) LogError("The platform could not be told to forget the token: ", reply->Failure());
}

void TwitchIntegration::OnTestBitEvent() {
    auto* hub = TwitchChatters::Instance();
    if (!hub) return;
    const int withGift = hub->TwitchNPCBit[1];
    hub->HandleBitEvent("FakeViewer123", withGift == -1 ? 250 : withGift);
}

}  // namespace services
