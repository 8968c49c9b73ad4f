#include "engine/graphics/Picture.h"

#include "engine/base/files.h"
#include "engine/base/log.h"

#define STB_IMAGE_IMPLEMENTATION
#define STB_IMAGE_STATIC
#define STBI_ONLY_PNG
#define STBI_NO_STDIO
#define STB_IMAGE_WRITE_IMPLEMENTATION
#define STB_IMAGE_WRITE_STATIC
#define STBI_WRITE_NO_STDIO
#define STB_IMAGE_RESIZE_IMPLEMENTATION
#define STB_IMAGE_RESIZE_STATIC
#pragma GCC diagnostic push
#pragma GCC diagnostic ignored "-Wunused-function"
#include <stb_image.h>
#include <stb_image_resize.h>
#include <stb_image_write.h>
#pragma GCC diagnostic pop
#include <turbojpeg.h>

#include <algorithm>
#include <climits>
#include <cmath>
#include <memory>

namespace engine {

namespace {

void CheckSize(int width, int height, int largestSide) {
    if (width > largestSide || height > largestSide)
        throw PictureError(Text("a picture of ", width, " x ", height, " pixels is too large"));
}

/// The number that so many bytes make; 0 where the file has ended before.
std::size_t NumberAt(std::span<const std::uint8_t> bytes, std::size_t at, std::size_t count, bool lowFirst = false) {
    std::size_t number = 0;
    for (std::size_t i = 0; i < count && at + count <= bytes.size(); i++)
        number = number * 256 + bytes[at + (lowFirst ? count - 1 - i : i)];
    return number;
}

/// How the camera was held, as its Exif notes say: 1 (upright) to 8. Damaged ones may say anything.
std::size_t Orientation(std::span<const std::uint8_t> jpeg) {
    constexpr std::size_t exif = 0x45786966, orientation = 0x0112;
    std::size_t at = 2;
    const auto isNote = [&] { return (NumberAt(jpeg, at, 2) & 0xFFF0) == 0xFFE0; };
    while (isNote() && NumberAt(jpeg, at + 4, 4) != exif) at += 2 + NumberAt(jpeg, at + 2, 2);
    if (!isNote()) return 1;
    const auto notes = jpeg.subspan(std::min(at + 10, jpeg.size()));
    const bool lowFirst = NumberAt(notes, 0, 1) == 'I';
    const std::size_t list = NumberAt(notes, 4, 4, lowFirst), count = NumberAt(notes, list, 2, lowFirst);
    for (std::size_t entry = list + 2; entry < list + 2 + count * 12; entry += 12)
        if (NumberAt(notes, entry, 2, lowFirst) == orientation) return NumberAt(notes, entry + 8, 2, lowFirst);
    return 1;
}

/// What was taken with the camera held like that, as one saw it.
Picture Upright(Picture taken, std::size_t orientation) {
    if (orientation < 2 || orientation > 8) return taken;
    const bool lies = orientation > 4, fromRight = orientation % 4 / 2, fromBottom = (orientation - 1) % 4 / 2;
    Picture out(lies ? taken.height : taken.width, lies ? taken.width : taken.height);
    for (int y = 0; y < out.height; y++)
        for (int x = 0; x < out.width; x++) {
            const int across = fromRight ? out.width - 1 - x : x, down = fromBottom ? out.height - 1 - y : y;
            std::copy_n(lies ? taken.At(down, across) : taken.At(across, down), 4, out.At(x, y));
        }
    return out;
}

/// Not by stb, which writes beyond its tables when a file is damaged.
Picture DecodeJpeg(std::span<const std::uint8_t> bytes, int largestSide) {
    const std::unique_ptr<void, int (*)(tjhandle)> decoder(tjInitDecompress(), &tjDestroy);
    const auto fail = [&] { throw PictureError(Text("a damaged picture (", tjGetErrorStr2(decoder.get()), ")")); };
    int width = 0, height = 0, sampling = 0, colors = 0;
    if (tjDecompressHeader3(decoder.get(), bytes.data(), bytes.size(), &width, &height, &sampling, &colors)) fail();
    CheckSize(width, height, largestSide);
    Picture out(width, height);
    const bool failed =
        tjDecompress2(decoder.get(), bytes.data(), bytes.size(), out.pixels.data(), width, 0, height, TJPF_RGBA, 0);
    if (failed && tjGetErrorCode(decoder.get()) != TJERR_WARNING) fail();  // many cameras write oddities
    return Upright(std::move(out), Orientation(bytes));
}

void AppendBytes(void* out, void* data, int size) {
    auto* bytes = static_cast<std::uint8_t*>(data);
    auto& all = *static_cast<std::vector<std::uint8_t>*>(out);
    all.insert(all.end(), bytes, bytes + size);
}

}  // namespace

Picture::Picture(int width, int height) : width(width), height(height) {
    pixels.resize(std::size_t(width) * std::size_t(height) * 4);
}

Picture::Picture(int width, int height, Color fill) : Picture(width, height) {
    const std::uint8_t pixel[4] = {ToByte(fill.r), ToByte(fill.g), ToByte(fill.b), ToByte(fill.a)};
    for (std::size_t i = 0; i < pixels.size(); i++) pixels[i] = pixel[i % 4];
}

Picture Picture::Resized(int newWidth, int newHeight) const {
    Picture out(newWidth, newHeight);
    if (!Empty() && !out.Empty())
        stbir_resize_uint8_generic(pixels.data(), width, height, 0, out.pixels.data(), newWidth, newHeight, 0, 4, 3, 0,
                                   STBIR_EDGE_CLAMP, STBIR_FILTER_DEFAULT, STBIR_COLORSPACE_LINEAR, nullptr);
    return out;
}

bool Picture::HasClearPixels() const {
    for (std::size_t i = 3; i < pixels.size(); i += 4)
        if (pixels[i] == 0) return true;
    return false;
}

void Picture::SpreadColors() {
    if (std::max(width, height) < 2 || !HasClearPixels()) return;
    // Half the size has half the holes: what is left of them there takes its colour from a quarter, and so on.
    Picture half((width + 1) / 2, (height + 1) / 2);
    for (int y = 0; y < half.height; y++)
        for (int x = 0; x < half.width; x++) {
            int sum[4] = {};
            for (int i = 0; i < 4; i++) {
                const std::uint8_t* p = At(std::min(x * 2 + i % 2, width - 1), std::min(y * 2 + i / 2, height - 1));
                for (int c = 0; c < 3; c++) sum[c] += p[c] * p[3];
                sum[3] += p[3];
            }
            if (sum[3] == 0) continue;
            for (int c = 0; c < 3; c++) half.At(x, y)[c] = std::uint8_t(sum[c] / sum[3]);
            half.At(x, y)[3] = 255;
        }
    half.SpreadColors();
    for (int y = 0; y < height; y++)
        for (int x = 0; x < width; x++)
            if (std::uint8_t* p = At(x, y); p[3] == 0) std::copy_n(half.At(x / 2, y / 2), 3, p);
}

Picture Picture::Load(const std::filesystem::path& file, int largestSide) {
    try {
        return Decode(ReadBytes(file), largestSide);
    } catch (const PictureError& error) {
        throw FileError(Text(file.string(), ": ", error.what()));
    }
}

Picture Picture::Decode(std::span<const std::uint8_t> bytes, int largestSide) {
    if (bytes.size() > 1 && bytes[0] == 0xFF && bytes[1] == 0xD8) return DecodeJpeg(bytes, largestSide);
    int width = 0, height = 0, channels = 0;
    const int size = static_cast<int>(std::min<std::size_t>(bytes.size(), INT_MAX));
    if (!stbi_info_from_memory(bytes.data(), size, &width, &height, &channels))
        throw PictureError("neither a PNG nor a JPEG picture");
    CheckSize(width, height, largestSide);
    std::uint8_t* decoded = stbi_load_from_memory(bytes.data(), size, &width, &height, &channels, 4);
    if (!decoded) throw PictureError(Text("a damaged picture (", stbi_failure_reason(), ")"));
    Picture out;
    out.width = width;
    out.height = height;
    out.pixels.assign(decoded, decoded + std::size_t(width) * std::size_t(height) * 4);
    stbi_image_free(decoded);
    return out;
}

std::vector<std::uint8_t> Picture::EncodePng() const {
    std::vector<std::uint8_t> bytes;
    stbi_write_png_to_func(AppendBytes, &bytes, width, height, 4, pixels.data(), width * 4);
    return bytes;
}

std::vector<std::uint8_t> Picture::EncodeJpeg(int quality) const {
    std::vector<std::uint8_t> bytes;
    stbi_write_jpg_to_func(AppendBytes, &bytes, width, height, 4, pixels.data(), quality);
    return bytes;
}

}  // namespace engine
