/*
 * Finds the data folder, keeps it, and reads whole files into memory. The search runs when
 * DataFolder() is called while no folder is set, and it leaves the version number alone.
 */
#include "engine/base/files.h"

#include "engine/base/log.h"

#include <cstdlib>
#include <fstream>

namespace engine {
namespace {

namespace fs = std::filesystem;
fs::path dataFolder;
int dataVersion = 0;

fs::path FindDataFolder() {
    if (const char* named = std::getenv("SCALE_STREET_DATA")) return named;
    std::error_code ignored;
    // The program's place goes before the working folder. A failed lookup gives an empty path,
    // which the inner loop skips.
    for (fs::path from : {fs::read_symlink("/proc/self/exe", ignored).parent_path(), fs::current_path(ignored)}) {
        for (; !from.empty(); from = from.parent_path()) {
            if (fs::is_directory(from / "data", ignored) && fs::is_directory(from / "src", ignored))
                return from / "data";
            // The parent of the root is the root itself, so the loop would never end without this.
            if (from == from.root_path()) break;
        }
    }
    throw FileError("The game's folder 'data' was not found; start the game from its own folder.");
}

template <class Bytes>
Bytes Read(const fs::path& file) {
    // Opened at its end, so that tellg gives the size to reserve.
    std::ifstream in(file, std::ios::binary | std::ios::ate);
    std::error_code ignored;
    if (!in || fs::is_directory(file, ignored)) throw FileError(Text("Can't read ", file.string()));
    Bytes bytes(static_cast<std::size_t>(in.tellg()), 0);
    in.seekg(0);
    if (!in.read(reinterpret_cast<char*>(bytes.data()), static_cast<std::streamsize>(bytes.size())))
        throw FileError(Text("Can't read ", file.string(), " to its end"));
    return bytes;
}

}  // namespace

const fs::path& DataFolder() {
    // Setting an empty path therefore makes the next call search again.
    if (dataFolder.empty()) dataFolder = FindDataFolder();
    return dataFolder;
}

void SetDataFolder(fs::path folder) {
    dataFolder = std::move(folder);
    ++dataVersion;
}

int DataVersion() { return dataVersion; }

std::string ReadText(const fs::path& file) { return Read<std::string>(file); }
std::vector<std::uint8_t> ReadBytes(const fs::path& file) { return Read<std::vector<std::uint8_t>>(file); }

}  // namespace engine
