#include "engine/net/NetThread.h"

#include <boost/asio/executor_work_guard.hpp>
#include <boost/asio/ssl/host_name_verification.hpp>

#include <algorithm>
#include <thread>

namespace engine::net {
namespace {

struct Runner {
    asio::io_context context{1};
    asio::executor_work_guard<asio::io_context::executor_type> stay{context.get_executor()};
    std::thread thread{[this] { context.run(); }};
};

bool IsPlain(std::string_view text) {
    return std::all_of(text.begin(), text.end(),
                       [](char c) { return static_cast<unsigned char>(c) > ' ' && c != 127; });
}

}  // namespace

asio::io_context& Context() {
    // What starts first ends last: the thread must be gone when OpenSSL cleans up.
    static const int ready = OPENSSL_init_ssl(0, nullptr);
    static_cast<void>(ready);
    // Its memory stays until the very end: connections that are destroyed late still speak to it.
    static Runner& runner = *new Runner;
    static const struct End {
        ~End() {
            runner.context.stop();
            runner.thread.join();
        }
    } end;
    return runner.context;
}

Address::Address(const std::string& text, std::string_view plainScheme, std::string_view secureScheme) {
    const auto fail = [&] { throw std::invalid_argument("'" + text + "' is no web address"); };
    const std::size_t colon = text.find("://");
    if (colon == std::string::npos || !IsPlain(text)) fail();
    const std::string_view scheme(text.data(), colon);
    secure = scheme == secureScheme;
    if (!secure && scheme != plainScheme) fail();
    const std::size_t start = colon + 3, end = std::min(text.find_first_of("/?#", start), text.size());
    std::string place = text.substr(start, end - start);
    const std::size_t portColon = place.find(':', place.starts_with('[') ? std::min(place.find(']'), place.size()) : 0);
    port = portColon == std::string::npos ? (secure ? "443" : "80") : place.substr(portColon + 1);
    host = place.substr(0, portColon);
    if (host.starts_with('[') && host.ends_with(']')) host = host.substr(1, host.size() - 2);
    if (host.empty() || host.find('@') != std::string::npos || port.empty() || port.size() > 5 ||
        port.find_first_not_of("0123456789") != std::string::npos)
        fail();
    target = text.substr(end, text.find('#', end) - end);
    if (!target.starts_with('/')) target.insert(0, "/");
}

std::string Address::HostHeader() const {
    const std::string name = host.find(':') == std::string::npos ? host : "[" + host + "]";
    return port == (secure ? "443" : "80") ? name : name + ":" + port;
}

void AddHeaders(http::fields& fields, const std::map<std::string, std::string>& headers) {
    for (const auto& [name, value] : headers) {
        if (name.empty() || !IsPlain(name) || name.find(':') != std::string::npos ||
            value.find_first_of(std::string_view("\r\n\0", 3)) != std::string::npos)
            throw std::invalid_argument("a header must be one line");
        fields.set(name, value);
    }
}

asio::awaitable<void> Connect(beast::tcp_stream& stream, std::string host, std::string port) {
    tcp::resolver resolver(stream.get_executor());
    const auto found = co_await resolver.async_resolve(host, port, asio::use_awaitable);
    co_await stream.async_connect(found, asio::use_awaitable);
}

TlsStream MakeTlsStream(const std::string& host) {
    static asio::ssl::context& context = *new asio::ssl::context([] {
        asio::ssl::context made(asio::ssl::context::tls_client);
        made.set_default_verify_paths();
        made.set_verify_mode(asio::ssl::verify_peer);
        return made;
    }());
    TlsStream stream(Context(), context);
    if (!SSL_set_tlsext_host_name(stream.native_handle(), host.c_str()))
        throw std::runtime_error("this host's name can't be used with a secure connection");
    stream.set_verify_callback(asio::ssl::host_name_verification(host));
    return stream;
}

std::string Reason(const std::exception& error) {
    if (const auto* system = dynamic_cast<const boost::system::system_error*>(&error)) return system->code().message();
    return error.what();
}

}  // namespace engine::net
