#pragma once

#include <cstdint>
#include <span>
#include <vector>

namespace engine {

/// Makes large data files smaller.
std::vector<std::uint8_t> Compress(std::span<const std::uint8_t> bytes);
/// The bytes as they were. Throws FileError when they are damaged.
std::vector<std::uint8_t> Expand(std::span<const std::uint8_t> bytes);

}  // namespace engine
