#pragma once
// For the .cpp files of this folder: the thread on which everything is sent and received, and addresses.

#include <boost/asio/awaitable.hpp>
#include <boost/asio/co_spawn.hpp>
#include <boost/asio/detached.hpp>
#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/ssl/context.hpp>
#include <boost/asio/use_awaitable.hpp>
#include <boost/beast/core/tcp_stream.hpp>
#include <boost/beast/http/message.hpp>
#include <boost/beast/ssl/ssl_stream.hpp>

#include <map>
#include <string>

namespace engine::net {

namespace asio = boost::asio;
namespace beast = boost::beast;
namespace http = boost::beast::http;
using asio::ip::tcp;
using TlsStream = beast::ssl_stream<beast::tcp_stream>;

/// Everything that is posted or spawned here runs on the one network thread, which starts with the first use and ends
/// with the program.
asio::io_context& Context();

template <class T>
void Spawn(asio::awaitable<T> work) {
    asio::co_spawn(Context(), std::move(work), asio::detached);
}

/// "https://host:port/target". Throws std::invalid_argument when it is malformed or of a scheme that isn't asked for.
struct Address {
    Address(const std::string& text, std::string_view plainScheme, std::string_view secureScheme);

    bool secure;
    std::string host, port, target;
    std::string HostHeader() const;
};

/// Adds headers to a request or reply. Throws std::invalid_argument when one would smuggle in a further line.
void AddHeaders(http::fields& fields, const std::map<std::string, std::string>& headers);

/// Looks up the host and connects; the stream's own timeout counts.
asio::awaitable<void> Connect(beast::tcp_stream& stream, std::string host, std::string port);
/// A stream that insists on a certificate of that host.
TlsStream MakeTlsStream(const std::string& host);
/// An error for the log, without the source position that Boost puts behind it.
std::string Reason(const std::exception& error);

}  // namespace engine::net
