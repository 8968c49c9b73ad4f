#pragma once
// One log for the whole program: standard error, and a list that tests and the developer console read.

#include <sstream>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

enum class LogLevel { Info, Warning, Error };

struct LogLine {
    LogLevel level;
    std::string text;
};

/// Safe from any thread.
void Log(LogLevel level, std::string text);

template <class... Parts>
std::string Text(const Parts&... parts) {
    std::ostringstream out;
    (out << ... << parts);
    return std::move(out).str();
}

template <class... Parts>
void LogInfo(const Parts&... parts) {
    Log(LogLevel::Info, Text(parts...));
}
template <class... Parts>
void LogWarning(const Parts&... parts) {
    Log(LogLevel::Warning, Text(parts...));
}
template <class... Parts>
void LogError(const Parts&... parts) {
    Log(LogLevel::Error, Text(parts...));
}

/// The last thousand lines, oldest first.
std::vector<LogLine> RecentLog();
void ClearLog();
/// Tests that provoke errors keep them off the terminal.
void ShowLogOnTerminal(bool show);

}  // namespace engine
