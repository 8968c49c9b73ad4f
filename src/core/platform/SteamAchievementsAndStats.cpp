/*
 * Stores each counter in KeyValues under its name with "STAT:" in front, and adds by reading the
 * value and writing back the sum.
 */
#include "core/platform/SteamAchievementsAndStats.h"

#include "engine/storage/KeyValues.h"

namespace core {

using engine::KeyValues;

int SteamAchievementsAndStats::StatInt(const std::string& name) { return KeyValues::GetInt("STAT:" + name); }

void SteamAchievementsAndStats::AddStatInt(const std::string& name, int amount) {
    KeyValues::SetInt("STAT:" + name, StatInt(name) + amount);
}

}  // namespace core
