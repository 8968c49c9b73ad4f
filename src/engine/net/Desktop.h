#pragma once

#include <filesystem>
#include <memory>
#include <string>
#include <vector>

namespace engine {

/// Shows a web address (http or https) in the player's browser. False, with a line in the log, when that can't be done.
bool OpenInBrowser(const std::string& address);
/// The same for a folder, in the desktop's window for files.
bool OpenFolder(const std::filesystem::path& folder);

struct FileQuestion {
    std::string title;
    bool save = false;             // for a new file; else for one that exists
    bool several = false;          // more than one may be chosen
    std::filesystem::path folder;  // where to begin; with a file's name it is proposed
    struct Filter {
        std::string name;                  // "Pictures"
        std::vector<std::string> endings;  // ".png", ".jpg", which capitals fit, too; "" fits all files
    };
    std::vector<Filter> filters;  // none: all files
};

/// The desktop's window for choosing files. The game goes on meanwhile.
///
///     const auto choice = AskForFile({.title = "Import a picture", .filters = {{"Pictures", {".png", ".jpg"}}}});
///     co_await choice;
///     if (!choice->Files().empty()) Import(choice->Files().front());
class FileChoice {
public:
    ~FileChoice();  // closes the window
    bool IsDone();
    const std::vector<std::filesystem::path>& Files() const { return files; }  // none when the player cancelled
    /// Why there was no window to choose in; empty when there was one.
    const std::string& Failure() const { return failure; }

private:
    friend std::shared_ptr<FileChoice> AskForFile(const FileQuestion& question);
    std::vector<std::filesystem::path> files;
    std::string failure, output;
    int process = 0, pipe = -1;
};
std::shared_ptr<FileChoice> AskForFile(const FileQuestion& question);

}  // namespace engine
