#pragma once

#include "engine/base/files.h"

#include <cstdint>
#include <filesystem>
#include <span>
#include <string_view>

namespace engine {

/// Where the player's saves, settings and pictures lie: the folder that SetUserFolder named, else the one in the
/// variable SCALE_STREET_USER, else `scale-street` in the desktop's folder for programs' data. It may not exist yet.
std::filesystem::path UserFolder();
/// For tests and the command line. An empty path goes back to the usual folder.
void SetUserFolder(std::filesystem::path folder);
/// Whether it is another than the desktop's usual one; then nothing is kept outside it either.
bool IsUserFolderNamed();

/// Keeps the player's folder for this program until it ends, in whatever way. False when another program has it; two
/// would write over each other's files.
bool ClaimUserFolder();

/// A folder of this run alone, removed when the program ends.
const std::filesystem::path& TemporaryFolder();

enum class FileAccess { Everybody, OnlyUser };

/// There is no room left for a file.
class DiskFull : public FileError {
    using FileError::FileError;
};

/// Replaces a whole file, and makes its folder when there is none. Whatever happens meanwhile, a kill or a lost disk,
/// afterwards the file holds either all of the new bytes or all of the old ones. Throws FileError when it fails. Waits
/// for the disk: write large files in the Background.
void WriteFile(const std::filesystem::path& file, std::span<const std::uint8_t> bytes,
               FileAccess access = FileAccess::Everybody);
void WriteFile(const std::filesystem::path& file, std::string_view text, FileAccess access = FileAccess::Everybody);

}  // namespace engine
