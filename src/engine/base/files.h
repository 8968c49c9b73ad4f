#pragma once
// Where the game's own files lie, and reading them. The player's files are storage/'s business.

#include <filesystem>
#include <stdexcept>
#include <string>
#include <vector>

namespace engine {

/// A file that is missing, unreadable or malformed; the message names the file and says what is wrong.
class FileError : public std::runtime_error {
    using std::runtime_error::runtime_error;
};

/// The folder `data/`: the one named by SCALE_STREET_DATA, else the nearest above the program or the working folder.
const std::filesystem::path& DataFolder();
/// Tests point the game at a folder of their own.
void SetDataFolder(std::filesystem::path folder);
/// Another number after each SetDataFolder: whoever keeps what it has read there starts afresh when this has changed.
int DataVersion();

std::string ReadText(const std::filesystem::path& file);
std::vector<std::uint8_t> ReadBytes(const std::filesystem::path& file);

}  // namespace engine
