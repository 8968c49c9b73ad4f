#include "engine/net/Http.h"

#include "engine/net/NetThread.h"

#include <boost/beast/core/flat_buffer.hpp>
#include <boost/beast/http.hpp>

namespace engine {

using namespace net;

struct HttpExchange {
    /// Runs on the network thread; the game looks at the reply when `done` is set.
    static asio::awaitable<void> Run(HttpRequest request, std::shared_ptr<HttpReply> reply) {
        try {
            const Address address(request.address, "http", "https");
            const auto timeout = std::chrono::milliseconds(static_cast<int>(request.timeout * 1000));
            if (address.secure) {
                TlsStream stream = MakeTlsStream(address.host);
                beast::get_lowest_layer(stream).expires_after(timeout);
                co_await Connect(beast::get_lowest_layer(stream), address.host, address.port);
                co_await stream.async_handshake(asio::ssl::stream_base::client, asio::use_awaitable);
                co_await Exchange(stream, request, address, *reply);
            } else {
                beast::tcp_stream stream(Context());
                stream.expires_after(timeout);
                co_await Connect(stream, address.host, address.port);
                co_await Exchange(stream, request, address, *reply);
            }
        } catch (const std::exception& e) {
            reply->status = 0;
            reply->body.clear();
            reply->failure = Reason(e);
        }
        reply->done.store(true, std::memory_order_release);
    }

    template <class Stream>
    static asio::awaitable<void> Exchange(Stream& stream, HttpRequest& request, const Address& address,
                                          HttpReply& reply) {
        const http::verb method = http::string_to_verb(request.method);
        if (method == http::verb::unknown) throw std::invalid_argument("there is no method " + request.method);
        http::request<http::string_body> message(method, address.target, 11, std::move(request.body));
        message.set(http::field::host, address.HostHeader());
        message.set(http::field::user_agent, "ScaleStreet");
        message.set(http::field::connection, "close");
        AddHeaders(message, request.headers);
        message.prepare_payload();
        co_await http::async_write(stream, message, asio::use_awaitable);

        beast::flat_buffer buffer;
        http::response_parser<http::string_body> parser;
        parser.body_limit(request.largestReply);
        co_await http::async_read(stream, buffer, parser, asio::use_awaitable);
        reply.status = parser.get().result_int();
        reply.body = std::move(parser.get().body());
        if (!reply.Succeeded()) reply.failure = std::to_string(reply.status) + " " + std::string(parser.get().reason());
    }
};

std::shared_ptr<const HttpReply> SendHttp(HttpRequest request) {
    const auto reply = std::make_shared<HttpReply>();
    Spawn(HttpExchange::Run(std::move(request), reply));
    return reply;
}

std::string EncodeUrl(std::string_view text) {
    std::string encoded;
    for (const char c : text) {
        constexpr std::string_view digits = "0123456789ABCDEF";
        const auto byte = static_cast<unsigned char>(c);
        if ((c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') ||
            std::string_view("-._~").find(c) != std::string_view::npos)
            encoded += c;
        else encoded += {'%', digits[byte >> 4], digits[byte & 15]};
    }
    return encoded;
}

std::string DecodeUrl(std::string_view text) {
    std::string decoded;
    const auto digit = [](char c) {
        return c >= '0' && c <= '9'   ? c - '0'
               : c >= 'a' && c <= 'f' ? c - 'a' + 10
               : c >= 'A' && c <= 'F' ? c - 'A' + 10
                                      : -1;
    };
    for (std::size_t i = 0; i < text.size(); ++i) {
        if (text[i] == '%' && i + 2 < text.size() && digit(text[i + 1]) >= 0 && digit(text[i + 2]) >= 0) {
            decoded += static_cast<char>(digit(text[i + 1]) * 16 + digit(text[i + 2]));
            i += 2;
        } else decoded += text[i];
    }
    return decoded;
}

}  // namespace engine
