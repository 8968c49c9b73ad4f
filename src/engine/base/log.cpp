/*
 * Prints messages to standard error while that is switched on and keeps the latest ones in a list,
 * with one mutex over the list, the switch and the printing.
 */
#include "engine/base/log.h"

#include <cstdio>
#include <deque>
#include <mutex>

namespace engine {
namespace {

std::mutex guard;
std::deque<LogLine> lines;
bool onTerminal = true;
constexpr std::size_t kept = 1000;

}  // namespace

void Log(LogLevel level, std::string text) {
    const std::lock_guard lock(guard);
    if (onTerminal) {
        // Indexed by LogLevel, so the order must follow that enum.
        constexpr const char* names[] = {"", "warning: ", "error: "};
        std::fprintf(stderr, "%s%s\n", names[static_cast<int>(level)], text.c_str());
    }
    // This moves the text away, so printing has to come first.
    lines.push_back({level, std::move(text)});
    if (lines.size() > kept) lines.pop_front();
}

std::vector<LogLine> RecentLog() {
    const std::lock_guard lock(guard);
    return {lines.begin(), lines.end()};
}

void ClearLog() {
    const std::lock_guard lock(guard);
    lines.clear();
}

void ShowLogOnTerminal(bool show) {
    const std::lock_guard lock(guard);
    onTerminal = show;
}

}  // namespace engine
