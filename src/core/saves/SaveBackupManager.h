#pragma once

namespace core {

/// Keeps copies of the last four states of the save folder beside it: "save_backup_1", "save_backup_2" and so on.
struct SaveBackupManager {
    /// Takes one more, and gives up the oldest. Works on files alone, so it may run in the background.
    static void BackupSaveFiles();
    /// On a full disk, for the game that is being saved. False when there is none left.
    static bool GiveUpOldest();
};

}  // namespace core
