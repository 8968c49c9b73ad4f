#include "services/streaming/TwitchEventSubManager.h"

#include "engine/base/log.h"
#include "services/streaming/TwitchChatters.h"
#include "world/day/WorldManager.h"

#include <nlohmann/json.hpp>

namespace services {

using namespace engine;
using nlohmann::json;

void TwitchEventSubManager::ConnectToEventSub(const std::string& broadcasterUserId, const std::string& accessToken) {
    Disconnect();
    if (StreamingSettings::Find()->eventsAddress.empty()) return;
    broadcaster = broadcasterUserId;
    token = accessToken;
    Connect();
}

void TwitchEventSubManager::Connect() {
    subscription = nullptr;
    socket = std::make_unique<WebSocket>(StreamingSettings::Find()->eventsAddress);
}

void TwitchEventSubManager::CreateSubscription(const std::string& sessionId) {
    const json request{{"type", "channel.cheer"},
                       {"version", "1"},
                       {"condition", {{"broadcaster_user_id", broadcaster}}},
                       {"transport", {{"method", "websocket"}, {"session_id", sessionId}}}};
    const StreamingSettings& settings = *StreamingSettings::Find();
    HttpHeaders headers = settings.Signed(token);
    headers["Content-Type"] = "application/json";
    subscription = SendHttp({.address = settings.apiAddress + "/helix/eventsub/subscriptions",
                             .method = "POST",
                             .headers = std::move(headers),
                             .body = request.dump()});
}

void TwitchEventSubManager::Handle(const std::string& frame) {
    const json message = json::parse(frame);
    const std::string type = message.at("metadata").at("message_type");
    if (type == "session_welcome") CreateSubscription(message.at("payload").at("session").at("id"));
    if (type != "notification" || !world::WorldManager::Instance()) return;
    const json& cheer = message.at("payload").at("event");
    if (auto* hub = TwitchChatters::Instance())
        hub->HandleBitEvent(cheer.at("user_name").get<std::string>(), cheer.value("bits", 0));
}

void TwitchEventSubManager::Update() {
    if (subscription && subscription->IsDone()) {
        if (subscription->Succeeded()) patience.Worked();
        else LogError("[EventSub] Subscription failed: ", subscription->Status(), " ", subscription->Failure());
        subscription = nullptr;
    }
    if (!socket) {
        if (!broadcaster.empty() && patience.IsOver()) Connect();
        return;
    }
    for (const std::string& frame : socket->TakeMessages()) {
        try {
            Handle(frame);
        } catch (const json::exception& e) {
            LogWarning("[EventSub] Error while handling message: ", e.what());
        }
    }
    if (!socket->IsClosed()) return;
    LogWarning("[EventSub] WebSocket closed. ", socket->Failure());
    socket = nullptr;
    patience.Failed();
}

}  // namespace services
