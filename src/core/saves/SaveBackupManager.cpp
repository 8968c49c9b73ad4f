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

}  // namespace

void SaveBackupManager::BackupSaveFiles() {
    const fs::path saves = SaveLoadManager::GetSavePath(), parent = saves.parent_path();
    const fs::path unfinished = parent / "save_backup.part";
    if (!fs::is_directory(saves)) return engine::LogError("Save folder does not exist: ", saves.string());
    try {
        std::map<int, fs::path> backups;
        for (const auto& entry : fs::directory_iterator(parent))
            if (const auto number = ExtractBackupNumber(entry.path()); number && entry.is_directory())
                backups[*number] = entry.path();

        // It gets its name once it is complete, and only then may an old one go.
        fs::remove_all(unfinished);
        fs::create_directory(unfinished);
        for (const auto& entry : fs::directory_iterator(saves))
            if (entry.is_regular_file()) fs::copy_file(entry.path(), unfinished / entry.path().filename());
        const int next = backups.empty() ? 1 : backups.rbegin()->first + 1;
        fs::rename(unfinished, parent / engine::Text(prefix, next));
        if (backups.size() >= maxBackups) fs::remove_all(backups.begin()->second);
    } catch (const fs::filesystem_error& e) {
        std::error_code ignored;
        fs::remove_all(unfinished, ignored);  // on a full disk the next save needs the room
        engine::LogError("An error occurred while creating the backup: ", e.what());
    }
}

}  // namespace core
