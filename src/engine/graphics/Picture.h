#pragma once
// A picture as the processor knows it: what a Painter paints, what files hold, what becomes a texture.

#include "engine/base/math.h"

#include <cstdint>
#include <filesystem>
#include <span>
#include <stdexcept>
#include <vector>

namespace engine {

/// A share of 0..1, as pixels hold it.
inline std::uint8_t ToByte(float share) { return static_cast<std::uint8_t>(Clamp01(share) * 255 + 0.5f); }

/// Bytes that are no picture, or one that is damaged or too large.
class PictureError : public std::runtime_error {
    using std::runtime_error::runtime_error;
};

/// Rows of RGBA pixels from the top left, colours not multiplied by their opacity.
struct Picture {
    int width = 0, height = 0;
    std::vector<std::uint8_t> pixels;  // four bytes each

    Picture() = default;
    /// Starts fully transparent.
    Picture(int width, int height);
    Picture(int width, int height, Color fill);

    bool Empty() const { return pixels.empty(); }
    /// The four bytes of a pixel that lies inside.
    std::uint8_t* At(int x, int y) { return &pixels[(std::size_t(y) * width + x) * 4]; }
    const std::uint8_t* At(int x, int y) const { return &pixels[(std::size_t(y) * width + x) * 4]; }
    /// A smaller or larger copy.
    Picture Resized(int newWidth, int newHeight) const;
    bool HasClearPixels() const;
    /// Gives the clear pixels the colours of what lies next to them. They stay clear, but leave no dark seam round the
    /// rest when the picture is drawn larger or smaller.
    void SpreadColors();

    /// PNG or JPEG, up to so many pixels a side; throws FileError.
    static Picture Load(const std::filesystem::path& file, int largestSide = 16384);
    /// The same from memory; throws PictureError.
    static Picture Decode(std::span<const std::uint8_t> bytes, int largestSide = 16384);
    std::vector<std::uint8_t> EncodePng() const;
    std::vector<std::uint8_t> EncodeJpeg(int quality = 90) const;  // 1..100; opacity is lost
};

}  // namespace engine
