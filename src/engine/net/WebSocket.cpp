#include "engine/net/WebSocket.h"

#include "engine/net/NetThread.h"

#include <boost/asio/post.hpp>
#include <boost/beast/core/buffers_to_string.hpp>
#include <boost/beast/core/flat_buffer.hpp>
#include <boost/beast/websocket.hpp>
#include <boost/beast/websocket/ssl.hpp>

#include <deque>
#include <functional>
#include <mutex>

namespace engine {

using namespace net;
namespace websocket = beast::websocket;

/// Shared by the game and the network thread.
struct WebSocket::State {
    std::mutex guard;
    bool open = false, closed = false;
    std::string failure;
    std::vector<std::string> received;

    // The network thread's own. The two functions are there while the connection is open.
    std::deque<std::string> toSend;
    bool sending = false, closeWanted = false;
    std::function<void()> startSending, close;
};

struct WebSocketTalk {
    using State = std::shared_ptr<WebSocket::State>;

    static asio::awaitable<void> Run(std::string text, HttpHeaders headers, State state) {
        std::string failure;
        try {
            const Address address(text, "ws", "wss");
            if (address.secure) {
                const auto socket = std::make_shared<websocket::stream<TlsStream>>(MakeTlsStream(address.host));
                beast::get_lowest_layer(*socket).expires_after(std::chrono::seconds(30));
                co_await Connect(beast::get_lowest_layer(*socket), address.host, address.port);
                co_await socket->next_layer().async_handshake(asio::ssl::stream_base::client, asio::use_awaitable);
                co_await Talk(socket, address, headers, state);
            } else {
                const auto socket = std::make_shared<websocket::stream<beast::tcp_stream>>(Context());
                beast::get_lowest_layer(*socket).expires_after(std::chrono::seconds(30));
                co_await Connect(beast::get_lowest_layer(*socket), address.host, address.port);
                co_await Talk(socket, address, headers, state);
            }
        } catch (const boost::system::system_error& e) {
            if (e.code() != websocket::error::closed && !state->closeWanted) failure = Reason(e);
        } catch (const std::exception& e) {
            failure = Reason(e);
        }
        state->startSending = state->close = nullptr;
        const std::lock_guard lock(state->guard);
        state->open = false;
        state->closed = true;
        state->failure = failure;
    }

    /// Until either side closes, which ends it with an exception.
    template <class Socket>
    static asio::awaitable<void> Talk(std::shared_ptr<Socket> socket, const Address& address,
                                      const HttpHeaders& headers, State state) {
        http::fields checked;
        AddHeaders(checked, headers);
        socket->set_option(websocket::stream_base::decorator([checked](websocket::request_type& request) {
            for (const auto& header : checked) request.set(header.name_string(), header.value());
        }));
        beast::get_lowest_layer(*socket).expires_never();  // from here on the socket keeps time itself
        auto timeouts = websocket::stream_base::timeout::suggested(beast::role_type::client);
        timeouts.keep_alive_pings = true;
        socket->set_option(timeouts);
        socket->read_message_max(1 << 20);
        co_await socket->async_handshake(address.HostHeader(), address.target, asio::use_awaitable);

        state->startSending = [socket, weak = std::weak_ptr(state)] {
            const State alive = weak.lock();
            if (alive && !std::exchange(alive->sending, true)) Spawn(SendAll(socket, alive));
        };
        state->close = [socket] { socket->async_close(websocket::close_code::normal, [socket](beast::error_code) {}); };
        {
            const std::lock_guard lock(state->guard);
            state->open = true;
        }
        state->startSending();
        if (state->closeWanted) state->close();
        for (;;) {
            beast::flat_buffer buffer;
            co_await socket->async_read(buffer, asio::use_awaitable);
            const std::lock_guard lock(state->guard);
            state->received.push_back(beast::buffers_to_string(buffer.data()));
        }
    }

    template <class Socket>
    static asio::awaitable<void> SendAll(std::shared_ptr<Socket> socket, State state) {
        while (!state->toSend.empty()) {
            const std::string message = std::move(state->toSend.front());
            state->toSend.pop_front();
            co_await socket->async_write(asio::buffer(message), asio::use_awaitable);
        }
        state->sending = false;
    }
};

WebSocket::WebSocket(std::string address, HttpHeaders headers) : state(std::make_shared<State>()) {
    Spawn(WebSocketTalk::Run(std::move(address), std::move(headers), state));
}

WebSocket::~WebSocket() { Close(); }

bool WebSocket::IsOpen() const {
    const std::lock_guard lock(state->guard);
    return state->open;
}

bool WebSocket::IsClosed() const {
    const std::lock_guard lock(state->guard);
    return state->closed;
}

std::string WebSocket::Failure() const {
    const std::lock_guard lock(state->guard);
    return state->failure;
}

void WebSocket::Send(std::string message) {
    asio::post(Context(), [state = state, message = std::move(message)]() mutable {
        state->toSend.push_back(std::move(message));
        if (state->startSending) state->startSending();
    });
}

std::vector<std::string> WebSocket::TakeMessages() {
    const std::lock_guard lock(state->guard);
    return std::exchange(state->received, {});
}

void WebSocket::Close() {
    asio::post(Context(), [state = state] {
        if (!std::exchange(state->closeWanted, true) && state->close) state->close();
    });
}

}  // namespace engine
