#pragma once

#include "engine/net/Http.h"

#include <cstdint>

namespace engine {

/// Waits on this machine, and for nobody outside it, until a browser asks for one page; shows that page and is done.
///
///     listener = std::make_unique<OneRequestListener>(8081, "<h2>You can go back to the game.</h2>");
///     co_await Until([this] { return listener->IsDone(); });
///     const std::string token = listener->Query("token");
class OneRequestListener {
public:
    /// With port 0 the system picks a free one.
    OneRequestListener(std::uint16_t port, std::string page, HttpHeaders headers = {});
    ~OneRequestListener();  // stops listening
    OneRequestListener(const OneRequestListener&) = delete;

    std::uint16_t Port() const;  // 0 when it can't listen
    bool IsDone() const;
    std::string Failure() const;  // why it could not listen; empty when a request came
    std::string Target() const;   // what was asked for: "/?token=abc"
    /// The decoded value of that name behind the "?", or an empty text.
    std::string Query(std::string_view name) const;

private:
    friend struct OneRequestTalk;
    struct State;
    std::shared_ptr<State> state;
};

}  // namespace engine
