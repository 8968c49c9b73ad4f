#pragma once

#include "engine/data/Type.h"

#include <filesystem>

namespace engine {

/// Reads a JSON file that may hold comments. Throws FileError, with file and line, when it is malformed or names the
/// same key twice.
Json ReadJson(const std::filesystem::path& file);

/// All *.json files below a folder, as paths relative to it without the ending, sorted. None when there is no folder.
std::vector<std::string> JsonFilesIn(const std::filesystem::path& folder);

}  // namespace engine
