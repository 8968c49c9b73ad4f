#include "engine/net/Desktop.h"

#include "engine/base/log.h"

#include <fcntl.h>
#include <poll.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <csignal>
#include <sstream>

namespace engine {
namespace {

/// Starts a program of the desktop, without a shell, so that no argument can mean anything else. With `output` its
/// standard output can be read there. 0 when there is no such program.
pid_t Start(const std::vector<std::string>& words, int* output) {
    std::vector<char*> arguments;
    for (const std::string& word : words) arguments.push_back(const_cast<char*>(word.c_str()));
    arguments.push_back(nullptr);
    int ends[2] = {-1, -1};
    if (output && pipe2(ends, O_CLOEXEC) != 0) return 0;
    posix_spawn_file_actions_t actions;
    posix_spawn_file_actions_init(&actions);
    if (output) posix_spawn_file_actions_adddup2(&actions, ends[1], STDOUT_FILENO);
    posix_spawn_file_actions_addclosefrom_np(&actions, STDERR_FILENO + 1);  // connections of the game
    pid_t process = 0;
    if (posix_spawnp(&process, arguments[0], &actions, nullptr, arguments.data(), environ) != 0) process = 0;
    posix_spawn_file_actions_destroy(&actions);
    if (!output) return process;
    close(ends[1]);
    if (process) *output = ends[0];
    else close(ends[0]);
    return process;
}

/// Cameras write ".JPG" as well: ".jpg" becomes ".[jJ][pP][gG]".
std::string InAnyCase(const std::string& ending) {
    std::string pattern;
    for (const char c : ending) pattern += c >= 'a' && c <= 'z' ? Text('[', c, char(c - 'a' + 'A'), ']') : Text(c);
    return pattern;
}

std::vector<std::string> ForZenity(const FileQuestion& question) {
    std::vector<std::string> words{"zenity", "--file-selection", "--separator=\n", "--title=" + question.title};
    if (question.save) words.insert(words.end(), {"--save", "--confirm-overwrite"});
    if (question.several) words.emplace_back("--multiple");
    std::error_code ignored;
    const bool isFolder = std::filesystem::is_directory(question.folder, ignored);
    if (!question.folder.empty()) words.push_back("--filename=" + question.folder.string() + (isFolder ? "/" : ""));
    for (const FileQuestion::Filter& filter : question.filters) {
        std::string patterns;
        for (const std::string& ending : filter.endings) patterns += " *" + InAnyCase(ending);
        words.push_back("--file-filter=" + filter.name + " |" + patterns);
    }
    return words;
}

std::vector<std::string> ForKdialog(const FileQuestion& question) {
    std::vector<std::string> words{"kdialog", "--title", question.title};
    if (question.several) words.insert(words.end(), {"--multiple", "--separate-output"});
    words.emplace_back(question.save ? "--getsavefilename" : "--getopenfilename");
    words.push_back(question.folder.empty() ? "." : question.folder.string());
    std::string filters;
    for (const FileQuestion::Filter& filter : question.filters) {
        filters += (filters.empty() ? "" : "\n") + filter.name + " (";
        for (const std::string& ending : filter.endings) filters += (filters.ends_with('(') ? "*" : " *") + ending;
        filters += ')';
    }
    if (!filters.empty()) words.push_back(filters);
    return words;
}

bool LetDesktopOpen(const std::string& what) {
    static std::vector<pid_t> started;
    std::erase_if(started, [](pid_t process) { return waitpid(process, nullptr, WNOHANG) != 0; });
    const pid_t process = Start({"xdg-open", what}, nullptr);
    if (!process) {
        LogError("There is no program to open ", what, " with; the package xdg-utils has one.");
        return false;
    }
    started.push_back(process);
    return true;
}

}  // namespace

bool OpenInBrowser(const std::string& address) {
    const bool isWeb = address.starts_with("https://") || address.starts_with("http://");
    if (!isWeb || std::any_of(address.begin(), address.end(), [](char c) { return c > 0 && c <= ' '; })) {
        LogError("'", address, "' is no web address and isn't opened.");
        return false;
    }
    return LetDesktopOpen(address);
}

bool OpenFolder(const std::filesystem::path& folder) {
    if (std::error_code ignored; std::filesystem::is_directory(folder, ignored))
        return LetDesktopOpen(std::filesystem::absolute(folder).string());
    LogError("There is no folder ", folder.string(), " to open.");
    return false;
}

std::shared_ptr<FileChoice> AskForFile(const FileQuestion& question) {
    const auto choice = std::make_shared<FileChoice>();
    choice->process = Start(ForZenity(question), &choice->pipe);
    if (!choice->process) choice->process = Start(ForKdialog(question), &choice->pipe);
    if (choice->process) fcntl(choice->pipe, F_SETFL, O_NONBLOCK);
    else choice->failure = "There is no window for choosing files; the package zenity has one.";
    return choice;
}

bool FileChoice::IsDone() {
    if (!process) return true;
    char piece[4096];
    ssize_t size;
    while ((size = read(pipe, piece, sizeof piece)) > 0) output.append(piece, static_cast<std::size_t>(size));
    if (size < 0) return false;  // nothing yet
    int status = 0;
    waitpid(process, &status, 0);
    process = 0;
    close(pipe);
    std::istringstream lines(output);
    for (std::string line; WIFEXITED(status) && WEXITSTATUS(status) == 0 && std::getline(lines, line);)
        if (!line.empty()) files.emplace_back(line);
    return true;
}

FileChoice::~FileChoice() {
    if (!process) return;
    kill(process, SIGTERM);
    waitpid(process, nullptr, 0);
    close(pipe);
}

}  // namespace engine
