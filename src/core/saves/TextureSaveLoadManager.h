#pragma once

#include "engine/graphics/Image.h"

#include <filesystem>
#include <span>

namespace core {

/// Pictures that the player brought in or painted, as files.
struct TextureSaveLoadManager {
    /// The bytes of a whole PNG or JPEG file. Throws FileError when they can't be written.
    static void SaveTexture(std::span<const std::uint8_t> bytes, const std::filesystem::path& path);
    /// Null, with a line in the log, when there is no such picture.
    static std::shared_ptr<engine::Image> LoadTexture(const std::filesystem::path& path);
    static void DeleteTexture(const std::filesystem::path& path);
};

}  // namespace core
