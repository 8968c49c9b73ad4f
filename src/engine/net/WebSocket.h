#pragma once

#include "engine/net/Http.h"

#include <vector>

namespace engine {

/// A connection for messages both ways. It opens by itself after it was made and closes when it is destroyed.
///
///     socket = std::make_unique<WebSocket>("wss://events.example.org/ws");
///     for (const std::string& message : socket->TakeMessages()) Handle(message);  // each frame
///     if (socket->IsClosed()) TryAgainLater(socket->Failure());
class WebSocket {
public:
    explicit WebSocket(std::string address, HttpHeaders headers = {});
    ~WebSocket();
    WebSocket(const WebSocket&) = delete;

    bool IsOpen() const;
    bool IsClosed() const;        // by either side, or it never opened
    std::string Failure() const;  // why; empty after an orderly end

    /// Messages sent before it is open wait for that.
    void Send(std::string message);
    /// What has arrived since the last call, in order.
    std::vector<std::string> TakeMessages();
    void Close();

private:
    friend struct WebSocketTalk;
    struct State;
    std::shared_ptr<State> state;
};

}  // namespace engine
