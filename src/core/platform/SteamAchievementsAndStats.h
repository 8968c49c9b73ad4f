#pragma once

#include <string>

namespace core {

/// Counters over all games of this player, such as how many boxes were sold. They are kept on this computer only.
struct SteamAchievementsAndStats {
    static void AddStatInt(const std::string& name, int amount);
    static int StatInt(const std::string& name);
};

}  // namespace core
