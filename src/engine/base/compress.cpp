/*
 * Packs bytes with zlib behind a four-byte count of their original length, which Expand needs to
 * size its buffer and to check the result.
 */
#include "engine/base/compress.h"

#include "engine/base/files.h"

#include <zlib.h>

#include <cstring>

namespace engine {

// Before the compressed bytes stands how many there were.

std::vector<std::uint8_t> Compress(std::span<const std::uint8_t> bytes) {
    const std::uint32_t before = static_cast<std::uint32_t>(bytes.size());
    uLongf size = compressBound(before);
    std::vector<std::uint8_t> out(sizeof before + size);
    std::memcpy(out.data(), &before, sizeof before);
    // A size beyond 32 bits was cut short in `before`; the comparison catches that before zlib
    // runs.
    if (bytes.size() != before || compress(out.data() + sizeof before, &size, bytes.data(), before) != Z_OK)
        throw FileError("too much to compress");
    out.resize(sizeof before + size);
    return out;
}

std::vector<std::uint8_t> Expand(std::span<const std::uint8_t> bytes) {
    std::uint32_t before = 0;
    constexpr std::size_t most = 1100;  // no byte stands for more
    if (bytes.size() >= sizeof before) std::memcpy(&before, bytes.data(), sizeof before);
    // Keeps a damaged count from claiming a huge buffer: 10 bytes in all may announce at most
    // 12099, since 12100 / 1100 is more than 10.
    if (bytes.size() < sizeof before || before / most > bytes.size()) throw FileError("the file is damaged");
    std::vector<std::uint8_t> out(before);
    uLongf size = before;
    const std::span<const std::uint8_t> rest = bytes.subspan(sizeof before);
    if (uncompress(out.data(), &size, rest.data(), rest.size()) != Z_OK || size != before)
        throw FileError("the file is damaged");
    return out;
}

}  // namespace engine
