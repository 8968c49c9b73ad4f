#include "engine/storage/UserFiles.h"

#include "engine/base/files.h"
#include "engine/base/log.h"

#include <fcntl.h>
#include <pwd.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
#include <csignal>
#include <cstdlib>
#include <cstring>
#include <mutex>
#include <utility>
#include <vector>

namespace engine {
namespace {

namespace fs = std::filesystem;

std::mutex guard;
fs::path named;

/// A variable that holds a folder; the desktop's rules say that one that isn't absolute is to be ignored.
fs::path FolderIn(const char* variable) {
    const char* text = std::getenv(variable);
    const fs::path folder = text ? text : "";
    return folder.is_absolute() ? folder : fs::path();
}

class OpenFile {
public:
    OpenFile(const fs::path& path, int flags, mode_t mode = 0) : number(open(path.c_str(), flags | O_CLOEXEC, mode)) {}
    ~OpenFile() {
        if (number >= 0) close(number);
    }
    OpenFile(OpenFile&& other) noexcept : number(std::exchange(other.number, -1)) {}

    int number;
};

// A file that may not grow any further is a write that fails, no reason to end the program.
[[maybe_unused]] const auto survivesLimits = std::signal(SIGXFSZ, SIG_IGN);

[[noreturn]] void Fail(const fs::path& file) {
    const int reason = errno;
    const std::string text = Text("Can't write ", file.string(), ": ", std::strerror(reason));
    if (reason == ENOSPC || reason == EDQUOT) throw DiskFull(text);
    throw FileError(text);
}

/// What was chosen for this run, or nothing.
fs::path NamedFolder() {
    const std::lock_guard lock(guard);
    return named.empty() ? FolderIn("SCALE_STREET_USER") : named;
}

/// Opened so that no other thread or program writes it at the same time.
OpenFile OpenAlone(const fs::path& part, mode_t mode) {
    for (;;) {
        OpenFile file(part, O_WRONLY | O_CREAT, mode);
        if (file.number < 0) Fail(part);
        while (flock(file.number, LOCK_EX) != 0 && errno == EINTR) {}
        // Whoever had it before may have finished it, so that this one now has another name.
        struct stat mine {
        }, there{};
        if (fstat(file.number, &mine) == 0 && stat(part.c_str(), &there) == 0 && mine.st_ino == there.st_ino) {
            fchmod(file.number, mode);
            return file;
        }
    }
}

}  // namespace

fs::path UserFolder() {
    if (const fs::path chosen = NamedFolder(); !chosen.empty()) return chosen;
    if (const fs::path data = FolderIn("XDG_DATA_HOME"); !data.empty()) return data / "scale-street";
    fs::path home = FolderIn("HOME");
    if (const passwd* user = home.empty() ? getpwuid(getuid()) : nullptr) home = user->pw_dir;
    return home / ".local/share/scale-street";
}

void SetUserFolder(fs::path folder) {
    const std::lock_guard lock(guard);
    named = std::move(folder);
}

bool IsUserFolderNamed() { return !NamedFolder().empty(); }

bool ClaimUserFolder() {
    std::error_code ignored;
    fs::create_directories(UserFolder(), ignored);
    OpenFile mark(UserFolder() / "running", O_RDWR | O_CREAT, 0644);
    if (mark.number < 0) return true;  // where nothing can be written there is nothing to lose
    if (flock(mark.number, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK) return false;
    static std::vector<OpenFile> claimed;
    claimed.push_back(std::move(mark));
    return true;
}

const fs::path& TemporaryFolder() {
    struct Folder {
        fs::path path;
        pid_t owner = getpid();  // a child process must not remove it
        Folder() {
            std::string name = (fs::temp_directory_path() / "scale-street-XXXXXX").string();
            if (!mkdtemp(name.data())) Fail(name);
            path = name;
        }
        ~Folder() {
            std::error_code ignored;
            if (getpid() == owner) fs::remove_all(path, ignored);
        }
    };
    static const Folder folder;
    return folder.path;
}

void WriteFile(const fs::path& file, std::span<const std::uint8_t> bytes, FileAccess access) {
    std::error_code exists;
    const fs::path folder = file.has_parent_path() ? file.parent_path() : fs::path(".");
    fs::create_directories(folder, exists);
    const fs::path part = file.string() + ".part";
    const OpenFile out = OpenAlone(part, access == FileAccess::OnlyUser ? 0600 : 0644);
    const auto failed = [&] {
        const int reason = errno;
        unlink(part.c_str());
        errno = reason;
        Fail(file);
    };
    if (ftruncate(out.number, 0) != 0) failed();
    while (!bytes.empty()) {
        const ssize_t written = write(out.number, bytes.data(), bytes.size());
        if (written < 0 && errno != EINTR) failed();
        if (written > 0) bytes = bytes.subspan(static_cast<std::size_t>(written));
    }
    if (fsync(out.number) != 0 || rename(part.c_str(), file.c_str()) != 0) failed();
    // The new name, too, must have reached the disk.
    const OpenFile names(folder, O_RDONLY | O_DIRECTORY);
    if (names.number >= 0) fsync(names.number);
}

void WriteFile(const fs::path& file, std::string_view text, FileAccess access) {
    WriteFile(file, {reinterpret_cast<const std::uint8_t*>(text.data()), text.size()}, access);
}

}  // namespace engine
