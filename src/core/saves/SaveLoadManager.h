#pragma once

#include "core/saves/SaveableObject.h"
#include "engine/storage/Background.h"

#include <filesystem>
#include <map>
#include <optional>

namespace core {

struct SceneData {
    std::string Name;                                     // of the scene that was played
    std::map<std::string, SaveableObject::Data> Objects;  // by the text of their Guid
};
BOOST_DESCRIBE_STRUCT(SceneData, (), (Name, Objects))

/// What a slot file holds: one whole game.
struct GameData {
    int SaveId = 0;  // the slot
    core::SceneData sceneData;
    std::chrono::system_clock::time_point DateTime = std::chrono::system_clock::now();  // when it was saved
};
BOOST_DESCRIBE_STRUCT(GameData, (), (SaveId, sceneData, DateTime))

/// The numbered save slots on disk: "Saves/Save 2.sav" in the player's folder.
class SaveLoadManager {
public:
    static int LastSaveID();  // the slot last saved or loaded, -1 when there is none

    static bool SaveFileExists(int saveId);
    static bool HasSave(int saveId) { return SaveFileExists(saveId); }
    static bool HasAnySaveInFullVersion();  // in the slots 0 to 3
    /// What a new game takes: the first free one of the slots 0, 1 and 2, and 0 when none is free.
    static int GetEmptySaveSlot();

    /// Writes the game into the slot that it names, in the background. On a full disk backups make room for it.
    static std::shared_ptr<engine::Background::Task> SaveToFile(GameData game);
    /// None when there is no such file, or, with a line in the log, when it can't be read.
    static std::optional<GameData> LoadFromSaveFile(int saveId);
    /// All that can be read of the slots 0 to 9.
    static std::vector<GameData> LoadAllSaves();
    static bool DeleteSaveFile(int saveId);  // false, with a line in the log, when it is still there
    /// Before the next save writes over a slot of which something couldn't be read: "Save 2 of 2026-12-24
    /// 09-30-00.sav".
    static void KeepCopy(const GameData& game);

    static std::filesystem::path GetSavePath();
    /// An empty marker file, named by the message.
    static void CreateLogFile(std::string message);

    // Saves of the smaller editions, which lie in folders beside the player's.
    static bool HasAnySaveInDemo();
    static bool HasAnySaveInPrologue();
    /// Copies all files of that edition's save folder here. False, with lines in the log, when one couldn't be copied.
    static bool MoveDemoSaveFilesToFullVersion();
    static bool MovePrologueSaveFilesToFullVersion();
};

}  // namespace core
