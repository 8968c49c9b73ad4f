/*
 * Chooses a free file name at once, then leaves encoding and writing to a background job. The
 * caller therefore has the path before the file need exist. The static format decides both the
 * extension and the encoder.
 */
#include "core/ScreenShotUtility.h"

#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/storage/Background.h"
#include "engine/storage/UserFiles.h"

namespace core {

namespace fs = std::filesystem;
using engine::Picture;

namespace {

std::vector<std::uint8_t> Encode(const Picture& picture, ScreenShotUtility::Format format) {
    using enum ScreenShotUtility::Format;
    if (format == JPG) return picture.EncodeJpeg();
    if (format == PNG) return picture.EncodePng();
    if (format == RAW) return picture.pixels;
    // A 2x1 picture gets the header "P6", "2 1", "255", followed by six bytes of colour.
    const std::string header = engine::Text("P6\n", picture.width, " ", picture.height, "\n255\n");
    std::vector<std::uint8_t> bytes(header.begin(), header.end());
    // Pixels have four bytes, PPM has room for three, so the fourth is dropped.
    for (std::size_t i = 0; i < picture.pixels.size(); i += 4)
        bytes.insert(bytes.end(), &picture.pixels[i], &picture.pixels[i] + 3);
    return bytes;
}

}  // namespace

fs::path ScreenShotUtility::Folder() { return engine::UserFolder() / "screenshots"; }

fs::path ScreenShotUtility::SaveTextureToFile(Picture picture) {
    static int counter = 0;  // a file that is still being written has its number, too
    // Indexed by the value of Format, so both must keep the same order: JPG is 1 and gives "jpg".
    constexpr const char* extensions[] = {"raw", "jpg", "png", "ppm"};
    fs::path file;
    // The counter begins at 0 in each run of the game; with files 0 and 1 left from before, this
    // stops at 2.
    do
        file = Folder() / engine::Text("screen_", picture.width, "x", picture.height, "_", counter++, ".",
                                       extensions[static_cast<int>(format)]);
    while (fs::exists(file));
    // The job owns copies of path and format, so a later change of the static format cannot part
    // extension and content.
    engine::Background::Run([file, picture = std::move(picture), format = format] {
        try {
            const std::vector<std::uint8_t> bytes = Encode(picture, format);
            engine::WriteFile(file, bytes);
            engine::LogInfo("Wrote screenshot ", file.string(), " of size ", bytes.size());
        } catch (const engine::FileError& e) {
            engine::LogError(e.what());
        }
    });
    return file;
}

}  // namespace core
