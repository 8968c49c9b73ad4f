#pragma once

#include <atomic>
#include <cstddef>
#include <map>
#include <memory>
#include <string>
#include <string_view>

namespace engine {

using HttpHeaders = std::map<std::string, std::string>;

struct HttpRequest {
    std::string address;  // "https://example.org/users?id=3"; http works too
    std::string method = "GET";
    HttpHeaders headers;
    std::string body;
    float timeout = 15;                   // seconds for the whole exchange
    std::size_t largestReply = 16 << 20;  // bytes; a longer one is refused
};

/// What came back, once it has:
///
///     const auto reply = SendHttp({.address = clock + "/api/timezone/Etc/UTC"});
///     co_await reply;
///     if (reply->Succeeded()) ReadTime(reply->Body());
///     else LogWarning("No web clock: ", reply->Failure());
///
/// Redirects are replies like any other.
class HttpReply {
public:
    bool IsDone() const { return done.load(std::memory_order_acquire); }
    // Once it is done:
    bool Succeeded() const { return status >= 200 && status < 300; }
    int Status() const { return status; }  // 0: no reply came at all
    const std::string& Body() const { return body; }
    /// Why it didn't succeed: the trouble with the connection, or the status in words.
    const std::string& Failure() const { return failure; }

private:
    friend struct HttpExchange;
    int status = 0;
    std::string body, failure;
    std::atomic<bool> done = false;
};

std::shared_ptr<const HttpReply> SendHttp(HttpRequest request);

/// For values within an address or a form: everything but letters, digits and -._~ becomes %XX; and back.
std::string EncodeUrl(std::string_view text);
std::string DecodeUrl(std::string_view text);

}  // namespace engine
