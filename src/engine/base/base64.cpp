/*
 * Turns bytes into padded base64 and back with OpenSSL's block functions, ruling out beforehand
 * the texts that its decoder would let pass.
 */
#include "engine/base/base64.h"

#include <openssl/evp.h>

#include <stdexcept>

namespace engine {
namespace {

unsigned char* Unsigned(char* text) { return reinterpret_cast<unsigned char*>(text); }

}  // namespace

std::string ToBase64(std::span<const std::uint8_t> bytes) {
    std::string text((bytes.size() + 2) / 3 * 4, '\0');  // the library ends it with a zero, which a string has room for
    EVP_EncodeBlock(Unsigned(text.data()), bytes.data(), static_cast<int>(bytes.size()));
    return text;
}

std::vector<std::uint8_t> FromBase64(std::string_view text) {
    const std::size_t padding = text.ends_with("==") ? 2 : text.ends_with('=') ? 1 : 0;
    std::vector<std::uint8_t> bytes(text.size() / 4 * 3);
    // The decoder skips white space at either end and takes '=' for zero bits, so neither may
    // stand before the padding.
    const bool onlyItsLetters = text.substr(0, text.size() - padding).find_first_of("= \t\r\n") == text.npos;
    if (text.size() % 4 || !onlyItsLetters ||
        EVP_DecodeBlock(bytes.data(), reinterpret_cast<const unsigned char*>(text.data()),
                        static_cast<int>(text.size())) != static_cast<int>(bytes.size()))
        throw std::invalid_argument("this is no base64");
    // Padding was decoded as zero bytes: "TQ==" gives three bytes, and the last two go.
    bytes.resize(bytes.size() - padding);
    return bytes;
}

}  // namespace engine
