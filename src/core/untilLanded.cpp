// What the catalogue asks of records whose own code is still on its way; that replaces this.

#include "core/Guid.h"

#include <random>

[[gnu::weak]] core::Guid core::Guid::Random() {
    Guid guid;
    for (std::uint8_t& byte : guid.bytes) byte = static_cast<std::uint8_t>(std::random_device()());
    return guid;
}

[[gnu::weak]] std::string core::Guid::ToText() const {
    std::string text;
    for (const std::uint8_t byte : bytes) text += {"0123456789abcdef"[byte / 16], "0123456789abcdef"[byte % 16]};
    return text;
}
