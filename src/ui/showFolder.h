#pragma once

#include <filesystem>

namespace ui {

/// For files that the player has just made: opens their folder, or says where it is.
void ShowFolder(const std::filesystem::path& folder);

}  // namespace ui
