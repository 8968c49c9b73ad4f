/*
 * Signs in to the chat host and hands over what viewers write. Activate opens the connection;
 * after that Read does all the work, as it also answers pings and reconnects, so it has to be
 * called again and again.
 */
#include "services/streaming/TwitchChatReader.h"

#include "engine/base/log.h"

namespace services {

void TwitchChatReader::Activate(const std::string& login, const std::string& accessToken) {
    username = login;
    oauthToken = accessToken;
    patience = {};
    Connect();
}

void TwitchChatReader::Connect() {
    const StreamingSettings& settings = *StreamingSettings::Find();
    if (settings.chatHost.empty()) return;
    connection =
        std::make_unique<engine::LineConnection>(settings.chatHost, static_cast<std::uint16_t>(settings.chatPort));
    // The password goes first, as IRC wants it before the name.
    connection->Write("PASS oauth:" + oauthToken);
    connection->Write("NICK " + username);
    connection->Write("JOIN #" + username);
}

bool TwitchChatReader::Read(std::string& message) {
    if (!connection) {
        if (!username.empty() && patience.IsOver()) Connect();
        return false;
    }
    std::string line;
    if (!connection->Read(line)) {
        if (!connection->IsClosed()) return false;
        engine::LogWarning("The chat is closed. ", connection->Failure());
        connection = nullptr;
        patience.Failed();
        return false;
    }
    // A received line, not merely an opened connection, ends the growing pauses.
    patience.Worked();
    // The rest of the line is sent back unchanged: "PING :abc" is answered with "PONG :abc".
    if (line.starts_with("PING")) connection->Write("PONG" + line.substr(4));
    // ":viewer!viewer@viewer.example.org PRIVMSG #channel :What they wrote"
    const std::size_t text = line.find(':', 1);
    // The search for the text began at 1 to skip the colon that opens the line.
    if (line.find("PRIVMSG") == std::string::npos || text == std::string::npos) return false;
    message = line.substr(text + 1);
    return true;
}

}  // namespace services
