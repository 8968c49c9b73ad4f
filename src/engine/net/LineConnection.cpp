#include "engine/net/LineConnection.h"

#include "engine/net/NetThread.h"

#include <sys/socket.h>
#include <unistd.h>

#include <cerrno>
#include <cstring>
#include <mutex>

namespace engine {

using namespace net;

/// The network thread only opens the socket. After that the main thread asks it for what has arrived, so that an idle
/// game lets the sender wait instead of piling up lines.
struct LineConnection::State {
    std::mutex guard;
    int socket = -1;
    bool closed = false;
    std::string failure;

    // The main thread's own:
    std::string received, unsent;
    int inARow = 0;

    ~State() {
        if (socket >= 0) close(socket);
    }
    void End(const std::string& why) {
        if (socket >= 0) close(std::exchange(socket, -1));
        closed = true;
        failure = why;
    }
    void Send() {
        if (socket < 0) return;
        while (!unsent.empty()) {
            const ssize_t sent = send(socket, unsent.data(), unsent.size(), MSG_DONTWAIT | MSG_NOSIGNAL);
            if (sent < 0 && errno == EINTR) continue;
            if (sent < 0 && errno != EAGAIN) End(std::strerror(errno));
            if (sent < 0) return;
            unsent.erase(0, static_cast<std::size_t>(sent));
        }
    }
    bool Take(std::string& line) {
        constexpr std::size_t longest = 1 << 16;
        std::size_t end = received.find('\n');
        while (end == std::string::npos && socket >= 0) {
            char piece[4096];
            const ssize_t size = recv(socket, piece, sizeof piece, MSG_DONTWAIT);
            if (size < 0 && errno == EINTR) continue;
            if (size < 0 && errno == EAGAIN) return false;
            if (size <= 0) {
                End(size < 0 ? std::strerror(errno) : "");
                break;
            }
            const std::size_t before = received.size();
            received.append(piece, static_cast<std::size_t>(size));
            end = received.find('\n', before);
            if (end == std::string::npos && received.size() > longest) {
                received.clear();
                End("the other side sends lines without an end");
            }
        }
        if (end == std::string::npos) return false;
        line = received.substr(0, end);
        received.erase(0, end + 1);
        if (line.ends_with('\r')) line.pop_back();
        return true;
    }
};

struct LineTalk {
    static asio::awaitable<void> Open(std::string host, std::uint16_t port,
                                      std::shared_ptr<LineConnection::State> state) {
        std::string failure;
        int opened = -1;
        try {
            beast::tcp_stream stream(Context());
            stream.expires_after(std::chrono::seconds(30));
            co_await Connect(stream, host, std::to_string(port));
            opened = stream.release_socket().release();
        } catch (const std::exception& e) {
            failure = Reason(e);
        }
        const std::lock_guard lock(state->guard);
        if (opened >= 0) state->socket = opened;
        else state->End(failure);
    }
};

LineConnection::LineConnection(std::string host, std::uint16_t port) : state(std::make_shared<State>()) {
    Spawn(LineTalk::Open(std::move(host), port, state));
}

LineConnection::~LineConnection() = default;

bool LineConnection::IsOpen() const {
    const std::lock_guard lock(state->guard);
    return state->socket >= 0;
}

bool LineConnection::IsClosed() const {
    const std::lock_guard lock(state->guard);
    return state->closed;
}

std::string LineConnection::Failure() const {
    const std::lock_guard lock(state->guard);
    return state->failure;
}

bool LineConnection::Read(std::string& line) {
    const std::lock_guard lock(state->guard);
    state->Send();
    if (++state->inARow <= mostInARow && state->Take(line)) return true;
    state->inARow = 0;
    return false;
}

void LineConnection::Write(std::string_view line) {
    const std::lock_guard lock(state->guard);
    if (state->closed) return;
    state->unsent.append(line).append("\r\n");
    state->Send();
}

}  // namespace engine
