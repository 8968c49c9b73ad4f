#pragma once

#include "engine/net/Http.h"
#include "engine/net/WebSocket.h"
#include "services/streaming/StreamingSettings.h"

namespace services {

/// Listens for cheers, from the menu into the shop. A lost connection opens again.
class TwitchEventSubManager {
public:
    void ConnectToEventSub(const std::string& broadcasterUserId, const std::string& accessToken);
    void Disconnect() { *this = {}; }
    /// Called in each frame. Cheers that come while there is no shop are dropped.
    void Update();

private:
    void Connect();
    void CreateSubscription(const std::string& sessionId);
    void Handle(const std::string& frame);

    std::unique_ptr<engine::WebSocket> socket;
    std::shared_ptr<const engine::HttpReply> subscription;  // while it is being asked for
    std::string broadcaster, token;
    Patience patience;
};

}  // namespace services
