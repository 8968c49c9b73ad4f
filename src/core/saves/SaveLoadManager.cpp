#include "core/saves/SaveLoadManager.h"

#include "core/saves/SaveBackupManager.h"
#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/storage/KeyValues.h"
#include "engine/storage/UserFiles.h"

#include <algorithm>
#include <ctime>
#include <iomanip>
#include <sstream>

namespace core {
namespace {

namespace fs = std::filesystem;

constexpr int slotCount = 10;

fs::path SlotIn(const fs::path& folder, int saveId) { return folder / engine::Text("Save ", saveId, ".sav"); }
fs::path Slot(int saveId) { return SlotIn(SaveLoadManager::GetSavePath(), saveId); }

/// What can't be looked at counts as absent.
bool Exists(const fs::path& file) {
    std::error_code ignored;
    return fs::exists(file, ignored);
}

bool HasSaveIn(const fs::path& folder) {
    const auto exists = [&](int slot) { return Exists(SlotIn(folder, slot)); };
    return exists(0) || exists(1) || exists(2) || exists(3);
}

/// Other editions keep theirs beside the player's folder: ".../scale-street Demo/Saves".
fs::path SavesOfEdition(const char* edition) { return engine::UserFolder().string() + " " + edition + "/Saves"; }

bool CopySavesFrom(const fs::path& folder) {
    bool complete = true;
    try {
        for (const auto& entry : fs::directory_iterator(folder)) {
            if (!entry.is_regular_file()) continue;
            try {
                const fs::path copy = SaveLoadManager::GetSavePath() / entry.path().filename();
                engine::WriteFile(copy, engine::ReadBytes(entry.path()));
                // "Continue" goes by it.
                std::error_code ignored;
                fs::last_write_time(copy, entry.last_write_time(ignored), ignored);
            } catch (const engine::FileError& e) {
                engine::LogError("A saved game of another edition isn't copied: ", e.what());
                complete = false;
            }
        }
    } catch (const fs::filesystem_error& e) {
        engine::LogError("A saved game of another edition isn't copied: ", e.what());
        complete = false;
    }
    return complete;
}

}  // namespace

fs::path SaveLoadManager::GetSavePath() { return engine::UserFolder() / "Saves"; }

int SaveLoadManager::LastSaveID() {
    if (engine::KeyValues::Has("lastSaveId")) return engine::KeyValues::GetInt("lastSaveId", -1);
    // The settings were lost.
    int newest = -1;
    fs::file_time_type latest = fs::file_time_type::min();
    for (int slot = 0; slot < slotCount; ++slot) {
        std::error_code missing;
        const auto written = fs::last_write_time(Slot(slot), missing);
        if (missing || written <= latest) continue;
        latest = written;
        newest = slot;
    }
    return newest;
}

bool SaveLoadManager::SaveFileExists(int saveId) { return Exists(Slot(saveId)); }
bool SaveLoadManager::HasAnySaveInFullVersion() { return HasSaveIn(GetSavePath()); }

int SaveLoadManager::GetEmptySaveSlot() {
    for (int slot = 0; slot < 3; ++slot)
        if (!SaveFileExists(slot)) return slot;
    return 0;
}

std::shared_ptr<engine::Background::Task> SaveLoadManager::SaveToFile(GameData game) {
    return engine::Background::Run([file = Slot(game.SaveId), game = std::move(game)] {
        for (;;) {
            try {
                return engine::WriteSaveFile(file, game);
            } catch (const engine::DiskFull&) {
                if (!SaveBackupManager::GiveUpOldest()) throw;
            }
        }
    });
}

std::optional<GameData> SaveLoadManager::LoadFromSaveFile(int saveId) {
    if (!SaveFileExists(saveId)) return {};
    try {
        GameData game;
        engine::ReadSaveFile(Slot(saveId), game);
        if (game.sceneData.Name.empty()) throw engine::FileError(Slot(saveId).string() + " holds no game");
        game.SaveId = saveId;  // a file that somebody renamed belongs to its new slot
        return game;
    } catch (const std::exception& e) {
        engine::LogError(e.what());
        return {};
    }
}

std::vector<GameData> SaveLoadManager::LoadAllSaves() {
    std::vector<GameData> all;
    for (int slot = 0; slot < slotCount; ++slot)
        if (auto game = LoadFromSaveFile(slot)) all.push_back(std::move(*game));
    return all;
}

bool SaveLoadManager::DeleteSaveFile(int saveId) {
    std::error_code failed;
    fs::remove(Slot(saveId), failed);
    if (failed) engine::LogError("Can't delete ", Slot(saveId).string(), ": ", failed.message());
    return !failed;
}

void SaveLoadManager::KeepCopy(const GameData& game) {
    const std::time_t saved = std::chrono::system_clock::to_time_t(game.DateTime);
    std::ostringstream name;
    name << "Save " << game.SaveId << " of " << std::put_time(std::gmtime(&saved), "%F %H-%M-%S") << ".sav";
    try {
        engine::WriteFile(GetSavePath() / name.str(), engine::ReadBytes(Slot(game.SaveId)));
    } catch (const engine::FileError& e) {
        engine::LogError("A game that couldn't be read whole isn't kept. ", e.what());
    }
}

void SaveLoadManager::CreateLogFile(std::string message) {
    std::replace(message.begin(), message.end(), '/', '_');
    try {
        engine::WriteFile(GetSavePath() / (message + ".messagefile"), std::string_view());
    } catch (const engine::FileError& e) {
        engine::LogError(e.what());
    }
}

bool SaveLoadManager::HasAnySaveInDemo() { return HasSaveIn(SavesOfEdition("Demo")); }
bool SaveLoadManager::HasAnySaveInPrologue() { return HasSaveIn(SavesOfEdition("Prologue")); }
bool SaveLoadManager::MoveDemoSaveFilesToFullVersion() { return CopySavesFrom(SavesOfEdition("Demo")); }
bool SaveLoadManager::MovePrologueSaveFilesToFullVersion() { return CopySavesFrom(SavesOfEdition("Prologue")); }

}  // namespace core
