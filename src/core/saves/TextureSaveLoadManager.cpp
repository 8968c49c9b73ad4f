#include "core/saves/TextureSaveLoadManager.h"

#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/storage/UserFiles.h"

namespace core {

void TextureSaveLoadManager::SaveTexture(std::span<const std::uint8_t> bytes, const std::filesystem::path& path) {
    engine::WriteFile(path, bytes);
}

std::shared_ptr<engine::Image> TextureSaveLoadManager::LoadTexture(const std::filesystem::path& path) {
    if (!std::filesystem::exists(path)) {
        engine::LogError("Texture not found: ", path.string());
        return nullptr;
    }
    try {
        return engine::Image::Make(engine::Picture::Load(path));
    } catch (const engine::FileError& e) {
        engine::LogError(e.what());
        return nullptr;
    }
}

void TextureSaveLoadManager::DeleteTexture(const std::filesystem::path& path) {
    std::error_code failed;
    if (std::filesystem::remove(path, failed)) engine::LogInfo("Silindi: ", path.string());
    else engine::LogError("There is no such picture to delete: ", path.string(), failed ? " " + failed.message() : "");
}

}  // namespace core
