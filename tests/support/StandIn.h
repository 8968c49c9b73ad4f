#pragma once
// The other side of a connection, played on this machine, and programs of the desktop that only write down how they
// were called.

#include "engine/base/files.h"
#include "engine/net/NetThread.h"
#include "engine/storage/UserFiles.h"

#include <gtest/gtest.h>

#include <chrono>
#include <cstdlib>
#include <functional>
#include <thread>

inline bool Waited(const std::function<bool()>& until) {
    for (int i = 0; i < 10000; ++i) {
        if (until()) return true;
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return false;
}

/// Serves one caller after the other.
class StandIn {
public:
    explicit StandIn(std::function<void(engine::net::tcp::socket)> serve)
        : thread([this, serve = std::move(serve)] {
              for (;;) {
                  engine::net::beast::error_code closed;
                  engine::net::tcp::socket caller = acceptor.accept(closed);
                  if (closed) return;
                  try {
                      serve(std::move(caller));
                  } catch (const std::exception&) {  // the caller hung up
                  }
              }
          }) {}
    ~StandIn() {
        shutdown(acceptor.native_handle(), SHUT_RDWR);
        thread.join();
    }
    std::string Port() const { return std::to_string(acceptor.local_endpoint().port()); }

private:
    engine::net::asio::io_context context;
    engine::net::tcp::acceptor acceptor{context, {engine::net::asio::ip::address_v4::loopback(), 0}};
    std::thread thread;
};

/// While it lives, programs are looked for in the user's folder first.
class PretendedDesktop {
public:
    PretendedDesktop() { setenv("PATH", (engine::UserFolder().string() + ":/bin:/usr/bin").c_str(), 1); }
    ~PretendedDesktop() { setenv("PATH", path.c_str(), 1); }

    /// A program that writes down how it was called.
    static void Pretend(const std::string& program, const std::string& does = "") {
        const std::string folder = engine::UserFolder().string();
        engine::WriteFile(engine::UserFolder() / program, "#!/bin/sh\nprintf '%s\\n' \"$@\" > '" + folder +
                                                              "/called.part'\nmv '" + folder + "/called.part' '" +
                                                              folder + "/called'\n" + does + "\n");
        std::filesystem::permissions(engine::UserFolder() / program, std::filesystem::perms::owner_all);
    }
    static std::string Called() {
        EXPECT_TRUE(Waited([] { return std::filesystem::exists(engine::UserFolder() / "called"); }));
        const std::string words = engine::ReadText(engine::UserFolder() / "called");
        std::filesystem::remove(engine::UserFolder() / "called");
        return words;
    }

private:
    std::string path = std::getenv("PATH");
};
