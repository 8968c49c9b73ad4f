#pragma once

#include <string>
#include <string_view>

namespace engine {

/// Numbers and texts by name that hold for all games of this player: settings, keys, the last save.
///
///     KeyValues::SetInt("lastSaveId", 2);
///     KeyValues::Save();                                   // now; else at the end of the program
///     const int last = KeyValues::GetInt("lastSaveId", -1);
///
/// Asking for another kind than the stored one gives the fallback. Main thread only.
class KeyValues {
public:
    static bool Has(std::string_view key);
    static int GetInt(std::string_view key, int fallback = 0);
    static float GetFloat(std::string_view key, float fallback = 0);
    static std::string GetText(std::string_view key, std::string_view fallback = {});

    static void SetInt(std::string_view key, int value);
    static void SetFloat(std::string_view key, float value);
    static void SetText(std::string_view key, std::string_view value);
    static void Remove(std::string_view key);
    static void RemoveAll();

    /// Writes what has changed, in the background. When that fails it is tried again at the end of the program.
    static void Save();

    enum class Trouble { None, Damaged, NotStored };
    /// What the player should be told; each kind once.
    static Trouble TakeTrouble();
};

}  // namespace engine
