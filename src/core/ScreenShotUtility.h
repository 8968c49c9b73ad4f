#pragma once

#include "engine/graphics/Picture.h"

#include <filesystem>

namespace core {

/// Files of pictures that the player takes. A camera takes them: camera->TakePicture(512, 512).
struct ScreenShotUtility {
    enum class Format { RAW, JPG, PNG, PPM };  // RAW: nothing but the pixels, four bytes each
    static inline Format format = Format::JPG;

    static std::filesystem::path Folder();
    /// Writes the picture beside the game, into a file of its own: "screen_512x512_0.jpg".
    static std::filesystem::path SaveTextureToFile(engine::Picture picture);
};

}  // namespace core
