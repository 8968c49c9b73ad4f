#pragma once

#include <cstdint>
#include <vector>

namespace engine {

/// A font that the player brings along. Texts are written in it, as far as it has the letters, while somebody holds a
/// Use on the same thread:
///
///     const OwnFont::Use use;
///     painter.Text(text, place, style);
struct OwnFont {
    /// Throws FileError, and keeps the one before, when the bytes are no font.
    static void Set(std::vector<std::uint8_t> file);
    static void Forget();

    class Use {
    public:
        Use();
        ~Use();
        Use(const Use&) = delete;
    };
};

}  // namespace engine
