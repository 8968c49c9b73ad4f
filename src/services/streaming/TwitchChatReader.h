#pragma once

#include "engine/net/LineConnection.h"
#include "services/streaming/StreamingSettings.h"

namespace services {

/// The chat of the player's own channel. A lost connection opens again.
class TwitchChatReader {
public:
    void Activate(const std::string& login, const std::string& accessToken);
    void Deactivate() { *this = {}; }

    /// What somebody has written, one message at a time. False when there is nothing new.
    bool Read(std::string& message);

private:
    void Connect();

    std::unique_ptr<engine::LineConnection> connection;
    std::string username, oauthToken;
    Patience patience;
};

}  // namespace services
