#include "engine/net/OneRequestListener.h"

#include "engine/net/NetThread.h"

#include <boost/asio/post.hpp>
#include <boost/beast/core/flat_buffer.hpp>
#include <boost/beast/http.hpp>

#include <chrono>
#include <future>
#include <mutex>

namespace engine {

using namespace net;

struct OneRequestListener::State {
    mutable std::mutex guard;
    bool done = false;
    std::string failure, target;

    std::uint16_t port = 0;
    tcp::acceptor acceptor{Context()};  // the network thread's own once it listens
};

/// Several may call at once, and some say nothing: whoever asks first counts.
struct OneRequestTalk {
    using State = std::shared_ptr<OneRequestListener::State>;

    static asio::awaitable<void> Run(std::string page, HttpHeaders headers, State state) {
        try {
            for (;;) {
                tcp::socket caller(Context());
                co_await state->acceptor.async_accept(caller, asio::use_awaitable);
                Spawn(Answer(std::move(caller), page, headers, state));
            }
        } catch (const std::exception& e) {
            Finish(*state, Reason(e), "");
        }
    }

    static asio::awaitable<void> Answer(tcp::socket caller, std::string page, HttpHeaders headers, State state) {
        beast::tcp_stream stream(std::move(caller));
        stream.expires_after(std::chrono::seconds(5));
        beast::flat_buffer buffer;
        http::request<http::string_body> request;
        co_await http::async_read(stream, buffer, request, asio::use_awaitable);
        http::response<http::string_body> reply(http::status::ok, 11, page);
        reply.set(http::field::content_type, "text/html; charset=utf-8");
        reply.set(http::field::connection, "close");
        AddHeaders(reply, headers);
        reply.prepare_payload();
        co_await http::async_write(stream, reply, asio::use_awaitable);
        beast::error_code ignored;
        stream.socket().shutdown(tcp::socket::shutdown_send, ignored);
        Finish(*state, "", std::string(request.target()));
    }

    static void Finish(OneRequestListener::State& state, const std::string& failure, const std::string& target) {
        const std::lock_guard lock(state.guard);
        if (std::exchange(state.done, true)) return;
        state.failure = failure;
        state.target = target;
        beast::error_code ignored;
        state.acceptor.close(ignored);
    }
};

OneRequestListener::OneRequestListener(std::uint16_t port, std::string page, HttpHeaders headers)
    : state(std::make_shared<State>()) {
    try {
        http::fields checked;
        AddHeaders(checked, headers);
        const tcp::endpoint here(asio::ip::address_v4::loopback(), port);
        state->acceptor.open(here.protocol());
        state->acceptor.set_option(tcp::acceptor::reuse_address(true));
        state->acceptor.bind(here);
        state->acceptor.listen();
        state->port = state->acceptor.local_endpoint().port();
    } catch (const std::exception& e) {
        state->failure = Reason(e);
        state->done = true;
        return;
    }
    Spawn(OneRequestTalk::Run(std::move(page), std::move(headers), state));
}

OneRequestListener::~OneRequestListener() {
    const auto closed = std::make_shared<std::promise<void>>();
    asio::post(Context(), [state = state, closed] {
        beast::error_code ignored;
        state->acceptor.close(ignored);
        closed->set_value();
    });
    // The next one may want the same port at once. At the end of the program that thread may be gone.
    closed->get_future().wait_for(std::chrono::seconds(1));
}

std::uint16_t OneRequestListener::Port() const { return state->port; }

bool OneRequestListener::IsDone() const {
    const std::lock_guard lock(state->guard);
    return state->done;
}

std::string OneRequestListener::Failure() const {
    const std::lock_guard lock(state->guard);
    return state->failure;
}

std::string OneRequestListener::Target() const {
    const std::lock_guard lock(state->guard);
    return state->target;
}

std::string OneRequestListener::Query(std::string_view name) const {
    const std::string target = Target();
    std::string_view rest = target;
    rest.remove_prefix(std::min(rest.find('?'), rest.size()));
    while (!rest.empty()) {
        rest.remove_prefix(1);  // ? or &
        const std::string_view pair = rest.substr(0, rest.find('&'));
        rest.remove_prefix(pair.size());
        if (pair.starts_with(name) && pair.substr(name.size()).starts_with('='))
            return DecodeUrl(pair.substr(name.size() + 1));
    }
    return "";
}

}  // namespace engine
