#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

namespace engine {

/// Lines of text over TCP, such as a chat. It opens by itself after it was made and closes when it is destroyed.
class LineConnection {
public:
    LineConnection(std::string host, std::uint16_t port);
    ~LineConnection();
    LineConnection(const LineConnection&) = delete;

    bool IsOpen() const;
    bool IsClosed() const;        // by either side, or it never opened; lines may still be waiting
    std::string Failure() const;  // why; empty after an orderly end

    /// The next line without its end. False when no whole line waits; never waits for one. Also false, once, after so
    /// many that somebody who sends without end would hold up the frame: the rest follows in the next.
    ///
    ///     while (chat.Read(line)) Show(line);  // each frame
    bool Read(std::string& line);
    static constexpr int mostInARow = 100;
    /// Sends a line; its end is added. Lines written before the connection is open wait for that.
    void Write(std::string_view line);

private:
    friend struct LineTalk;
    struct State;
    std::shared_ptr<State> state;
};

}  // namespace engine
