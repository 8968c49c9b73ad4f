#include "core/saves/SaveBackupManager.h"

#include "core/saves/SaveLoadManager.h"
#include "engine/base/log.h"
#include "engine/storage/UserFiles.h"

#include <charconv>

namespace core {
namespace {

namespace fs = std::filesystem;

constexpr std::size_t maxBackups = 4;
constexpr std::string_view prefix = "save_backup_";

/// None for folders that are no backup of ours.
std::optional<int> ExtractBackupNumber(const fs::path& folder) {
    const std::string name = folder.filename();
    int number = 0;
    if (!name.starts_with(prefix)) return {};
    const char* end = name.data() + name.size();
    const auto [rest, fault] = std::from_chars(name.data() + prefix.size(), end, number);
    return fault == std::errc() && rest == end && number > 0 ? std::optional(number) : std::nullopt;
}

fs::path Parent() { return SaveLoadManager::GetSavePath().parent_path(); }
fs::path Unfinished() { return Parent() / "save_backup.part"; }

/// By their numbers, the oldest first.
std::map<int, fs::path> Backups() {
    std::map<int, fs::path> backups;
    for (const auto& entry : fs::directory_iterator(Parent()))
        if (const auto number = ExtractBackupNumber(entry.path()); number && entry.is_directory())
            backups[*number] = entry.path();
    return backups;
}

}  // namespace

bool SaveBackupManager::GiveUpOldest() {
    try {
        if (fs::remove_all(Unfinished()) > 0) return true;
        const std::map<int, fs::path> backups = Backups();
        if (backups.empty()) return false;
        engine::LogWarning("The disk is full; ", backups.begin()->second.string(), " makes room");
        return fs::remove_all(backups.begin()->second) > 0;
    } catch (const fs::filesystem_error& e) {
        engine::LogError("A backup can't make room: ", e.what());
        return false;
    }
}

void SaveBackupManager::BackupSaveFiles() {
    const fs::path saves = SaveLoadManager::GetSavePath(), unfinished = Unfinished();
    if (!fs::is_directory(saves)) return engine::LogError("Save folder does not exist: ", saves.string());
    try {
        const std::map<int, fs::path> backups = Backups();
        // It gets its name once it is complete, and only then may an old one go.
        fs::remove_all(unfinished);
        fs::create_directory(unfinished);
        for (const auto& entry : fs::directory_iterator(saves))
            if (entry.is_regular_file()) fs::copy_file(entry.path(), unfinished / entry.path().filename());
        const int next = backups.empty() ? 1 : backups.rbegin()->first + 1;
        fs::rename(unfinished, Parent() / engine::Text(prefix, next));
        if (backups.size() >= maxBackups) fs::remove_all(backups.begin()->second);
    } catch (const fs::filesystem_error& e) {
        std::error_code ignored;
        fs::remove_all(unfinished, ignored);  // on a full disk the next save needs the room
        engine::LogError("An error occurred while creating the backup: ", e.what());
    }
}

}  // namespace core
